import { type Order, type OrderPayment, OrderStatus } from '#app/api/orders/types';

/** How much each payment that is under way comes to, in minor units, by the number of its order. */
export type StartedAmounts = Record<string, number>;

const now = (): string => new Date().toISOString();
/** The customer pays what was delivered. */
const costOf = ({ hasInvoice, invoiceTotalAmount, total }: Order): number =>
  (hasInvoice && invoiceTotalAmount) || total;
const left = (order: Order): number => costOf(order) - (order.paidTotal ?? 0);

/** A payment that is still open may succeed. */
export const hasFailedPayment = ({ isPaid, payments, status }: Order): boolean =>
  !isPaid && status !== OrderStatus.Cancelled && payments?.at(-1)?.status === 'Cancelled';

export function beginPayment(order: Order, started: StartedAmounts, amount = left(order)): void {
  started[order.number] = amount;
  order.hasUnfinishedPayments = true;
  order.payments = [...(order.payments ?? []), { status: 'New', paymentAttemptDate: now() }];
}

/** The order is paid once its parts come to all that it costs. */
export function endPayment(order: Order, started: StartedAmounts, status: OrderPayment['status']): void {
  const isTaken = status === 'Paid' || status === 'Authorized';
  const last = order.payments?.at(-1);
  // Another tab may have ended the attempt while its card was being charged.
  if (isTaken && last?.status === 'Cancelled') last.status = 'New';
  // A client whose news got no answer tells it again.
  const isNews = order.payments?.some((payment) => payment.status === 'New');
  order.hasUnfinishedPayments = false;
  order.payments = (order.payments ?? []).map((payment) =>
    payment.status === 'New' ? { status, paymentAttemptDate: now() } : payment,
  );
  if (!isTaken || !isNews) return;
  order.paidTotal = (order.paidTotal ?? 0) + (started[order.number] ?? left(order));
  order.isPaid = left(order) <= 0;
}
