import type { Order } from '#app/api/orders/types';

/** The keys of what there is to say about an order's payment. */
export function getPaymentTexts(order: Order, configuration: string, hidesPaid: boolean): string[] {
  const isPaid = order.isPaymentPaid || (configuration === 'MZUB' && order.isPaymentPaidByInvoice);
  return [
    ...(order.isPaymentPaidByCash && configuration !== 'RE' && !hidesPaid
      ? ['shared.order-list.table.payment-column-paid-by-cash']
      : []),
    ...(isPaid && !hidesPaid ? ['shared.order-list.table.payment-column-paid'] : []),
    ...(order.isPaymentPending ? ['shared.order-list.table.payment-column-pending'] : []),
  ];
}
