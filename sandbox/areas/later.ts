import { childContactOperations } from '#app/api/child-contacts/operations';
import { salesRepresentativeOperations, vanSalesOperations } from '#app/api/field-sales/operations';
import { openItemOperations } from '#app/api/open-items/operations';
import { salesIncentiveOperations } from '#app/api/sales-incentive/operations';
import { type ApiRoute, on } from '../routes.ts';
import { noOrders } from './distributor.ts';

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
  on(vanSalesOperations.searchOrders, noOrders),
  on(vanSalesOperations.getDeliveredOrdersStatistics, () => ({
    ordersCount: 0,
    itemsQuantity: 0,
    netTotal: 0,
    bonusPointsTotal: 0,
  })),
  on(salesRepresentativeOperations.searchOrders, noOrders),
  on(salesIncentiveOperations.getSdipStatistics, () => null),
];
