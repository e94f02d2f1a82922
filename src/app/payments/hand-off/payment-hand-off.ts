import { inject, Service } from '@angular/core';
import { Store } from '@ngrx/store';
import type { Order } from '#app/api/orders/types';
import type { PaymentMethod } from '#app/api/settings/types';
import { isPaidWhileOrdering, type KnownPayment, selectCartSelectedPaymentMethod } from '#app/cart/index';
import { AnalyticService, ItemLocationService, noUpdate } from '#app/core/analytics/index';
import { selectAuthUser } from '#app/core/auth-state/selectors';
import { StorageKey } from '#app/core/config/storage-key';
import { injectCountryRules } from '#app/core/country/inject-country-rules';
import { FeaturesService } from '#app/core/features/features-service';
import { PaymentRights } from '#app/order-history/index';
import { wayToAwaited } from '../awaited-payments';
import { PaymentChoice } from '../choice/payment-choice';
import { EarlierPayment } from '../earlier-payment';
import { lastUsedMethod, PaymentCode } from '../payment-methods';
import { PaymentOutcome } from '../payment-outcome';
import { PaymentRollbackService } from '../payment-rollback-service';
import type { WayOn } from '../way-on';
import { CardCharge } from './card-charge';
import { choosePaymentRoad, type PaymentRoad } from './road';

const numbersOf = (orders: readonly Order[]): string => orders.map(({ number }) => number).join(',');

/**
 * Leads from a placed order to its payment. Who has placed it goes where the answer says. There is none when he has
 * signed out meanwhile.
 */
@Service()
export class PaymentHandOff {
  private readonly analyticService = inject(AnalyticService);
  private readonly cardCharge = inject(CardCharge);
  private readonly rules = injectCountryRules();
  private readonly earlierPayment = inject(EarlierPayment);
  private readonly features = inject(FeaturesService);
  private readonly itemLocationService = inject(ItemLocationService);
  private readonly outcome = inject(PaymentOutcome);
  private readonly paymentChoice = inject(PaymentChoice);
  private readonly paymentRights = inject(PaymentRights);
  private readonly rollback = inject(PaymentRollbackService);
  private readonly chosenMethod = inject(Store).selectSignal(selectCartSelectedPaymentMethod);
  private readonly user = inject(Store).selectSignal(selectAuthUser);

  /** For the orders that one press has placed. */
  async start(orders: readonly Order[]): Promise<WayOn | null> {
    const [order] = orders;
    if (!order) return { page: ['/orders'] };
    const chosen = this.chosen();
    return orders.length > 1 ? this.startAll(orders, order, chosen) : this.pay(order, chosen);
  }

  /** For orders that were found again. Their payment may have begun, so only the customer starts it anew. */
  resume(orders: readonly Order[]): WayOn {
    const [order] = orders;
    if (!order) return { page: ['/orders'] };
    if (orders.length > 1) {
      return { page: ['/thank-you', order.number], extras: { fragment: numbersOf(orders) } };
    }
    return { page: [this.paymentRights.of(order).isDue ? '/retry-payment' : '/thank-you', order.number] };
  }

  /** Whether an order of this cart has to be paid on a page of a provider. */
  needsNetwork(): boolean {
    return this.roadFor(this.chosen()) !== 'later';
  }

  /** For an order that is there already and whose payment is tried again. A part of it is in major units. */
  async payAgain({ number }: Order, chosen: PaymentMethod, part?: number): Promise<WayOn | null> {
    // Another tab may be paying it.
    const awaited = wayToAwaited(number);
    if (awaited) return awaited;
    const order = await this.rollback.readOrder(number).catch(() => null);
    if (!order) return this.rollback.toOrders('payments.not-taken-back');
    if (!this.paymentRights.of(order).canPay) return this.rollback.wayWithoutPayment(order);
    const wasOpen = this.earlierPayment.isOpen(order);
    const isPassed = (await this.earlierPayment.mayPass(order)) && (await this.earlierPayment.pass(order));
    if (!isPassed) return wayToAwaited(number);
    if (!wasOpen) return this.pay(order, chosen, part);
    // While the customer was asked, the earlier payment may have arrived.
    const now = await this.rollback.readOrder(number).catch(() => null);
    if (!now) return this.rollback.toOrders('payments.not-taken-back');
    return this.paymentRights.of(now).canPay
      ? this.pay(now, chosen, part)
      : this.rollback.wayWithoutPayment(now);
  }

