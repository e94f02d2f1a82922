import { post } from '#app/api/operation';
import type { BillingDocumentSearchCriteria, BillingDocumentSearchResult } from './types';

export const billingDocumentOperations = {
  searchBillingDocuments: post<BillingDocumentSearchResult, BillingDocumentSearchCriteria>(
    '/storefrontapi/kav/billingDocument/search',
    { body: true },
  ),
};
