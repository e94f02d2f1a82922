import { Service } from '@angular/core';
import { billingDocumentReplies } from '#app/api/reply-shapes';
import { restClient } from '#app/api/rest-client';
import { billingDocumentOperations } from './operations';

@Service()
export class ApiBillingDocumentService extends restClient(
  billingDocumentOperations,
  billingDocumentReplies,
) {}
