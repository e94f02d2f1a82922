import { type Order, OrderStatus } from '#app/api/orders/types';
import type { StoreSettings } from '#app/api/settings/types';
import type { ConfigurationName } from '#app/core/config/opco-configuration';
import { paymentRightsOf } from './payment-rights';

/** The amount that lists show, or null before the store settings say which it is. */
export function getDisplayedTotalAmount(order: Order, settings?: StoreSettings): number | null {
  if (!settings) return null;
  const invoiced = order.hasInvoice ? invoicedAmount(order, settings) : null;
  if (invoiced !== null && invoiced !== undefined) return invoiced;
  return settings.showSubtotalInOrderList ? order.extendedPriceTotal || order.subTotal : order.total;
}

/** Vietnam shows what was invoiced as soon as it is known. */
export const shownAmount = (
  { displayedTotalAmount, invoiceTotalAmount }: Order,
  country: ConfigurationName,
): number | null | undefined => (country === 'VN' && invoiceTotalAmount) || displayedTotalAmount;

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

const underWay: string[] = [OrderStatus.Confirmed, OrderStatus.OnTheWay, OrderStatus.Delivered];

/** Where orders are paid only when they are received, the first words come with the confirmation. */
export function getPaymentFlags(order: Order, payWhenReceived: boolean): Partial<Order> {
  const { isPaid = false, payments, status } = order;
  const has = (wanted: string) => payments?.some((payment) => payment.status === wanted) ?? false;
  return {
    isPaymentPaidByInvoice: isPaid && has('Cancelled'),
    ...((!payWhenReceived || underWay.includes(status)) && {
      isPaymentPaidByCash: isPaid && payments?.length === 0,
      isPaymentPaid: isPaid && has('Paid'),
      isPaymentPending: (isPaid && has('Pending')) || paymentRightsOf(order).isUnderWay,
    }),
  };
}

export const isEditable = ({ status, editEndDate }: Order): boolean =>
  status === OrderStatus.Received && Boolean(editEndDate) && Date.now() < Date.parse(editEndDate ?? '');
