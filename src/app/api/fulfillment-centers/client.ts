import { Service } from '@angular/core';
import { restClient } from '#app/api/rest-client';
import { fulfillmentCenterOperations } from './operations';

@Service()
export class KavApiFulfillmentCentersService extends restClient(fulfillmentCenterOperations) {}
