import { Service } from '@angular/core';
import { restClient } from '#app/api/rest-client';
import { legalAgreementOperations } from './operations';

@Service()
export class LegalAgreementsApi extends restClient(legalAgreementOperations) {}
