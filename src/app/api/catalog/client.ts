import { Service } from '@angular/core';
import { catalogReplies, pricingReplies } from '#app/api/reply-shapes';
import { restClient } from '#app/api/rest-client';
import { catalogOperations, pricingOperations } from './operations';

@Service()
export class KavApiCatalogService extends restClient(catalogOperations, catalogReplies) {}

@Service()
export class ApiPricingService extends restClient(pricingOperations, pricingReplies) {}
