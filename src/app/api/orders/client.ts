import { Service } from '@angular/core';
import { restClient } from '#app/api/rest-client';
import { deliveryOperations, groupAccountOperations, orderOperations } from './operations';

@Service()
export class KavApiOrdersService extends restClient(orderOperations) {}

@Service()
export class KavApiGroupAccountService extends restClient(groupAccountOperations) {}

@Service()
export class KavApiDeliveriesService extends restClient(deliveryOperations) {}
