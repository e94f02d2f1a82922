/*
 * Gives the app an injectable client with the one request for sales incentive statistics.
 */
import { Service } from '@angular/core';
import { salesIncentiveReplies } from '#app/api/reply-shapes';
import { restClient } from '#app/api/rest-client';
import { salesIncentiveOperations } from './operations';

@Service()
export class ApiSdipService extends restClient(salesIncentiveOperations, salesIncentiveReplies) {}
