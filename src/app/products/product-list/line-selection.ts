import { inject, Service } from '@angular/core';
import { Store } from '@ngrx/store';
import { cartItemsSelect, selectCart } from '#app/cart/index';
import { areTaken } from './supplier-groups';

/** Which lines of the cart the next order takes, where a cart holds several suppliers' goods. */
@Service()
export class LineSelection {
  private readonly store = inject(Store);
  private readonly cart = this.store.selectSignal(selectCart);

  select(itemIds: readonly string[], isSelected: boolean): void {
    this.store.dispatch(cartItemsSelect({ itemIds, isSelected }));
  }

  selectAll(isSelected: boolean): void {
    this.select(
      this.cart().items.map(({ id }) => id),
      isSelected,
    );
  }

  readonly hasSelected = () => this.cart().items.some(({ isSelected }) => isSelected);
  readonly hasAllSelected = () => areTaken(this.cart().items);
}
