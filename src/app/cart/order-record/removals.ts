import type { Cart, LineItem } from '#app/api/carts/types';
import { atQuantity } from '#app/core/quantity/line-cost';
import { type OfflinePricing, priceOffline } from '../offline/offline-cart';
import { isProductOf, type OrderedLine, restOf } from './ordered-line';

/** A quantity of the server's cart, and what is to remain of it. */
export interface Removal {
  id: string;
  from: number;
  to: number;
}

/** Each line loses at most the ordered quantity. */
export const planRemovals = ({ items }: Cart, lines: readonly OrderedLine[]): Removal[] =>
  lines.flatMap((ordered) => {
    const { id, mayHold } = ordered;
    const isIt = (other: LineItem) =>
      !other.isGift && !other.purchaseOrderNumber && isProductOf(other, ordered);
    const line = items.find((other) => (id ? other.id === id : isIt(other)));
    if (!line) return [];
    const to = mayHold?.includes(line.quantity) ? 0 : restOf(line.quantity, ordered);
    return to === line.quantity ? [] : [{ id: line.id, from: line.quantity, to }];
  });

/** The server may have done it although its answer was lost. */
export const areRemoved = ({ items }: Cart, removals: readonly Removal[]): boolean =>
  removals.every(({ id, from, to }) => {
    const line = items.find((other) => other.id === id);
    return !line || (to > 0 && line.quantity !== from);
  });

export const remainingLines = ({ items }: Cart, removals: readonly Removal[]): LineItem[] =>
  items
    .filter(({ isGift }) => !isGift)
    .map((line) => atQuantity(line, removals.find(({ id }) => id === line.id)?.to ?? line.quantity))
    .filter(({ quantity }) => quantity > 0);

/** The cart as it will be. From the order on, no screen shows its lines, whenever the server takes them out. */
export function withoutOrdered(cart: Cart, lines: readonly OrderedLine[], pricing: OfflinePricing): Cart {
  const removals = planRemovals(cart, lines);
  return removals.length ? priceOffline({ ...cart, items: remainingLines(cart, removals) }, pricing) : cart;
}
