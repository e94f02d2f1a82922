import type { EditedLine } from './order-editor';

type Likeness = (one: EditedLine, other: EditedLine) => boolean;

const hasNumber: Likeness = (one, other) => one.id !== undefined && one.id === other.id;
const hasQuantity: Likeness = (one, other) => one.quantity === other.quantity;
const isAny: Likeness = () => true;

/** The server tells back what it was asked for, and may number and order its lines anew. */
export const inAnswer: readonly Likeness[] = [
  (one, other) => hasNumber(one, other) && hasQuantity(one, other),
  hasQuantity,
  isAny,
];

/** Two people may have changed the quantities of one order. */
export const betweenOrders: readonly Likeness[] = [hasNumber, hasQuantity, isAny];

/** What a line holds. Several lines of an order may hold the same. */
export const goodsKey = ({ isGift, productId }: Pick<EditedLine, 'isGift' | 'productId'>): string =>
  `${productId} ${isGift}`;

/** Which of the others each line is: the most alike of those with the same product, and both free or neither. */
export function findLines<Line extends EditedLine, Other extends EditedLine>(
  lines: readonly Line[],
  others: readonly Other[],
  likenesses: readonly Likeness[],
): Map<Line, Other> {
  const left = new Map<string, Other[]>();
  for (const other of others) left.set(goodsKey(other), [...(left.get(goodsKey(other)) ?? []), other]);
  const found = new Map<Line, Other>();
  for (const isAlike of likenesses) {
    for (const line of lines.filter((unfound) => !found.has(unfound))) {
      const same = left.get(goodsKey(line)) ?? [];
      const place = same.findIndex((other) => isAlike(line, other));
      for (const other of place < 0 ? [] : same.splice(place, 1)) found.set(line, other);
    }
  }
  return found;
}
