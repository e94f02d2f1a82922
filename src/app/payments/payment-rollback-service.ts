import { inject, Service } from '@angular/core';
import { Store } from '@ngrx/store';
import { firstValueFrom, map, Observable, of, switchMap } from 'rxjs';
import { KavApiCartsService } from '#app/api/carts/client';
import type { Cart } from '#app/api/carts/types';
import { KavApiOrdersService } from '#app/api/orders/client';
import type { Order } from '#app/api/orders/types';
import { cartPending, cartRestored, CartService } from '#app/cart/index';
import { AlertService } from '#app/core/messages/alert-service';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import type { WayOn } from './way-on';

export const isPaid = ({ isPaid, payments }: Order): boolean =>
  Boolean(isPaid) || Boolean(payments?.some(({ status }) => status === 'Paid'));

/** Anybody can send a link that says a payment has failed, also that of an order which is paid on delivery. */
const isPaidOnline = ({ hasUnfinishedPayments, paymentHandlingOrderPhase, payments }: Order): boolean =>
  Boolean(hasUnfinishedPayments || payments?.length) || paymentHandlingOrderPhase === 'Checkout';

interface Restoring {
  /** The cart still holds what was ordered; each line would come back twice. */
  isCartFull?: boolean;
  keepsOrder?: boolean;
}

/** Undoes an order whose payment has failed, and tells the user so. A paid one is never touched. */
@Service()
export class PaymentRollbackService {
  private readonly alertService = inject(AlertService);
  private readonly cartService = inject(CartService);
  private readonly kavApiCartsService = inject(KavApiCartsService);
  private readonly kavApiOrdersService = inject(KavApiOrdersService);
  private readonly modalService = inject(ModalService);
  private readonly store = inject(Store);

  async rollBackOrder(order: Order, isCartFull = false): Promise<WayOn> {
    if (isPaid(order)) return { page: ['/thank-you', order.number] };
    if (order.paymentHandlingOrderPhase === 'Checkout') {
      return this.cancelOrderAndRestoreCart(order, { isCartFull });
    }
    return firstValueFrom(this.kavApiOrdersService.cancelUnfinishedPayments(order.number)).then(
      () => this.toOrders('payments.unpaid'),
      () => this.toOrders('shared.errors.request-failed'),
    );
  }

  /** For whoever knows the number only, such as a provider's page that sends the user back here. */
  async takeBack(orderNumber: string, target = '/checkout', keepsOrder = false): Promise<WayOn> {
    const order = await firstValueFrom(this.kavApiOrdersService.getOrderNow(orderNumber)).catch(() => null);
    if (!order) return this.toOrders('payments.not-taken-back');
    return isPaidOnline(order)
      ? this.cancelOrderAndRestoreCart(order, { keepsOrder }, target)
      : { page: ['/orders', orderNumber] };
  }

  private async cancelOrderAndRestoreCart(
    order: Order,
    how: Restoring,
    target = '/checkout',
  ): Promise<WayOn> {
    if (isPaid(order)) return { page: ['/thank-you', order.number] };
    try {
      const cart = await firstValueFrom(this.cartService.afterPendingChanges(this.restore(order, how)));
      this.store.dispatch(cartRestored(cart));
      this.modalService.toggleModal(ModalId.paymentFailed, true);
      return { page: [cart.items.length ? target : '/'], keepsCart: true };
    } catch {
      this.store.dispatch(cartPending());
      return { ...this.toOrders('payments.not-taken-back'), keepsCart: true };
    }
  }

  /** The lines come back before the order goes, so whatever fails, one of the two is left. */
  private restore({ number }: Order, { isCartFull, keepsOrder }: Restoring): Observable<Cart> {
    const emptied: Observable<unknown> = isCartFull ? this.kavApiCartsService.removeAllLineItems() : of(null);
    return emptied.pipe(
      switchMap(() => this.kavApiOrdersService.restoreCartFromDeletedOrder(number)),
      switchMap((cart) =>
        keepsOrder ? of(cart) : this.kavApiOrdersService.deleteOrder(number).pipe(map(() => cart)),
      ),
    );
  }

  private toOrders(message: string): WayOn {
    this.alertService.error(null, true, message);
    return { page: ['/orders'] };
  }
}
