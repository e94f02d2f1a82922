import { inject, Service } from '@angular/core';
import { defer, firstValueFrom } from 'rxjs';
import { settle } from '#app/api/lost-answer';
import { KavApiOrdersService } from '#app/api/orders/client';
import type { OrderPaymentRequest, ProcessOrderPaymentResult } from '#app/api/orders/requests';
import type { Order } from '#app/api/orders/types';
import { StorageKey } from '#app/core/config/storage-key';
import { AlertService } from '#app/core/messages/alert-service';
import { tellDoubt } from '#app/core/messages/tell-doubt';
import { withBrowserLock } from '#app/core/storage/browser-lock';
import { OrderAmount, PaymentRights } from '#app/order-history/index';
import { noteAmount } from '../amount-under-way';
import { awaitPayment, forgetPayment, wayToAwaited } from '../awaited-payments';
import { EarlierPayment } from '../earlier-payment';
import { PayableAmount } from '../payable-amount';
import { isCard, lastUsedMethod, PaymentCode } from '../payment-methods';
import { PaymentRollbackService } from '../payment-rollback-service';
import type { PaymentStart } from '../payment-start';
import type { WayOn } from '../way-on';

/** The provider's answer, or the page on which the user goes on without one. */
export type StartedPayment = ProcessOrderPaymentResult | WayOn;

const refused: StartedPayment = { isSuccess: false };

/** Starts the payment of an order, once it is sure that it is still to be paid. */
@Service()
export class PaymentStarter {
  private readonly alertService = inject(AlertService);
  private readonly earlierPayment = inject(EarlierPayment);
  private readonly kavApiOrdersService = inject(KavApiOrdersService);
  private readonly orderAmount = inject(OrderAmount);
  private readonly payable = inject(PayableAmount);
  private readonly paymentRights = inject(PaymentRights);
  private readonly rollback = inject(PaymentRollbackService);

  /** One payment for all orders that are still to be paid. */
  startAll(): Promise<StartedPayment> {
    return firstValueFrom(this.kavApiOrdersService.processOrdersPayment());
  }

  /** The amount is a part of the total, in major units. */
  start(orderNumber: string, amount: string | null, how?: PaymentStart): Promise<StartedPayment> {
    return this.inOneTab(orderNumber, () => this.startWith(orderNumber, amount, how));
  }

  /** The order is paid at the gateway that the customer has chosen for it. */
  startAtGateway(orderNumber: string, part: number | null): Promise<StartedPayment> {
    return this.inOneTab(orderNumber, () => this.startWithGateway(orderNumber, part));
  }

  /** Where two tabs are pressed at the same moment, the second finds the payment of the first. */
  private inOneTab(orderNumber: string, start: () => Promise<StartedPayment>): Promise<StartedPayment> {
    return firstValueFrom(withBrowserLock(`kav-payment-${orderNumber}`, defer(start)));
  }

  private async startWith(
    orderNumber: string,
    amount: string | null,
    how?: PaymentStart,
  ): Promise<StartedPayment> {
    const order = await this.rollback.readOrder(orderNumber);
    const part = amount === null ? null : Number(amount);
    const way = this.wayWithoutStart(order);
    if (way) return way;
    if (!this.payable.covers(order, part)) return refused;
    // A payment whose start was not awaited can be finished by nobody, and would bar the next.
    if (!(await this.earlierPayment.pass(order))) return wayToAwaited(orderNumber) ?? refused;
    const request = { ...how, orderNumber, ...this.amountOf(order, part) };
    if (how?.token) return this.charge(order, request);
    sessionStorage.setItem(StorageKey.startedPayment, orderNumber);
    return firstValueFrom(this.kavApiOrdersService.processOrderPayment(request));
  }

  private async startWithGateway(orderNumber: string, part: number | null): Promise<StartedPayment> {
    const method = lastUsedMethod();
    const order = await this.rollback.readOrder(orderNumber);
    const way = this.wayWithoutStart(order);
    if (way) return way;
    if (!this.payable.covers(order, part)) return refused;
    if (!(await this.earlierPayment.pass(order))) return wayToAwaited(orderNumber) ?? refused;
    sessionStorage.removeItem(StorageKey.startedPayment);
    // The choice is gone after a sign-out, or was changed in another tab.
    if (!method || isCard(method)) return { page: ['/retry-payment', orderNumber] };
    return firstValueFrom(
      this.kavApiOrdersService.processOrderPayment({
        orderNumber,
        ...this.amountOf(order, part),
        paymentGatewayId: method.id,
        paymentGatewayName: method.gatewayName,
        selectedPaymentCode: PaymentCode.Gateway,
      }),
    );
  }

  private amountOf(order: Order, part: number | null): { amount?: number } {
    noteAmount(order, this.payable.toPay(order, part ?? undefined));
    return this.payable.asked(order, part);
  }

  /** A payment that is open in another window is passed over by nobody unasked. */
  private wayWithoutStart(order: Order): WayOn | null {
    if (!this.paymentRights.of(order).canPay) return this.rollback.wayWithoutPayment(order);
    const isBarred = this.earlierPayment.isOpen(order) && !this.earlierPayment.isPassed(order);
    return isBarred ? this.rollback.wayToOpenPayment(order) : null;
  }

  /** The start alone may charge the card that was entered, also where its answer is lost. */
  private async charge(order: Order, request: OrderPaymentRequest): Promise<StartedPayment> {
    const { number } = order;
    sessionStorage.removeItem(StorageKey.startedPayment);
    awaitPayment(order);
    const isNoted = (found: Order): boolean => {
      const { asksFirst, canPay } = this.paymentRights.of(found);
      return asksFirst || !canPay || this.orderAmount.owed(found) !== this.orderAmount.owed(order);
    };
    const settled = await firstValueFrom(
      settle(
        this.kavApiOrdersService.processOrderPayment(request),
        defer(() => this.rollback.readOrder(number)),
        (found) => (isNoted(found) ? 'done' : 'unchanged'),
        tellDoubt(this.alertService),
      ),
    ).catch((error: unknown) => {
      forgetPayment(number);
      throw error;
    });
    if (settled.is === 'done' || settled.is === 'unknown') return wayToAwaited(number) ?? refused;
    forgetPayment(number);
    return settled.is === 'answered' ? settled.reply : refused;
  }
}
