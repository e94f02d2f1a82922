import { childContactOperations } from '#app/api/child-contacts/operations';
import { openItemOperations } from '#app/api/open-items/operations';
import { salesIncentiveOperations } from '#app/api/sales-incentive/operations';
import { type ApiRoute, on } from '../routes.ts';

/** The smallest valid replies for areas whose screens are still to come. Each moves to a file of its own then. */
export const laterRoutes: ApiRoute[] = [
  on(childContactOperations.getChildContacts, () => ({ childContacts: [] })),
  on(openItemOperations.getOpenItemSummary, () => ({
    payerName: '',
    creditAmount: 0,
    outstandingAmount: 0,
    remainingCredit: 0,
    paymentBalance: 0,
  })),
  on(openItemOperations.getOpenItemInvoiceCount, () => 0),
  on(openItemOperations.searchOpenItemInvoices, () => ({ results: [], totalCount: 0 })),
  on(salesIncentiveOperations.getSdipStatistics, () => null),
];
