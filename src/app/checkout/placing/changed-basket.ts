import { inject, Injectable } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Store } from '@ngrx/store';
import { TranslateService } from '@ngx-translate/core';
import type { Cart } from '#app/api/carts/types';
import { BasketChanges, OrderSender, selectSettledCart } from '#app/cart/index';
import { ModalId } from '#app/ui/modals/modal-id';
import { selectModalEntry } from '#app/ui/modals/store/index';
import { BasketNews } from './basket-news';

/** Colleagues fill the same basket. Whoever has the checkout open hears what they have changed before he orders it. */
@Injectable()
export class ChangedBasket {
  private readonly changes = inject(BasketChanges);
  private readonly news = inject(BasketNews);
  private readonly orderSender = inject(OrderSender);
  private readonly store = inject(Store);
  private readonly translateService = inject(TranslateService);
  /** That the customer has changed it himself, in another tab. */
  private readonly warning = this.store.selectSignal(selectModalEntry(ModalId.duplicatetabCheckoutWarning));
  private seen?: Cart;

  constructor() {
    this.store
      .select(selectSettledCart)
      .pipe(takeUntilDestroyed())
      .subscribe((cart) => cart?.id && this.compare(cart));
  }

  private compare(cart: Cart): void {
    const { seen } = this;
    this.seen = cart;
    // A press tells it itself, and takes its own lines out.
    const isTold = this.orderSender.isUnderWay() || this.warning()?.isOpened;
    if (seen?.id !== cart.id || !cart.items.length || isTold) return;
    const names = this.changes.whileOpen(seen, cart);
    if (names.length)
      this.news.tell('changed', this.translateService.instant('checkout.changed', { names }) as string);
  }
}
