import { type Order, type OrderPayment, OrderStatus } from '#app/api/orders/types';

interface Circumstances {
  /** The last press in this browser has placed it, as its only order, to be paid at the checkout. */
  isJustPlaced?: boolean;
  /** It is paid in parts, so those that were paid before do not count. */
  isPart?: boolean;
  /** The customer comes from paying it, so the payment was due now, whatever was agreed. */
  isFromPayment?: boolean;
}

/** Nobody prepares the goods yet. */
const untouched: readonly OrderStatus[] = [OrderStatus.Saved, OrderStatus.NewOrder, OrderStatus.Received];
/** The customer may have been charged. */
const charged: readonly OrderPayment['status'][] = ['Pending', 'Authorized', 'Paid'];

/** What may happen to an order now, as far as its payment goes. Every screen asks here. */
export function paymentRightsOf(
  order: Order,
  { isJustPlaced = false, isPart = false, isFromPayment = false }: Circumstances = {},
) {
  const { hasUnfinishedPayments, isPaid, paymentHandlingOrderPhase: phase, payments = [], status } = order;
  const hasArrived = isPaid || (!isPart && payments.some((payment) => payment.status === 'Paid'));
  const canPay = !hasArrived && status !== OrderStatus.Cancelled;
  const isDue =
    canPay &&
    (phase === 'Checkout' || isFromPayment) &&
    !payments.some((payment) => charged.includes(payment.status));
  return {
    canPay,
    /** It was to be paid while ordering, and nothing is on its way. */
    isDue,
    /** A payment was begun and not finished. It ends before the next one begins. */
    canGiveUp: canPay && Boolean(hasUnfinishedPayments),
    /** Its lines may go back to the basket, and the order away. */
    canTakeBack: isDue && isJustPlaced && untouched.includes(status),
  };
}
