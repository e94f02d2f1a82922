/*
 * Makes the two outlet operations, switching the current one and looking one up, injectable.
 */
import { Service } from '@angular/core';
import { outletReplies } from '#app/api/reply-shapes';
import { restClient } from '#app/api/rest-client';
import { outletOperations } from './operations';

@Service()
export class OutletService extends restClient(outletOperations, outletReplies) {}
