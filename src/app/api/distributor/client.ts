import { Service } from '@angular/core';
import { restClient } from '#app/api/rest-client';
import { distributorOperations } from './operations';

@Service()
export class KavApiDistributorsService extends restClient(distributorOperations) {}
