import { HttpErrorResponse } from '@angular/common/http';
import { inject, Service } from '@angular/core';
import { Store } from '@ngrx/store';
import { firstValueFrom } from 'rxjs';
import { KavApiOrdersService } from '#app/api/orders/client';
import { type Order, OrderStatus } from '#app/api/orders/types';
import { OrderRecords } from '#app/cart/index';
import { selectAuthUser } from '#app/core/auth-state/selectors';
import { PaymentRights } from '#app/order-history/index';
import { AlertService } from '#app/core/messages/alert-service';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { isUnheard, wayToAwaited, wayToWait } from './awaited-payments';
import { EarlierPayment } from './earlier-payment';
import { OrderReturn } from './order-return';
import type { WayOn } from './way-on';

/** Decides what becomes of an order whose payment has failed or was given up, and tells the user so. */
@Service()
export class PaymentRollbackService {
  private readonly alertService = inject(AlertService);
  private readonly earlierPayment = inject(EarlierPayment);
  private readonly kavApiOrdersService = inject(KavApiOrdersService);
  private readonly modalService = inject(ModalService);
  private readonly orderRecords = inject(OrderRecords);
  private readonly orderReturn = inject(OrderReturn);
  private readonly paymentRights = inject(PaymentRights);
  private readonly user = inject(Store).selectSignal(selectAuthUser);

  /** The target is where an order is paid anew that was taken back; every other one keeps its place. */
  async giveUp(orderNumber: string, target = '/checkout'): Promise<WayOn> {
    try {
      // The window was closed, or the page loaded anew, while the order was taken back.
      await this.orderReturn.finish();
      const order = await this.endPayments(orderNumber);
      // Another tab pays it.
      if (wayToAwaited(orderNumber) || isUnheard(order)) return wayToWait(orderNumber);
      const { canGiveUp, canPay, canTakeBack, isUnderWay } = this.rightsOf(order);
      if (!canPay || isUnderWay) return this.wayWithoutPayment(order);
      // What may still be paid is never deleted.
      if (canGiveUp) return this.wayToOpenPayment(order);
      const cart = canTakeBack ? await this.orderReturn.takeBack(order) : null;
      return cart ? this.toCheckout(cart.items.length ? target : '/') : this.keep(order);
    } catch (error) {
      const isGone = error instanceof HttpErrorResponse && error.status === 404;
      // Only this browser has taken it back.
      if (isGone && this.orderRecords.isToBePaid(orderNumber)) return this.toCheckout(target);
      return this.toOrders('payments.not-taken-back');
    }
  }

  /** Where the customer can end a payment that is still open, here or in another window, and begin anew. */
  wayToOpenPayment(order: Order): WayOn {
    this.earlierPayment.tellOpen(order, true);
    return { page: this.user()?.isPopPilotUser ? ['/retry-payment', order.number] : ['/orders'] };
  }

  /** Where a paid or a cancelled order leads instead of to a payment. */
  wayWithoutPayment({ number, status }: Order): WayOn {
    if (status !== OrderStatus.Cancelled) return { page: ['/thank-you', number] };
    this.alertService.error(null, true, 'payments.cancelled');
    return { page: ['/orders', number] };
  }

  /** It is still to be paid: pilots of the digital payment have a page for that, all others the list of orders. */
  keep({ hasPaymentProvider, number }: Order): WayOn {
    if (this.user()?.isPopPilotUser) {
      this.modalService.toggleModal(ModalId.paymentFailed, true);
      return { page: ['/retry-payment', number] };
    }
    // Anybody can send a link that says a payment has failed, also that of an order which is paid on delivery.
    return hasPaymentProvider ? this.toOrders('payments.unpaid') : { page: ['/orders', number] };
  }

  toOrders(message: string): WayOn {
    // A sign-out cuts off what was asked, and the next user has nothing to do with it.
    if (this.user()) this.alertService.error(null, true, message);
    return { page: ['/orders'] };
  }

  /** The order as it stands once no payment is under way any more: the last one may just have arrived. */
  private async endPayments(orderNumber: string): Promise<Order> {
    const order = await this.readOrder(orderNumber);
    const { canGiveUp, canTakeBack } = this.rightsOf(order);
    // Whoever takes the order back ends its payment in every store.
    const mayEnd = canTakeBack || this.earlierPayment.mayEnd();
    if (!canGiveUp || !mayEnd || wayToAwaited(orderNumber) || isUnheard(order)) return order;
    await firstValueFrom(this.kavApiOrdersService.cancelUnfinishedPayments(orderNumber));
    return this.readOrder(orderNumber);
  }

  private rightsOf(order: Order) {
    return this.paymentRights.of(order, { isJustPlaced: this.orderRecords.isToBePaid(order.number) });
  }

  readOrder(orderNumber: string): Promise<Order> {
    return firstValueFrom(this.kavApiOrdersService.getOrderNow(orderNumber));
  }

  private toCheckout(target: string): WayOn {
    this.modalService.toggleModal(ModalId.paymentFailed, true);
    return { page: [target] };
  }
}
