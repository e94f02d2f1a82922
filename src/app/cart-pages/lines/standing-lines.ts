import { inject, linkedSignal, type Signal } from '@angular/core';
import { Store } from '@ngrx/store';
import type { LineItem } from '#app/api/carts/types';
import { CartScope, isMassOrder, quantityIn, selectCartId } from '#app/cart/index';
import { atQuantity } from '#app/core/quantity/line-cost';
import type { ListedItem } from '#app/products/index';
import { CART_VIEW } from '../checks/cart-checks';

/** Nothing of it is ordered, so there is nothing to say against it either. */
const emptied = (line: LineItem): LineItem => ({
  ...atQuantity(line, 0),
  unitCurrent: line.unitCurrent && { ...line.unitCurrent, quantity: 0 },
  isSelected: false,
  validationErrors: [],
});

/**
 * Lines of the cart that stay where they stood, or the next press would meet another one. What a colleague adds comes
 * below, and what was counted down to 0 keeps its place until its page is left. The cart itself has lost that.
 */
export class StandingLines {
  private readonly scope = inject(CartScope);
  private readonly cartId = inject(Store).selectSignal(selectCartId);
  /** Beside the catalogue, whoever adds a product looks for it at the top. */
  private readonly addsOnTop = inject(CART_VIEW) === 'sidebar';

  readonly shown = linkedSignal<{ lines: LineItem[]; cartId?: string }, LineItem[]>({
    source: () => ({ lines: this.lines(), cartId: this.cartId() }),
    computation: ({ cartId, lines }, before) => {
      const { isSameLine } = this.scope;
      const stood = before?.value ?? [];
      const places = new Map(stood.map(({ id }, place) => [id, place]));
      // An uploaded cart takes back nothing that has left it.
      const isOver = before?.source.cartId !== cartId || isMassOrder(stood);
      const gone = isOver ? [] : stood.filter(({ id }) => !lines.some((line) => line.id === id));
      const placeOf = (line: LineItem) =>
        places.get(line.id) ??
        // What comes back has another id.
        places.get(gone.find((other) => isSameLine(other, line))?.id ?? '') ??
        (this.addsOnTop ? -1 : places.size);
      const atZero = gone.filter((line) => !line.quantity && !quantityIn(lines, line, isSameLine));
      return [...lines, ...atZero].toSorted((one, other) => placeOf(one) - placeOf(other));
    },
  });

  constructor(private readonly lines: Signal<LineItem[]>) {}

  countDown(line: ListedItem): void {
    const isSame = this.isSameAs(line);
    this.shown.update((lines) => lines.map((other) => (isSame(other) ? emptied(other) : other)));
  }

  /** Its user wants to see no more of what he has counted down. */
  drop(line: ListedItem): void {
    const isSame = this.isSameAs(line);
    this.shown.update((lines) => lines.filter((other) => !isSame(other)));
  }

  private isSameAs({ productId = '', ...line }: ListedItem): (other: LineItem) => boolean {
    const { isSameLine } = this.scope;
    return (other) => !other.isGift && isSameLine(other, { ...line, productId });
  }
}
