/*
 * Makes an injectable client from the legal document operations and their reply shapes.
 */
import { Service } from '@angular/core';
import { legalAgreementReplies } from '#app/api/reply-shapes';
import { restClient } from '#app/api/rest-client';
import { legalAgreementOperations } from './operations';

@Service()
export class LegalAgreementsApi extends restClient(legalAgreementOperations, legalAgreementReplies) {}
