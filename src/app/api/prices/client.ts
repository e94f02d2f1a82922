/*
 * Gives the app an injectable client for distributor prices, built from priceOperations and the
 * price reply shapes.
 */
import { Service } from '@angular/core';
import { priceReplies } from '#app/api/reply-shapes';
import { restClient } from '#app/api/rest-client';
import { priceOperations } from './operations';

@Service()
export class KavApiPriceManagementService extends restClient(priceOperations, priceReplies) {}
