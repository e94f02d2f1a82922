import { type Order, OrderStatus } from '#app/api/orders/types';
import type { StoreSettings } from '#app/api/settings/types';
import type { CountryRules } from '#app/core/country/country-rules';

/*
 * The amounts of an order as a whole, in minor units. Before there is an invoice, some distributors leave deposit and tax
 * out of their lists; they are to be paid all the same.
 */

/** The amount that lists show, or null before the store settings say which it is. */
export function getDisplayedTotalAmount(order: Order, settings?: StoreSettings): number | null {
  if (!settings) return null;
  const invoiced = order.hasInvoice ? invoicedAmount(order, settings) : null;
  if (invoiced !== null && invoiced !== undefined) return invoiced;
  return settings.showSubtotalInOrderList ? order.extendedPriceTotal || order.subTotal : order.total;
}

export const shownAmount = (
  { displayedTotalAmount, invoiceTotalAmount }: Order,
  { showsInvoicedTotal }: CountryRules,
): number | null | undefined => (showsInvoicedTotal && invoiceTotalAmount) || displayedTotalAmount;

function invoicedAmount(order: Order, settings: StoreSettings): number | null | undefined {
  const isDelivered =
    order.status === OrderStatus.Delivered || order.status === OrderStatus.ConfirmedDelivery;
  if (isDelivered && settings.totalInvoiceAmountAfterOrderIsDelivered) return order.invoiceTotalAmount;
  switch (settings.orderTotalColumnSourceProperty) {
    case 'TotalNetAmount':
      return order.invoiceNetTotal;
    case 'TotalInvoiceAmount':
      return order.invoiceTotalAmount;
    default:
      return null;
  }
}

/** In minor units. The server charges what was invoiced, or else the total, whatever lists show. */
export const costOf = ({ hasInvoice, invoiceTotalAmount, total }: Order): number =>
  (hasInvoice && invoiceTotalAmount) || total || 0;

/** All that the server says of an order's payments. Its answer to an edit lacks them. */
export const paymentOf = ({
  hasPaymentProvider,
  hasUnfinishedPayments,
  isPaid,
  paidTotal,
  payments,
}: Order) => ({ hasPaymentProvider, hasUnfinishedPayments, isPaid, paidTotal, payments });

/** Null where a part was paid, and the server does not say how much. */
export function owedOf(order: Order): number | null {
  const { isPaid, paidTotal, payments = [] } = order;
  if (isPaid) return 0;
  if (paidTotal) return Math.max(0, costOf(order) - paidTotal);
  return payments.some(({ status }) => status === 'Paid') ? null : costOf(order);
}

/**
 * Also where a part was paid, and the order costs no more than that by now. Where nobody says how much has come, only
 * distributors who take parts may still be owed the rest.
 */
export function isPaidUp(order: Order, takesParts = false): boolean {
  const owed = owedOf(order);
  return owed === null ? !takesParts : owed === 0 && Boolean(order.isPaid || order.paidTotal);
}
