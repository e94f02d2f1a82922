import type { Cart, CartLineUpdate, LineItem } from '#app/api/carts/types';
import type { CartItemChange, LineTicks } from '../store/state';

type LineIdentity = Pick<CartLineUpdate, 'productId' | 'storeId' | 'purchaseOrderNumber'>;

export type LineComparison = (one: LineIdentity, other: LineIdentity) => boolean;

/** A product is one line per purchase order; where carts hold several stores' goods, per store as well. */
export const compareLines =
  (splitsByStore: boolean): LineComparison =>
  (one, other) =>
    one.productId === other.productId &&
    (one.purchaseOrderNumber ?? '') === (other.purchaseOrderNumber ?? '') &&
    (!splitsByStore || one.storeId === other.storeId);

/** Whichever purchase order or store it is for. */
export const isSameProduct: LineComparison = (one, other) => one.productId === other.productId;

export type CartOwner = Pick<Cart, 'outletId' | 'storeId'>;

/** Each outlet has a cart for every store, unless one holds the goods of all. What is not known rules nothing out. */
export const isSameCart = (one: Partial<CartOwner>, other: CartOwner, holdsAllStores: boolean): boolean =>
  mayBeSame(one.outletId, other.outletId) && (holdsAllStores || mayBeSame(one.storeId, other.storeId));

export const isMadeFor = (
  { madeFor = {} }: CartItemChange,
  cart: CartOwner,
  holdsAllStores: boolean,
): boolean => isSameCart(madeFor, cart, holdsAllStores);

export const mayBeSame = (one: string | undefined, other: string | undefined): boolean =>
  !one || !other || one === other;

/** A cart that was uploaded for several orders at once. */
export const isMassOrder = (lines: readonly LineIdentity[]): boolean =>
  lines.some(({ purchaseOrderNumber }) => purchaseOrderNumber);

type CountedLine = CartLineUpdate & Partial<Pick<LineItem, 'isGift'>>;

/** What a cart holds of a line, beside its gifts. */
export const quantityIn = (
  lines: readonly CountedLine[],
  line: LineIdentity,
  isSameLine: LineComparison,
): number =>
  lines
    .filter((other) => !other.isGift && isSameLine(other, line))
    .reduce((sum, { quantity }) => sum + quantity, 0);

export const gainOf = (
  line: LineIdentity,
  before: readonly CountedLine[],
  after: readonly CountedLine[],
  isSameLine: LineComparison,
): number => quantityIn(after, line, isSameLine) - quantityIn(before, line, isSameLine);

/** Others have changed the line since the user saw it, and to something else than he wants. */
export const isOvertaken = (
  change: CartItemChange,
  { items }: Pick<Cart, 'items'>,
  isSameLine: LineComparison,
): boolean => {
  const now = quantityIn(items, change, isSameLine);
  return now !== change.quantity && Boolean(change.seen && !change.seen.includes(now));
};

/** What the server takes of a line. An uploaded cart has thousands, so none is copied as a whole. */
const toUpdate = (line: CartLineUpdate, packageTypeQel = line.packageTypeQel): CartLineUpdate => ({
  productId: line.productId,
  quantity: line.quantity,
  packageTypeQel,
  isSelected: line.isSelected ?? true,
  purchaseOrderNumber: line.purchaseOrderNumber ?? '',
  storeId: line.storeId,
  isReturnableEmpty: line.isReturnableEmpty,
});

const sendableLine = (line: LineItem): CartLineUpdate =>
  toUpdate(line, line.packageTypeQel ?? line.unitCurrent?.packageType);

/** Gifts come and go with the lines that earn them. */
const isBought = ({ isGift }: LineItem): boolean => !isGift;

export const sendableLines = (items: readonly LineItem[]): CartLineUpdate[] =>
  items.filter(isBought).map(sendableLine);

/** What has come into a cart of these lines, beside what it held of them before. */
export const arrivedLines = ({ items }: Cart, lines: readonly CartLineUpdate[]): LineItem[] =>
  lines.flatMap(({ productId, quantity }) => {
    const line = items.find((one) => isBought(one) && one.productId === productId);
    return line ? { ...line, quantity } : [];
  });

export const tickLines = (items: readonly LineItem[], { isSelected, itemIds }: LineTicks): LineItem[] =>
  items.map((line) => (itemIds.includes(line.id) ? { ...line, isSelected } : line));

/** As if the user had just chosen them. */
export const asChanges = (items: readonly LineItem[]): CartItemChange[] =>
  items.filter(isBought).map((line) => ({ ...sendableLine(line), packageSize: line.packageSize }));

/** The whole list of lines as it shall be; what is not in it leaves the cart. */
export function applyChanges(
  lines: CartLineUpdate[],
  changes: readonly CartLineUpdate[],
  isSameLine: LineComparison,
): CartLineUpdate[] {
  const changed = lines.map((line) => {
    const change = changes.find((other) => isSameLine(line, other));
    if (!change) return line;
    const { quantity, packageTypeQel = line.packageTypeQel } = change;
    return { ...line, quantity, packageTypeQel };
  });
  // Each purchase order has been checked against its upload, so nothing may join it.
  if (isMassOrder(lines)) return changed;
  const added = changes.filter((change) => !lines.some((line) => isSameLine(line, change)));
  return [...added.map((change) => toUpdate(change)), ...changed].filter(({ quantity }) => quantity > 0);
}

/** What the lines should be when each addition has been made twice; nothing when all is well. */
export function withoutRepetition(
  before: readonly CountedLine[],
  after: readonly CountedLine[],
  additions: readonly CartLineUpdate[],
  isSameLine: LineComparison,
): CartLineUpdate[] {
  const gained = (line: CartLineUpdate) => gainOf(line, before, after, isSameLine);
  // Of an earlier order the server adds only what can still be had.
  const taken = additions.filter((line) => gained(line) !== 0);
  const isRepeated = taken.every(
    (line) => line.quantity > 0 && gained(line) === 2 * quantityIn(additions, line, isSameLine),
  );
  if (!isRepeated) return [];
  return taken.map((line) => ({
    ...line,
    quantity: quantityIn(before, line, isSameLine) + quantityIn(additions, line, isSameLine),
  }));
}
