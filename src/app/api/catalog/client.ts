import { Service } from '@angular/core';
import { restClient } from '#app/api/rest-client';
import { catalogOperations, pricingOperations } from './operations';

@Service()
export class KavApiCatalogService extends restClient(catalogOperations) {}

@Service()
export class ApiPricingService extends restClient(pricingOperations) {}
