import { Service } from '@angular/core';
import { restClient } from '#app/api/rest-client';
import { salesIncentiveOperations } from './operations';

@Service()
export class ApiSdipService extends restClient(salesIncentiveOperations) {}
