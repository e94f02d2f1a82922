/*
 * Offers three injectable clients, each built from its own operation table and reply shapes. The
 * split lets the clients for orders and for group accounts both have `searchOrders` and
 * `getOrdersStatistics`, with different arguments.
 */
import { Service } from '@angular/core';
import { deliveryReplies, groupAccountReplies, orderReplies } from '#app/api/reply-shapes';
import { restClient } from '#app/api/rest-client';
import { deliveryOperations, groupAccountOperations, orderOperations } from './operations';

@Service()
export class KavApiOrdersService extends restClient(orderOperations, orderReplies) {}

@Service()
export class KavApiGroupAccountService extends restClient(groupAccountOperations, groupAccountReplies) {}

@Service()
export class KavApiDeliveriesService extends restClient(deliveryOperations, deliveryReplies) {}
