import type { Order } from '#app/api/orders/types';
import type { CountryRules } from '#app/core/country/country-rules';

/** The keys of what there is to say about an order's payment. */
export function getPaymentTexts(order: Order, rules: CountryRules, hidesPaid: boolean): string[] {
  const isPaid = order.isPaymentPaid || (rules.countsInvoiceAsPaid && order.isPaymentPaidByInvoice);
  return [
    ...(order.isPaymentPaidByCash && !rules.hidesPaidInCash && !hidesPaid
      ? ['shared.order-list.table.payment-column-paid-by-cash']
      : []),
    ...(isPaid && !hidesPaid ? ['shared.order-list.table.payment-column-paid'] : []),
    ...(order.isPaymentPending ? ['shared.order-list.table.payment-column-pending'] : []),
  ];
}
