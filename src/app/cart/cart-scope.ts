import { inject, Service } from '@angular/core';
import { selectHoldsAllStores } from '#app/core/features/feature-selector';
import { StoreService } from '#app/core/store/store-service';
import { type CartOwner, compareLines, isSameCart, type LineComparison } from './products-buffer/cart-lines';

/** Says whether it is the same cart, or the same line. Both depend on whether a cart holds the goods of all stores. */
@Service()
export class CartScope {
  readonly holdsAllStores = inject(StoreService).sharedSignal(selectHoldsAllStores);

  get isSameLine(): LineComparison {
    return compareLines(this.holdsAllStores());
  }

  isSameCart(one: Partial<CartOwner>, other: CartOwner): boolean {
    return isSameCart(one, other, this.holdsAllStores());
  }
}
