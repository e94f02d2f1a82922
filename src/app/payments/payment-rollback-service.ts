import { inject, Service } from '@angular/core';
import { Store } from '@ngrx/store';
import { firstValueFrom } from 'rxjs';
import type { Cart } from '#app/api/carts/types';
import { KavApiOrdersService } from '#app/api/orders/client';
import { type Order, OrderStatus } from '#app/api/orders/types';
import { selectAuthUser } from '#app/core/auth-state/selectors';
import { PaymentRights } from '#app/order-history/index';
import { AlertService } from '#app/core/messages/alert-service';
import { OutletChoice } from '#app/core/session/outlet-choice';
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
  private readonly orderReturn = inject(OrderReturn);
  private readonly outletChoice = inject(OutletChoice);
  private readonly paymentRights = inject(PaymentRights);
  private readonly user = inject(Store).selectSignal(selectAuthUser);

  /** The target is where an order is paid anew that was taken back; every other one keeps its place. */
  async giveUp(orderNumber: string, target = '/checkout', cart?: Cart | null): Promise<WayOn> {
    const end = await firstValueFrom(this.orderReturn.giveUp(orderNumber, cart)).catch(() => null);
    if (!end) return this.toOrders('payments.not-taken-back');
    if ('cart' in end) {
      this.tellFailed(end.isBackInCart);
      return { page: [end.cart?.items.length ? target : '/'] };
    }
    const { order } = end;
    if (wayToAwaited(orderNumber) || isUnheard(order)) return wayToWait(orderNumber);
    const { canGiveUp, canPay, isUnderWay } = this.paymentRights.of(order);
    if (!canPay || isUnderWay) return this.wayWithoutPayment(order);
    if (canGiveUp) return this.wayToOpenPayment(order);
    // Whoever steps back may have paid a part of it.
    return order.payments?.at(-1)?.status === 'Paid' ? wayToWait(orderNumber) : this.keep(order);
  }

  /** Where the customer can end a payment that is still open, here or in another window, and begin anew. */
  wayToOpenPayment(order: Order): WayOn {
    this.earlierPayment.tellOpen(order, true);
    return { page: this.user()?.isPopPilotUser ? ['/retry-payment', order.number] : this.placeOf(order) };
  }

  /** Where a paid or a cancelled order leads instead of to a payment. */
  wayWithoutPayment({ number, status }: Order): WayOn {
    if (status !== OrderStatus.Cancelled) return { page: ['/thank-you', number] };
    this.alertService.say('error', 'payments.cancelled', { isKept: true });
    return { page: ['/orders', number] };
  }

  /** It is still to be paid: pilots of the digital payment have a page for that, all others the list of orders. */
  keep(order: Order): WayOn {
    const { hasPaymentProvider, number } = order;
    if (this.user()?.isPopPilotUser) {
      this.tellFailed();
      return { page: ['/retry-payment', number] };
    }
    // Anybody can send a link that says a payment has failed, also that of an order which is paid on delivery.
    return hasPaymentProvider
      ? this.toOrders('payments.unpaid', this.placeOf(order))
      : { page: ['/orders', number] };
  }

  toOrders(message: string, page = ['/orders']): WayOn {
    // A sign-out cuts off what was asked, and the next user has nothing to do with it.
    if (this.user()) this.alertService.say('error', message, { isKept: true });
    return { page };
  }

  readOrder(orderNumber: string): Promise<Order> {
    return firstValueFrom(this.kavApiOrdersService.getOrderNow(orderNumber));
  }

  /** The list has the orders of the open outlet alone. */
  private placeOf({ number, outletId }: Order): string[] {
    return this.outletChoice.isElsewhere(outletId) ? ['/orders', number] : ['/orders'];
  }

  private tellFailed(isBackInCart = false): void {
    this.modalService.toggleModal(ModalId.paymentFailed, true, { isBackInCart });
  }
}
