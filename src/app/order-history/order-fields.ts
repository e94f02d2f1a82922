import { type Order, type OrderPayment, OrderStatus } from '#app/api/orders/types';
import { onOwnClock } from '#app/core/dates/server-clock';
import { paymentRightsOf } from './payment-rights';

const underWay: string[] = [OrderStatus.Confirmed, OrderStatus.OnTheWay, OrderStatus.Delivered];

/** Where orders are paid only when they are received, the first words come with the confirmation. */
export function getPaymentFlags(order: Order, payWhenReceived: boolean): Partial<Order> {
  const { isPaid = false, payments, status } = order;
  const has = (...wanted: OrderPayment['status'][]) =>
    payments?.some((payment) => wanted.includes(payment.status)) ?? false;
  return {
    isPaymentPaidByInvoice: isPaid && has('Cancelled'),
    ...((!payWhenReceived || underWay.includes(status)) && {
      isPaymentPaidByCash: isPaid && payments?.length === 0,
      isPaymentPaid: isPaid && has('Paid', 'Authorized'),
      isPaymentPending: (isPaid && has('Pending')) || paymentRightsOf(order).isUnderWay,
    }),
  };
}

export const isEditable = ({ status, editEndDate }: Order): boolean =>
  status === OrderStatus.Received && Boolean(editEndDate) && Date.now() < onOwnClock(editEndDate);
