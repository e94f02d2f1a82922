import { inject, Injectable, OnDestroy, signal } from '@angular/core';
import { Store } from '@ngrx/store';
import { defaultIfEmpty, firstValueFrom } from 'rxjs';
import type { Promotion } from '#app/api/marketing/types';
import {
  cartClearWithApiRequest,
  cartInProgress,
  selectCartFetched,
  selectCartHasItems,
  SharedCart,
} from '#app/cart/index';
import { ProductService, selectPromotionLinesForSetQuantity } from '#app/catalog/index';
import { firstTruthy } from '#app/core/store/operators';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';

interface SetOrder {
  promotion: Promotion;
  newSetQuantity: number;
}

const pause = 500;
const clearing = {
  title: 'shared.cart-sidebar.clear-cart-confirmation-modal-consignment.title',
  confirm: 'cart.main.button.clear-cart',
};
const content = 'shared.cart-sidebar.clear-cart-confirmation-modal-consignment.content';

/** Orders whole sets of promotions. Those on consignment need a cart of their own. */
@Injectable()
export class SetOrders implements OnDestroy {
  private readonly modalService = inject(ModalService);
  private readonly productService = inject(ProductService);
  private readonly sharedCart = inject(SharedCart);
  private readonly store = inject(Store);
  private readonly hasItems = this.store.selectSignal(selectCartHasItems);
  /** On consignment: with its first set in the cart, each further click would ask again. */
  private waiting?: SetOrder;
  private timer?: ReturnType<typeof setTimeout>;

  /** The user would rather keep the cart, or the server has kept it. */
  readonly refused = signal<SetOrder | null>(null);

  ngOnDestroy(): void {
    this.send();
  }

  order(promotion: Promotion, newSetQuantity: number): void {
    const order = { promotion, newSetQuantity };
    if (!promotion.isConsignment) {
      for (const line of this.linesOf(order)) this.store.dispatch(cartInProgress(line));
    } else if (this.hasItems()) void this.ask(order);
    else this.sendSoon(order);
  }

  /** This set needs an empty cart. Its customer may be on the next page by now. */
  private async ask(order: SetOrder): Promise<void> {
    const answer = await this.modalService.ask(ModalId.confirmationModelCommon, { ...clearing, content });
    const mayClear =
      answer?.isAgreed && (await firstValueFrom(this.sharedCart.mayGoOn(clearing), { defaultValue: false }));
    if (!mayClear) return this.refused.set(order);
    this.store.dispatch(cartClearWithApiRequest());
    // When the cart could not be emptied it is read again, and holds what it held.
    this.store
      .select(selectCartFetched)
      .pipe(firstTruthy())
      .subscribe(() => {
        if (this.hasItems()) this.refused.set(order);
        else this.sendSoon(order);
      });
  }

  private sendSoon(order: SetOrder): void {
    this.waiting = order;
    clearTimeout(this.timer);
    this.timer = setTimeout(() => this.send(), pause);
  }

  private send(): void {
    clearTimeout(this.timer);
    const order = this.waiting;
    this.waiting = undefined;
    if (!order) return;
    // What a colleague has put into the cart meanwhile would go on consignment, too.
    this.sharedCart
      .isStillEmpty()
      .pipe(defaultIfEmpty(null))
      .subscribe((isEmpty) => {
        if (isEmpty) this.productService.replaceItemsInCart(this.linesOf(order), true);
        else if (isEmpty === null) this.refused.set(order);
        else void this.ask(order);
      });
  }

  private linesOf(order: SetOrder) {
    return this.store.selectSignal(selectPromotionLinesForSetQuantity(order))();
  }
}
