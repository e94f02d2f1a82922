/*
 * Declares the reads behind open invoices: a payer's credit summary, a count that travels as text,
 * and a paged search.
 */
import { get, post } from '#app/api/operation';
import type { OpenItemSearchCriteria, OpenItemSearchResult, OpenItemSummary } from './types';

const openItems = '/storefrontapi/kav/open-items';

/**
 * The search only reads, but as a POST it is live by default.
 */
export const openItemOperations = {
  getOpenItemSummary: get<OpenItemSummary>(`${openItems}/summary`),
  getOpenItemInvoiceCount: get<number>(`${openItems}/open-invoice-count`, { reply: 'number' }),
  searchOpenItemInvoices: post<OpenItemSearchResult, OpenItemSearchCriteria>(`${openItems}/search`, {
    body: true,
  }),
};
