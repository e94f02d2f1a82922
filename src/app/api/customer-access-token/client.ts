import { Service } from '@angular/core';
import { restClient } from '#app/api/rest-client';
import { customerAccessTokenOperations } from './operations';

@Service()
export class KavCustomerAccessTokenService extends restClient(customerAccessTokenOperations) {}
