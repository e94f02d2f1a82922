import { inject, linkedSignal, type Signal } from '@angular/core';
import { Store } from '@ngrx/store';
import type { LineItem } from '#app/api/carts/types';
import { CartScope, isMassOrder, selectAllWantedLines, selectCartId, type WantedLine } from '#app/cart/index';
import { atQuantity } from '#app/core/quantity/line-cost';
import { selectOnline } from '#app/core/settings/selectors';
import { type ListedItem, standingRows } from '#app/products/index';
import { CART_VIEW } from '../checks/cart-checks';

/** Nothing of it is ordered, so there is nothing to say against it either. */
const emptied = (line: LineItem): LineItem => ({
  ...atQuantity(line, 0),
  unitCurrent: line.unitCurrent && { ...line.unitCurrent, quantity: 0 },
  isSelected: false,
  validationErrors: [],
});

interface CartNow {
  lines: LineItem[];
  cartId?: string;
  /** What the user has chosen in this browser stands here before the cart has a line for it. */
  wanted: readonly WantedLine[];
}

/**
 * Lines of the cart that stay where they stood, or the next press would meet another one. What comes without the user
 * comes below, and what was counted down to 0 keeps its place until its page is left. The cart itself has lost that.
 */
export class StandingLines {
  private readonly scope = inject(CartScope);
  private readonly store = inject(Store);
  private readonly cartId = this.store.selectSignal(selectCartId);
  private readonly isOnline = this.store.selectSignal(selectOnline);
  private readonly wanted = this.store.selectSignal(selectAllWantedLines);
  /** Beside the catalogue, whoever adds a product looks for it at the top. */
  private readonly addsOnTop = inject(CART_VIEW) === 'sidebar';

  readonly shown = linkedSignal<CartNow, LineItem[]>({
    source: () => ({ lines: this.lines(), cartId: this.cartId(), wanted: this.wanted() }),
    computation: ({ cartId, lines }, before) => {
      const stood = before && before.source.cartId === cartId ? before.value : [];
      // An uploaded cart takes back nothing that has left it.
      const staysAtZero = !isMassOrder(stood);
      const { joined, standing } = standingRows(lines, stood, (gone) =>
        staysAtZero && !gone.quantity ? gone : null,
      );
      const chosen = this.addsOnTop ? joined.filter((line) => this.isOwn(line, before?.source.wanted)) : [];
      const rows = [...chosen, ...standing, ...joined.filter((line) => !chosen.includes(line))];
      // A gift leaves by itself, and what stood below it would move up.
      return rows.toSorted((one, other) => Number(Boolean(one.isGift)) - Number(Boolean(other.isGift)));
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

  /** The device's own cart, without the network, has the line at once. */
  private isOwn(line: LineItem, wanted: readonly WantedLine[] = []): boolean {
    const { isSameLine } = this.scope;
    return !line.isGift && (!this.isOnline() || wanted.some((other) => isSameLine(other, line)));
  }

  private isSameAs({ productId = '', ...line }: ListedItem): (other: LineItem) => boolean {
    const { isSameLine } = this.scope;
    return (other) => !other.isGift && isSameLine(other, { ...line, productId });
  }
}
