import { inject, Service } from '@angular/core';
import { Router } from '@angular/router';
import { Store } from '@ngrx/store';
import { catchError, firstValueFrom, map, Observable, of } from 'rxjs';
import { KavApiOrdersService } from '#app/api/orders/client';
import type { Order } from '#app/api/orders/types';
import { isPaidWhileOrdering, type KnownPayment } from '#app/cart/index';
import { selectAuthUser } from '#app/core/auth-state/selectors';
import { FeaturesService } from '#app/core/features/features-service';
import { watchPage } from '#app/core/router-state/left-page';
import { selectStoreSettings } from '#app/core/settings/selectors';
import {
  injectOrderName,
  OrderAmount,
  OrderService,
  PaymentRights,
  updateOrder,
} from '#app/order-history/index';
import { AlertService } from '#app/core/messages/alert-service';
import { tellFailure } from '#app/core/messages/tell-failure';
import { Permissions } from '#app/core/session/permissions';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { timeToRead } from '#app/ui/reading-time';
import { isAwaited, wayToAwaited } from '../awaited-payments';
import { EarlierPayment } from '../earlier-payment';
import { PayableAmount } from '../payable-amount';
import { PaymentCode } from '../payment-methods';
import type { CardFieldsRequest } from '../pages/card-fields';
import { PaymentRollbackService } from '../payment-rollback-service';
import type { PaymentStart } from '../payment-start';
import type { WayOn } from '../way-on';

const toPaymentPage = (number: string, amount?: number): WayOn => ({
  page: ['/payment-process', number, ...(amount === undefined ? [] : [String(amount)])],
});

/** Pays an order that was placed without being paid: one question after the other, then the way to the provider. */
@Service()
export class OrderPayment {
  private readonly alertService = inject(AlertService);
  private readonly earlierPayment = inject(EarlierPayment);
  private readonly features = inject(FeaturesService);
  private readonly kavApiOrdersService = inject(KavApiOrdersService);
  private readonly maySeePrices = inject(Permissions).maySeePrices;
  private readonly modalService = inject(ModalService);
  private readonly nameOf = injectOrderName();
  private readonly orderAmount = inject(OrderAmount);
  private readonly orderService = inject(OrderService);
  private readonly payable = inject(PayableAmount);
  private readonly paymentRights = inject(PaymentRights);
  private readonly rollback = inject(PaymentRollbackService);
  private readonly router = inject(Router);
  private readonly store = inject(Store);
  private readonly settings = this.store.selectSignal(selectStoreSettings);
  private readonly user = this.store.selectSignal(selectAuthUser);
  /** The last press, until it has led on. */
  private press?: { number: string };
  /** The last order of which the customer was told that it costs something else now. Not every screen shows it anew. */
  private told?: Order;

  async payNow(order: Order): Promise<void> {
    if (this.press?.number === order.number) return;
    this.press = { number: order.number };
    const isLast = this.watchPress();
    try {
      const way = await this.findWay(order);
      if (!way || !isLast()) return;
      this.modalService.toggleModal(ModalId.order, false);
      await this.router.navigate(way.page, way.extras);
    } finally {
      if (isLast()) this.press = undefined;
    }
  }

  /** Nobody waits under the glass for longer than ten seconds, and then he may rather pay another order. */
  private watchPress(): () => boolean {
    const { press } = this;
    return () => this.press === press;
  }

  /** An order whose payment has failed, or was left open. Nobody has asked for it, so it fails without a word. */
  findUnfinished(): Observable<{ number: string; isOpen: boolean } | undefined> {
    return this.kavApiOrdersService.getLatestOrdersByStatus().pipe(
      map((orders) => {
        const order = orders.find((one) => this.isUnfinished(one));
        const isBegun = order?.payments?.at(-1)?.status === 'New';
        return order && { number: order.number, isOpen: isBegun || this.earlierPayment.isOpen(order) };
      }),
      catchError(() => of(undefined)),
    );
  }

