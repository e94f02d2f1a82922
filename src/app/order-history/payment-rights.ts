import { inject, Service } from '@angular/core';
import { createSelector, Store } from '@ngrx/store';
import { type Order, type OrderPayment, OrderStatus } from '#app/api/orders/types';
import type { StoreSettings } from '#app/api/settings/types';
import { isPaidWhileOrdering } from '#app/cart/index';
import { isBetaTester } from '#app/core/auth-state/is-beta-tester';
import { selectAuthUser, selectOutletChannel } from '#app/core/auth-state/selectors';
import { injectCountryRules } from '#app/core/country/inject-country-rules';
import { FeaturesService } from '#app/core/features/features-service';
import { selectBetaTesting, selectStoreSettings } from '#app/core/settings/selectors';
import { costOf, isPaidUp } from './order-cost';

interface Circumstances {
  /** The last press in this browser has placed it, as its only order, to be paid at the checkout. */
  isJustPlaced?: boolean;
  /** The customer comes from paying it, so the payment was due now, whatever was agreed. */
  isFromPayment?: boolean;
  settings?: StoreSettings;
}

/** Nobody prepares the goods yet. */
const untouched: readonly OrderStatus[] = [OrderStatus.Saved, OrderStatus.NewOrder, OrderStatus.Received];
/** The provider has the customer's word, and the money is on its way. */
export const paymentsUnderWay: readonly OrderPayment['status'][] = ['Pending', 'Authorized'];

/** What may happen to an order now, as far as its payment goes. Every screen asks here. */
export function paymentRightsOf(
  order: Order,
  { isJustPlaced = false, isFromPayment = false, settings }: Circumstances = {},
) {
  const { hasUnfinishedPayments, paidTotal, status } = order;
  const has = (...wanted: OrderPayment['status'][]) =>
    (order.payments ?? []).some((payment) => wanted.includes(payment.status));
  const isSettled = isPaidUp(order, settings?.partialPaymentsEnabled);
  const hasMoney = isSettled || Boolean(paidTotal) || has('Paid');
  const isUnderWay = !isSettled && has(...paymentsUnderWay);
  const mayGetMoney = isUnderWay || (!isSettled && Boolean(hasUnfinishedPayments));
  const isOpen = !isSettled && status !== OrderStatus.Cancelled;
  // A card that has been charged is not charged again. A transfer may never come.
  const isUnpaid = isOpen && !has('Authorized');
  // Empties that the customer returns may be worth more than what he orders.
  const isFree = Number.isFinite(order.total) && costOf(order) <= 0;
  const canPay = isUnpaid && !isFree;
  const isDue = canPay && !isUnderWay && (isPaidWhileOrdering(order) || isFromPayment) && !hasMoney;
  return {
    isUnpaid,
    /** Something is owed, too. */
    canPay,
    isSettled,
    /** The rest may be on its way. */
    isPartPaid: isOpen && !isFree && hasMoney,
    /** Something was paid for it, whatever has become of it since. */
    hasMoney,
    /** The customer may have been charged, so the order is not taken back meanwhile. */
    isUnderWay,
    /** From a payment that is under way, or of which nobody has heard how it went. */
    mayGetMoney,
    /** It was to be paid while ordering, and nothing is on its way. */
    isDue,
    /** A payment was begun, and nobody has heard how it went. */
    canGiveUp: canPay && !isUnderWay && Boolean(hasUnfinishedPayments),
    /** An earlier payment may still take the money, so the customer is asked before the next one. */
    asksFirst: canPay && mayGetMoney,
    /** Its lines may go back to the cart, and the order away. */
    canTakeBack: isDue && isJustPlaced && untouched.includes(status),
  };
}

const selectRules = createSelector(
  selectStoreSettings,
  selectAuthUser,
  selectBetaTesting,
  selectOutletChannel,
  (settings = {}, user, betaTesting, channel = '') => ({
    settings,
    isPilot: Boolean(user?.isPopPilotUser),
    isBetaTester: user !== null && isBetaTester(user, betaTesting?.userGroup),
    channel,
  }),
);

/** What may happen to an order's payment under the rules of country, distributor and customer. */
@Service()
export class PaymentRights {
  private readonly country = injectCountryRules();
  private readonly features = inject(FeaturesService);
  private readonly rules = inject(Store).selectSignal(selectRules);

  of(order: Order, circumstances: Circumstances = {}) {
    return paymentRightsOf(order, { ...circumstances, settings: this.rules().settings });
  }

  /** Whether "Pay now" stands beside an order. Pilots of the digital payment pay while they order, or make up for that. */
  isOffered(order: Order): boolean {
    const { isDue, isPartPaid } = this.of(order);
    return (!this.rules().isPilot || isDue || isPartPaid) && this.mayBePaid(order);
  }

  /** The order may be paid in the way of this customer, whichever it is. */
  mayBePaid(order: Order): boolean {
    const { hidePayNowButton } = this.rules().settings;
    return (
      this.features.OrderPaymentsProcessing &&
      !hidePayNowButton &&
      this.isPayable(order) &&
      this.of(order).canPay
    );
  }

  /** A provider takes payments for the order as it stands, whether or not it costs anything and a button says so. */
  isPayable(order: Order): boolean {
    const isItsTime = this.features.ShowPayNowAtReceivedStatus
      ? order.status === OrderStatus.Received
      : !this.rules().isBetaTester;
    return (
      Boolean(order.hasPaymentProvider) &&
      isItsTime &&
      !order.isPaymentProcessing &&
      this.takesPayments(order) &&
      this.of(order).isUnpaid
    );
  }

  private takesPayments({ hasInvoice, payments = [] }: Order): boolean {
    if (this.country.takesPaymentsForInvoices)
      return Boolean(hasInvoice) && !payments.some(({ status }) => status === 'Paid');
    if (!this.country.restrictsPaymentsByChannel || !this.features.RestrictOrderPaymentsbyChannel)
      return true;
    const { channel, settings } = this.rules();
    return !settings.restrictOrderPaymentsByChannel?.includes(channel);
  }
}
