import { Component, DestroyRef, inject } from '@angular/core';
import { ActivatedRoute, Router } from '@angular/router';
import { Store } from '@ngrx/store';
import { catchError, defer, firstValueFrom, type Observable, of, timeout } from 'rxjs';
import type { Cart } from '#app/api/carts/types';
import { lookUp } from '#app/api/lost-answer';
import type { Order } from '#app/api/orders/types';
import { CartService, leadsToProvider, OrderNotices } from '#app/cart/index';
import { selectAuthUser } from '#app/core/auth-state/selectors';
import { coverPage } from '#app/core/loader/cover-page';
import { PaymentRights } from '#app/order-history/index';
import { PaymentRollbackService } from '../payment-rollback-service';
import { PaymentState } from './payment-state';

/** Where no answer comes, the customer has given up all the same. */
const longestLook = 10_000;

const inTime = <T>(look: Observable<T>): Promise<T | null> =>
  firstValueFrom(
    look.pipe(
      timeout({ first: longestLook }),
      catchError(() => of(null)),
    ),
    { defaultValue: null },
  );

/** Providers send the user here after a failed payment, and so does the way back from their pages. */
@Component({
  selector: 'app-failed-payment-page',
  imports: [PaymentState],
  template: `<kav-payment-state text="payments.taking-back" />`,
})
export class FailedPaymentPage {
  private readonly cartService = inject(CartService);
  private readonly destroyRef = inject(DestroyRef);
  private readonly orderNotices = inject(OrderNotices);
  private readonly paymentRights = inject(PaymentRights);
  private readonly rollback = inject(PaymentRollbackService);
  private readonly router = inject(Router);
  private readonly user = inject(Store).selectSignal(selectAuthUser);

  constructor() {
    coverPage();
    const { paramMap } = inject(ActivatedRoute).snapshot;
    void this.giveUp(paramMap.get('orderNumber') ?? '', paramMap.get('targetPage'));
  }

  private async giveUp(orderNumber: string, targetPage: string | null): Promise<void> {
    const userId = this.user()?.id;
    // Only providers name a page, and they know how the payment went.
    const cart = targetPage === null ? await this.waitForNews(orderNumber) : null;
    // Whoever has stepped back once more may be on his way to pay it after all.
    if (this.destroyRef.destroyed && leadsToProvider(this.router.url)) return;
    // He reads of the order when he is back, and the next user has nothing to do with it.
    const hasSignedOut = userId !== undefined && this.user()?.id !== userId;
    if (hasSignedOut) return;
    // From now on he hears what becomes of it, also after he has left.
    this.orderNotices.see(orderNumber);
    const target = targetPage === 'payment-method' ? '/checkout/payment-method' : '/checkout';
    const { page } = await this.rollback.giveUp(orderNumber, target, cart);
    if (!this.destroyRef.destroyed) await this.router.navigate(page, { replaceUrl: true });
  }

  /**
   * Whoever steps back may just have paid, and the server hears of it a moment later. Meanwhile he may also order the
   * same again, so this gives the cart as it was before.
   */
  private async waitForNews(orderNumber: string): Promise<Cart | null> {
    const cart = inTime(this.cartService.getCart());
    const order = defer(() => this.rollback.readOrder(orderNumber));
    const isOpen = (found: Order) => this.paymentRights.of(found).canGiveUp;
    const news = lookUp(order, (found) => (isOpen(found) ? 'unchanged' : 'done'));
    await inTime(news);
    return cart;
  }
}
