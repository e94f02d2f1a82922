/*
 * Turns an order's payments into flags for screens, and tells whether the order can still be
 * edited.
 */
import { type Order, type OrderPayment, OrderStatus } from '#app/api/orders/types';
import { onOwnClock } from '#app/core/dates/server-clock';
import type { PaymentRights } from './payment-rights';

const underWay: string[] = [OrderStatus.Confirmed, OrderStatus.OnTheWay, OrderStatus.Delivered];

/** Where orders are paid only when they are received, the first words come with the confirmation. */
export function getPaymentFlags(
  { payments, status }: Order,
  { isSettled, isUnderWay }: ReturnType<PaymentRights['of']>,
  payWhenReceived: boolean,
): Partial<Order> {
  const has = (...wanted: OrderPayment['status'][]) =>
    payments?.some((payment) => wanted.includes(payment.status)) ?? false;
  // Spreading false adds no keys: until the confirmation, the last three flags are missing, not
  // false. The one for invoices stands outside and comes at once.
  return {
    isPaymentPaidByInvoice: isSettled && has('Cancelled'),
    ...((!payWhenReceived || underWay.includes(status)) && {
      isPaymentPaidByCash: isSettled && payments?.length === 0,
      isPaymentPaid: isSettled && has('Paid', 'Authorized'),
      isPaymentPending: (isSettled && has('Pending')) || isUnderWay,
    }),
  };
}

/**
 * The deadline is the server's, so it is put on the device's clock before Date.now() is compared
 * with it. Without a deadline nothing can be edited.
 */
export const isEditable = ({ status, editEndDate }: Order): boolean =>
  status === OrderStatus.Received && Boolean(editEndDate) && Date.now() < onOwnClock(editEndDate);
