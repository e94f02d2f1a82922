import { Service } from '@angular/core';
import { restClient } from '#app/api/rest-client';
import { securityOperations, securityTokensOperations } from './operations';

@Service()
export class KavApiSecurityService extends restClient(securityOperations) {}

@Service()
export class KavApiSecurityTokensService extends restClient(securityTokensOperations) {}
