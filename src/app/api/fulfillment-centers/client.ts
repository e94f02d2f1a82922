/*
 * Makes an injectable client from the fulfillment center operations and their reply shapes, adding
 * no member itself.
 */
import { Service } from '@angular/core';
import { fulfillmentCenterReplies } from '#app/api/reply-shapes';
import { restClient } from '#app/api/rest-client';
import { fulfillmentCenterOperations } from './operations';

@Service()
export class KavApiFulfillmentCentersService extends restClient(
  fulfillmentCenterOperations,
  fulfillmentCenterReplies,
) {}
