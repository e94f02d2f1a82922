import { createSelector } from '@ngrx/store';
import type { Cart, LineItem } from '#app/api/carts/types';
import type { ProductRecord } from '#app/api/catalog/types';
import { selectHoldsAllStores } from '#app/core/features/feature-selector';
import { hasNewPrice, isUndeliverable } from './errors/line-errors';
import { linesToOrder } from './order-record/ordered-line';
import { type LineComparison, quantityIn } from './products-buffer/cart-lines';
import type { WantedLine } from './products-buffer/wanted-cart';
import { selectCart, selectSettledCart } from './store/selectors';

/** What a customer sees of his next order, with his own changes. Whatever else it is by now, he has not agreed to. */
export interface SeenCart {
  id: string;
  lines: readonly LineItem[];
  /** What comes with them for free. */
  gifts: readonly LineItem[];
  total: number;
  /** The server has all of his changes. Before that, nobody knows what they cost. */
  isSettled: boolean;
}

export function seenIn(cart: Cart, isSplitBySupplier: boolean, isSettled = true): SeenCart {
  const { items, total } = cart.checkoutCart ?? cart;
  const gifts = items.filter(({ isGift }) => isGift);
  return { id: cart.id, lines: linesToOrder(cart, isSplitBySupplier), gifts, total, isSettled };
}

export const selectSeenCart = createSelector(
  selectCart,
  selectHoldsAllStores,
  selectSettledCart,
  (cart, holdsAllStores, settled) => seenIn(cart, holdsAllStores, settled !== null),
);

/** Another text once there is something else to read: not each answer changes that. */
export const selectSeenText = createSelector(selectSeenCart, ({ gifts, lines, total }) =>
  JSON.stringify([
    total,
    [...lines, ...gifts].map(({ packageTypeQel, placedPrice, productId, quantity }) => [
      productId,
      packageTypeQel,
      quantity,
      placedPrice,
    ]),
  ]),
);

/** The products of which the cart holds another quantity than the customer has seen. Empties follow the goods. */
export function changedLines<Line extends WantedLine>(
  seen: readonly Line[],
  current: readonly Line[],
  isSameLine: LineComparison,
): Line[] {
  const gone = seen.filter((line) => !quantityIn(current, line, isSameLine));
  return [...current, ...gone].filter(
    (line) =>
      !line.isReturnableEmpty && quantityIn(seen, line, isSameLine) !== quantityIn(current, line, isSameLine),
  );
}

/** The lines that the customer has seen, and that are another by now in this way. */
const seenLines =
  (isAnother: (now: LineItem, seen: LineItem) => boolean) =>
  (seen: readonly LineItem[], current: readonly LineItem[], isSameLine: LineComparison): LineItem[] =>
    current.filter((line) => {
      const before = seen.find((other) => isSameLine(other, line));
      return before && isAnother(line, before);
    });

/** Those that cost more, or are about to. */
export const dearerLines = seenLines(
  (now, seen) => now.placedPrice > seen.placedPrice || (hasNewPrice(now) && !hasNewPrice(seen)),
);

/** The server has still to price a quantity that the customer has just chosen. */
const isPriced = ({ pricedQuantity }: LineItem & Pick<ProductRecord, 'pricedQuantity'>): boolean =>
  pricedQuantity === undefined;
/** Those that cost more or less, and not for a quantity of his own. */
export const repricedLines = seenLines(
  (now, seen) => isPriced(now) && isPriced(seen) && now.placedPrice !== seen.placedPrice,
);

/** Those of which there is less by now, or nothing: a promotion has ended. */
export function lostGifts(seen: readonly LineItem[], current: readonly LineItem[]): LineItem[] {
  const countIn = (gifts: readonly LineItem[], { productId }: LineItem) =>
    gifts.reduce((sum, gift) => sum + (gift.productId === productId ? gift.quantity : 0), 0);
  return seen.filter((gift) => countIn(current, gift) < countIn(seen, gift));
}

/** Those that can no longer be delivered. */
export const soldOutLines = seenLines((now, seen) => isUndeliverable(now) && !isUndeliverable(seen));
