import type { Cart, LineItem } from '#app/api/carts/types';
import { atQuantity } from '#app/core/quantity/line-cost';
import { keptList, patched } from '#app/core/store/unchanged';
import type { CartData, CartItemChange } from '../store/state';
import { allChanges, lastChanges } from './buffered-changes';
import { compareLines, isMadeFor, isMassOrder, quantityIn } from './cart-lines';

/** Without a line of the cart, its product says what it is. */
export type WantedLine = Pick<LineItem, 'productId' | 'quantity'> & Partial<LineItem>;

/** The cart as the user wants it: with quantities that the server has not confirmed yet. New lines come with it. */
export function layOver(cart: Cart, changes: readonly CartItemChange[], holdsAllStores: boolean): Cart {
  const isSameLine = compareLines(holdsAllStores);
  const own = changes.filter((change) => isMadeFor(change, cart, holdsAllStores));
  const changed = cart.items.map((line) => {
    const change = line.isGift ? undefined : own.findLast((other) => isSameLine(other, line));
    if (!change) return line;
    const { packageTypeQel = line.packageTypeQel } = change;
    return patched(atQuantity(line, change.quantity), { packageTypeQel });
  });
  const items = keptList(cart.items, changed);
  if (items === cart.items) return cart;
  return { ...cart, items: isMassOrder(items) ? items : items.filter(({ quantity }) => quantity > 0) };
}

/** What a screen shows of a line, as the server counts it; nothing before anybody knows what the cart holds. */
export function shownQuantity(
  { cart, changesBuffer }: CartData,
  line: CartItemChange,
  holdsAllStores: boolean,
): number | undefined {
  const isSameLine = compareLines(holdsAllStores);
  const change = allChanges(changesBuffer).findLast(
    (other) => isSameLine(other, line) && isMadeFor(other, cart, holdsAllStores),
  );
  if (change) return change.quantity;
  return isKnown(cart) ? quantityIn(cart.items, line, isSameLine) : undefined;
}

/** It has been read. */
export const isKnown = ({ id, items }: Cart): boolean => Boolean(id || items.length);

/** What the user has chosen and the cart has no line for yet. An uploaded one will never have any. */
export function newLines(cart: Cart, changes: readonly CartItemChange[], holdsAllStores: boolean) {
  const isSameLine = compareLines(holdsAllStores);
  if (isMassOrder(cart.items)) return [];
  return lastChanges(changes, isSameLine).filter(
    (change) =>
      change.quantity > 0 &&
      isMadeFor(change, cart, holdsAllStores) &&
      !cart.items.some((line) => isSameLine(change, line)),
  );
}

export const withNewLines = (
  items: readonly LineItem[],
  added: readonly CartItemChange[],
): readonly WantedLine[] => [
  ...items,
  ...added.map(({ product, ...change }) => ({ ...product, ...change }) as WantedLine),
];

/** All that the user wants, as the server counts it. */
export const wantedLines = (
  cart: Cart,
  changes: readonly CartItemChange[],
  holdsAllStores: boolean,
): readonly WantedLine[] =>
  withNewLines(layOver(cart, changes, holdsAllStores).items, newLines(cart, changes, holdsAllStores));
