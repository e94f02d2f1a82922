import { Service } from '@angular/core';
import { restClient } from '#app/api/rest-client';
import { customerRegistrationOperations, outletRegistrationOperations } from './operations';

@Service()
export class KavApiCustomerRegistrationService extends restClient(customerRegistrationOperations) {}

@Service()
export class KavApiOutletRegistrationService extends restClient(outletRegistrationOperations) {}
