import { inject, Service } from '@angular/core';
import { Store } from '@ngrx/store';
import { firstValueFrom, map, Observable, of, switchMap } from 'rxjs';
import { KavApiCartsService } from '#app/api/carts/client';
import { KavApiOrdersService } from '#app/api/orders/client';
import type { Order } from '#app/api/orders/types';
import { cartPending, cartRestored, CartService } from '#app/cart/index';
import { AlertService } from '#app/ui/alert/alert-service';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import type { WayOn } from './way-on';

export const isPaid = ({ isPaid, payments }: Order): boolean =>
  Boolean(isPaid) || Boolean(payments?.some(({ status }) => status === 'Paid'));

/** Undoes an order whose payment has failed, and tells the user so. A paid one is never touched. */
@Service()
export class PaymentRollbackService {
  private readonly alertService = inject(AlertService);
  private readonly cartService = inject(CartService);
  private readonly kavApiCartsService = inject(KavApiCartsService);
  private readonly kavApiOrdersService = inject(KavApiOrdersService);
  private readonly modalService = inject(ModalService);
  private readonly store = inject(Store);

  /** A cart that still holds what was ordered is emptied first, or each line would come back twice. */
  async rollBackOrder(order: Order, isCartFull = false): Promise<WayOn> {
    return order.paymentHandlingOrderPhase === 'Checkout'
      ? this.cancelOrderAndRestoreCart(order, isCartFull)
      : this.cancelUnfinishedOrderPayments(order);
  }

  /** The lines come back before the order goes, so whatever fails, one of the two is left. */
  async cancelOrderAndRestoreCart(order: Order, isCartFull = false): Promise<WayOn> {
    const { number } = order;
    if (isPaid(order)) return { page: ['/thank-you', number] };
    const emptied: Observable<unknown> = isCartFull ? this.kavApiCartsService.removeAllLineItems() : of(null);
    const restored = emptied.pipe(
      switchMap(() => this.kavApiOrdersService.restoreCartFromDeletedOrder(number)),
      switchMap((cart) => this.kavApiOrdersService.deleteOrder(number).pipe(map(() => cart))),
    );
    try {
      this.store.dispatch(cartRestored(await firstValueFrom(this.cartService.afterPendingChanges(restored))));
      this.modalService.toggleModal(ModalId.paymentFailed, true);
      return { page: ['/checkout'], keepsCart: true };
    } catch {
      this.store.dispatch(cartPending());
      return { ...this.toOrders('payments.not-taken-back'), keepsCart: true };
    }
  }

  private async cancelUnfinishedOrderPayments(order: Order): Promise<WayOn> {
    if (isPaid(order)) return { page: ['/thank-you', order.number] };
    try {
      await firstValueFrom(this.kavApiOrdersService.cancelUnfinishedPayments(order.number));
      return this.toOrders('payments.unpaid');
    } catch {
      return this.toOrders('shared.errors.request-failed');
    }
  }

  private toOrders(message: string): WayOn {
    this.alertService.error(null, true, message);
    return { page: ['/orders'] };
  }
}
