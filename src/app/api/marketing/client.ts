/*
 * Makes an injectable client from the marketing operations and their reply shapes.
 */
import { Service } from '@angular/core';
import { marketingReplies } from '#app/api/reply-shapes';
import { restClient } from '#app/api/rest-client';
import { marketingOperations } from './operations';

@Service()
export class KavApiMarketingService extends restClient(marketingOperations, marketingReplies) {}
