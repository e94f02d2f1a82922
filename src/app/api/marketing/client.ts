import { Service } from '@angular/core';
import { restClient } from '#app/api/rest-client';
import { marketingOperations } from './operations';

@Service()
export class KavApiMarketingService extends restClient(marketingOperations) {}
