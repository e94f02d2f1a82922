import { inject, Injectable } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Store } from '@ngrx/store';
import { TranslateService } from '@ngx-translate/core';
import type { Cart } from '#app/api/carts/types';
import { BasketChanges, OrderSender, selectSettledCart } from '#app/cart/index';
import { UnfinishedSteps } from '#app/core/session/unfinished-steps';
import { ModalId } from '#app/ui/modals/modal-id';
import { selectModalEntry } from '#app/ui/modals/store/index';
import { BasketNews } from './basket-news';

/** Colleagues fill the same basket. Whoever has the checkout open hears what they have changed before he orders it. */
@Injectable()
export class ChangedBasket {
  private readonly changes = inject(BasketChanges);
  private readonly news = inject(BasketNews);
  private readonly orderSender = inject(OrderSender);
  private readonly steps = inject(UnfinishedSteps);
  private readonly store = inject(Store);
  private readonly translateService = inject(TranslateService);
  /** The customer changes it himself, in another tab or with an order that he keeps on this device or puts back. */
  private readonly dialogs = [
    ModalId.duplicatetabCheckoutWarning,
    ModalId.offlineNotification,
    ModalId.waitingOrders,
  ].map((id) => this.store.selectSignal(selectModalEntry(id)));
  private seen?: Cart;

  constructor() {
    this.store
      .select(selectSettledCart)
      .pipe(takeUntilDestroyed())
      .subscribe((cart) => {
        // What comes next holds his own changes.
        if (!cart) this.seen = undefined;
        else if (cart.id) this.compare(cart);
      });
  }

  private compare(cart: Cart): void {
    const { seen } = this;
    this.seen = cart;
    // A press tells it itself, and takes its own lines out.
    const isTold = this.orderSender.isUnderWay() || this.dialogs.some((dialog) => dialog()?.isOpened);
    // An order that he has not paid for comes back by such a step, also after he has gone on to the checkout.
    const isOwn = this.steps.areThere;
    if (seen?.id !== cart.id || !cart.items.length || isTold || isOwn) return;
    const names = this.changes.whileOpen(seen, cart);
    if (!names.length) return;
    const text = this.translateService.instant('checkout.changed', { names }) as string;
    // What he has ticked without the network follows the server's cart at once, and is no news.
    queueMicrotask(() => this.seen && this.news.tell('changed', text));
  }
}
