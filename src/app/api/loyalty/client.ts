/*
 * Makes an injectable client from the loyalty operations and their reply shapes.
 */
import { Service } from '@angular/core';
import { loyaltyReplies } from '#app/api/reply-shapes';
import { restClient } from '#app/api/rest-client';
import { loyaltyOperations } from './operations';

@Service()
export class ApiLoyaltyService extends restClient(loyaltyOperations, loyaltyReplies) {}
