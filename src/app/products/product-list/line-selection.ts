import { inject, Service } from '@angular/core';
import { Store } from '@ngrx/store';
import { cartItemsSelect, selectCart } from '#app/cart/index';
import { isTaken } from './supplier-groups';

/**
 * Which lines of the cart the next order takes, where a cart holds several suppliers' goods. The server keeps
 * it as one list, so each change sends the whole cart's, whichever list was ticked.
 */
@Service()
export class LineSelection {
  private readonly store = inject(Store);
  private readonly cart = this.store.selectSignal(selectCart);

  select(ids: readonly string[], isSelected: boolean): void {
    const selected = this.cart()
      .items.filter(isTaken)
      .map(({ id }) => id);
    const itemIds = isSelected
      ? [...new Set([...selected, ...ids])]
      : selected.filter((id) => !ids.includes(id));
    this.store.dispatch(cartItemsSelect({ itemIds }));
  }

  selectAll(isSelected: boolean): void {
    this.select(
      this.cart().items.map(({ id }) => id),
      isSelected,
    );
  }

  readonly hasSelected = () => this.cart().items.some(({ isSelected }) => isSelected);
  readonly hasAllSelected = () => this.cart().items.every(isTaken);
}
