/*
 * Offers saving and deleting of device tokens as an injectable service, built by restClient.
 */
import { Service } from '@angular/core';
import { deviceReplies } from '#app/api/first-reply-shapes';
import { restClient } from '#app/api/rest-client';
import { deviceOperations } from './operations';

@Service()
export class KavApiCustomerService extends restClient(deviceOperations, deviceReplies) {}
