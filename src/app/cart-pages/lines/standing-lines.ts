import { inject, linkedSignal, type Signal } from '@angular/core';
import { Store } from '@ngrx/store';
import type { LineItem } from '#app/api/carts/types';
import { CartScope, isMassOrder, selectAllWantedLines, selectCartId, type WantedLine } from '#app/cart/index';
import { atQuantity } from '#app/core/quantity/line-cost';
import { selectOnline } from '#app/core/settings/selectors';
import { giftsLast, type ListedItem, rowsByName } from '#app/products/index';
import { CART_VIEW } from '../checks/cart-checks';

/** Nothing of it is ordered, so there is nothing to say against it either. */
const emptied = (line: LineItem): LineItem => ({
  ...atQuantity(line, 0),
  unitCurrent: line.unitCurrent && { ...line.unitCurrent, quantity: 0 },
  isSelected: false,
  validationErrors: [],
});

/** The lines in the places where they `stood`, and apart from them the new ones. */
function inPlaces(lines: readonly LineItem[], stood: readonly LineItem[]) {
  const joined = rowsByName(lines);
  // An uploaded cart takes back nothing that has left it.
  const staysAtZero = !isMassOrder(stood);
  const standing = [...rowsByName(stood)].flatMap(([name, before]) => {
    const line = joined.get(name);
    joined.delete(name);
    return line ?? (staysAtZero && !before.quantity ? before : []);
  });
  return { standing, joined: [...joined.values()] };
}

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
      const { joined, standing } = inPlaces(
        lines,
        before && before.source.cartId === cartId ? before.value : [],
      );
      const chosen = this.addsOnTop ? joined.filter((line) => this.isOwn(line, before?.source.wanted)) : [];
      return giftsLast([...chosen, ...standing, ...joined.filter((line) => !chosen.includes(line))]);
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
    return !this.isOnline() || wanted.some((other) => isSameLine(other, line));
  }

  private isSameAs({ productId = '', ...line }: ListedItem): (other: LineItem) => boolean {
    const { isSameLine } = this.scope;
    return (other) => !other.isGift && isSameLine(other, { ...line, productId });
  }
}