  /** Its money is neither on its way, nor may it be heard of any moment. */
  private isUnfinished(order: Order): boolean {
    const { canPay, isUnderWay } = this.paymentRights.of(order);
    return canPay && !isUnderWay && !isAwaited(order);
  }

  /** Nothing when the customer has thought better of it, or has been told what went wrong. */
  private async findWay(listed: Order): Promise<WayOn | null> {
    const { number } = listed;
    const awaited = wayToAwaited(number);
    if (awaited) return awaited;
    if (this.user()?.isPopPilotUser) return { page: ['/retry-payment', number] };
    const order = await this.readNow(number);
    if (!order) return null;
    const { canPay } = this.paymentRights.of(order);
    const info: KnownPayment = { isLater: true };
    if (!canPay) return { ...this.rollback.wayWithoutPayment(order), extras: { info } };
    const seen = this.told?.number === number ? this.told : listed;
    if (this.orderAmount.cost(order) !== this.orderAmount.cost(seen)) return this.tellChange(order);
    if (!(await this.earlierPayment.mayPass(order))) return null;
    const checksCredit = this.features.ShowCreditValidationWhenCheckout;
    if (checksCredit && !(await this.modalService.ask(ModalId.paymentConfirmation))?.isAgreed) return null;
    // The server may not say how much is left of an order that was paid in parts.
    const isWhole = checksCredit && this.orderAmount.owed(order) !== null;
    const way = isWhole ? toPaymentPage(number) : await this.choosePartAndWay(order);
    return way && !(await this.earlierPayment.pass(order)) ? wayToAwaited(number) : way;
  }

  /** The customer reads what it costs now, and decides anew. */
  private async tellChange(order: Order): Promise<null> {
    this.told = order;
    this.alertService.say('error', 'order-history.changed-since-read', { about: this.nameOf(order) });
    await timeToRead();
    return null;
  }

  /** A colleague or another tab may have paid it since the list was read, or be paying it now. */
  private async readNow(number: string): Promise<Order | null> {
    const isPageLeft = watchPage(this.router);
    const isLast = this.watchPress();
    const order = this.orderService.getOrderNow(number).pipe(tellFailure(this.alertService));
    const found = await firstValueFrom(order).catch(() => null);
    if (found) this.store.dispatch(updateOrder(found));
    return isPageLeft() || !isLast() ? null : found;
  }

  private async choosePartAndWay(order: Order): Promise<WayOn | null> {
    // Who sees no amounts pays the whole one.
    if (!this.settings()?.partialPaymentsEnabled || !this.maySeePrices()) return this.chooseWay(order);
    const part = await this.modalService.ask(ModalId.addAmount, { order });
    return part && this.chooseWay(order, part.amount);
  }

  private async chooseWay(order: Order, amount?: number): Promise<WayOn | null> {
    const { number } = order;
    const toCardFields = (selectedPaymentCode?: string): WayOn => {
      const state: CardFieldsRequest = { orderNumber: number, amount, selectedPaymentCode };
      return { page: ['/smart-field'], extras: { state } };
    };
    const { page } = toPaymentPage(number, amount);
    if (!this.features.EnableMultiplePaymentProvider) {
      return order.paymentMethod === PaymentCode.CardFields ? toCardFields() : { page };
    }
    const answer = await this.modalService.ask(ModalId.payMethodModal, { order, amount });
    if (!answer) return null;
    const now = await this.readNow(number);
    if (!now) return null;
    if (this.payable.toPay(now, amount) !== this.payable.toPay(order, amount)) return this.tellChange(now);
    const { method } = answer;
    const info: PaymentStart = { selectedPaymentCode: method.code };
    const isPaidNow = this.features.OrderPaymentsProcessing && isPaidWhileOrdering(method);
    if (method.code === PaymentCode.CardFields) {
      return isPaidNow ? toCardFields(method.code) : { page, extras: { info } };
    }
    return isPaidNow ? { page, extras: { info } } : { page: ['/thank-you', number] };
  }
}