  private startAll(orders: readonly Order[], first: Order, chosen: PaymentMethod | null): WayOn {
    this.recordPurchase(first);
    const { DoderIvizeCheckout, OrderPaymentsProcessing } = this.features;
    // Elsewhere a payment is for one order, so these are paid one by one from the list.
    const isPaidAtOnce = DoderIvizeCheckout && OrderPaymentsProcessing && isPaidWhileOrdering(chosen);
    return isPaidAtOnce && orders.some((order) => this.paymentRights.of(order).canPay)
      ? { page: ['/payment-process', numbersOf(orders)] }
      : { page: ['/thank-you', first.number], extras: { fragment: numbersOf(orders) } };
  }

  private async pay(order: Order, chosen: PaymentMethod | null, part?: number): Promise<WayOn | null> {
    const { features } = this;
    const isSplit = features.SplitOrdersByPromotionWhenCheckout;
    // The server may have divided the order; then all its parts are known by the number of the first.
    const number = (isSplit && order.originalNumber) || order.number;
    const method = chosen ?? this.lastUsed();
    switch (this.paymentRights.of(order).canPay ? this.roadFor(chosen) : 'later') {
      case 'card':
        return this.payByCard(order, number, method?.name, part);
      case 'gateway':
        localStorage.setItem(StorageKey.APMGateWayCode, method?.gatewayName ?? '');
        return {
          page: ['/apm-redirector', number, 'process-apm'],
          ...(part && { extras: { state: { part } } }),
        };
      case 'card-fields':
        return { page: ['/smart-field'], extras: { state: { orderNumber: number } } };
      case 'payment-page':
        return { page: ['/payment-process', number] };
      case 'later': {
        const isCash = this.isPilot && order.paymentMethod === PaymentCode.Cash;
        const label = this.rules.reportsKindOfPayment ? (isCash ? 'Pay with Cash' : 'default') : method?.name;
        this.recordPurchase(order, label ?? '');
        return { page: [isSplit ? '/thank-you-page' : '/thank-you', number] };
      }
    }
  }

  private chosen(): PaymentMethod | null {
    return (this.wasPilotAsked() && this.chosenMethod()) || null;
  }

  private lastUsed(): PaymentMethod | null {
    return this.wasPilotAsked() ? lastUsedMethod() : null;
  }

  /** Where the checkout asks for no method, the card of another order would be charged unasked. */
  private wasPilotAsked(): boolean {
    return !this.isPilot || this.paymentChoice.isOffered();
  }

  private get isPilot(): boolean {
    return Boolean(this.user()?.isPopPilotUser);
  }

  private roadFor(chosen: PaymentMethod | null): PaymentRoad {
    return choosePaymentRoad({
      hasCardFields: Boolean(this.rules.hasCardFields),
      isPilot: this.isPilot,
      takesPayments: this.features.OrderPaymentsProcessing,
      paysAllAtOnce: this.features.DoderIvizeCheckout,
      chosen,
      lastUsed: this.lastUsed(),
    });
  }

  private async payByCard(order: Order, number: string, label = '', part?: number): Promise<WayOn | null> {
    const hasPaid = await this.cardCharge.charge(order, number, part);
    if (hasPaid === null) return this.user() && wayToAwaited(number);
    this.outcome.tell(!hasPaid);
    if (hasPaid) {
      this.recordPurchase(order, label);
      const info: KnownPayment = { isPaid: true };
      return { page: ['/thank-you', number], extras: { info } };
    }
    // Some stores take no order back whose card was refused.
    return this.earlierPayment.mayEnd() ? this.rollback.giveUp(number) : this.rollback.keep(order);
  }

  private recordPurchase(order: Order, label?: string): void {
    this.itemLocationService.addItemListLocation(order.items, noUpdate);
    this.analyticService.sendPurchaseEventInfo(order, label);
    this.itemLocationService.deleteProductUsingOutletId();
  }
}
