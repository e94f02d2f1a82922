import { inject, Service } from '@angular/core';
import { Store } from '@ngrx/store';
import { type Order, type OrderPayment, OrderStatus } from '#app/api/orders/types';
import { selectStoreSettings } from '#app/core/settings/selectors';
import { owedOf } from './order-cost';

interface Circumstances {
  /** The last press in this browser has placed it, as its only order, to be paid at the checkout. */
  isJustPlaced?: boolean;
  /** The distributor takes it in parts, so one of them does not settle it. */
  isPaidInParts?: boolean;
  /** The customer comes from paying it, so the payment was due now, whatever was agreed. */
  isFromPayment?: boolean;
}

/** Nobody prepares the goods yet. */
const untouched: readonly OrderStatus[] = [OrderStatus.Saved, OrderStatus.NewOrder, OrderStatus.Received];
/** The provider has the customer's word, and the money is on its way. */
const underWay: readonly OrderPayment['status'][] = ['Pending', 'Authorized'];

/** What may happen to an order now, as far as its payment goes. Every screen asks here. */
export function paymentRightsOf(
  order: Order,
  { isJustPlaced = false, isPaidInParts = false, isFromPayment = false }: Circumstances = {},
) {
  const { hasUnfinishedPayments, isPaid, paidTotal, paymentHandlingOrderPhase: phase, status } = order;
  const has = (...wanted: OrderPayment['status'][]) =>
    (order.payments ?? []).some((payment) => wanted.includes(payment.status));
  const isSettled = isPaid || (!isPaidInParts && has('Paid')) || (Boolean(paidTotal) && owedOf(order) === 0);
  const isUnderWay = !isSettled && has(...underWay);
  const canPay = !isSettled && !isUnderWay && status !== OrderStatus.Cancelled;
  const isDue = canPay && (phase === 'Checkout' || isFromPayment) && !has('Paid');
  return {
    canPay,
    isSettled,
    /** The customer may have been charged, so he neither pays anew nor takes the order back meanwhile. */
    isUnderWay,
    /** It was to be paid while ordering, and nothing is on its way. */
    isDue,
    /** A payment was begun and not finished. It ends before the next one begins. */
    canGiveUp: canPay && Boolean(hasUnfinishedPayments),
    /** Its lines may go back to the basket, and the order away. */
    canTakeBack: isDue && isJustPlaced && untouched.includes(status),
  };
}

/** The same under the rules of the distributor. */
@Service()
export class PaymentRights {
  private readonly settings = inject(Store).selectSignal(selectStoreSettings);

  of(order: Order, circumstances: Omit<Circumstances, 'isPaidInParts'> = {}) {
    const isPaidInParts = this.settings()?.partialPaymentsEnabled;
    return paymentRightsOf(order, { ...circumstances, isPaidInParts });
  }
}
