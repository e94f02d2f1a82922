/*
 * Fetches invoices, billing documents, open items and the credit summary from three API clients.
 * Billing documents and open items come back under different names and leave here as the same
 * Page, so that one list can show either. Invoices and the summary pass through unchanged.
 */
import { inject, Service } from '@angular/core';
import { map, Observable } from 'rxjs';
import { ApiBillingDocumentService } from '#app/api/billing-documents/client';
import type { BillingDocumentRecord, BillingDocumentSearchCriteria } from '#app/api/billing-documents/types';
import { ApiOpenItemService } from '#app/api/open-items/client';
import type { OpenItemInvoice, OpenItemSummary } from '#app/api/open-items/types';
import { KavApiOrdersService } from '#app/api/orders/client';
import type { CustomerInvoiceSearchCriteria, CustomerInvoiceSearchResult } from '#app/api/orders/requests';
import type { PeriodCriteria } from '#app/order-history/index';

/**
 * searchDocuments() hands the same number to its PagedList, so the list and the requests agree on
 * how long a full page is.
 */
export const pageSize = 50;

export interface Page<Row> {
  rows: Row[];
  /**
   * Counts the matches on the server, not the rows at hand: 50 rows may come with a total of 120.
   */
  totalCount: number;
}

/** What the brewer's bookkeeping has on a customer. */
@Service()
export class AccountDocuments {
  private readonly billingDocuments = inject(ApiBillingDocumentService);
  private readonly openItems = inject(ApiOpenItemService);
  private readonly ordersApi = inject(KavApiOrdersService);

  searchInvoices(criteria: CustomerInvoiceSearchCriteria): Observable<CustomerInvoiceSearchResult> {
    return this.ordersApi.searchCustomerInvoices(criteria);
  }

  searchBillingDocuments(
    criteria: Omit<BillingDocumentSearchCriteria, 'pageSize'>,
  ): Observable<Page<BillingDocumentRecord>> {
    return this.billingDocuments
      .searchBillingDocuments({ ...criteria, pageSize })
      .pipe(map(({ billingDocuments, totalCount }) => ({ rows: billingDocuments, totalCount })));
  }

  searchOpenItems(page: number, { startDate, endDate }: PeriodCriteria): Observable<Page<OpenItemInvoice>> {
    // Pages count from 1, while the server wants the rows to leave out: page 1 skips 0, page 3
    // skips 100.
    return this.openItems
      .searchOpenItemInvoices({ skip: (page - 1) * pageSize, take: pageSize, startDate, endDate })
      .pipe(map(({ results, totalCount }) => ({ rows: results, totalCount })));
  }

  readCredit(): Observable<OpenItemSummary> {
    return this.openItems.getOpenItemSummary();
  }
}
