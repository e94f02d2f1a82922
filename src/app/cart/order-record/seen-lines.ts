import type { LineItem } from '#app/api/carts/types';
import { hasNewPrice, isUndeliverable } from '../errors/line-errors';
import type { LineComparison } from '../products-buffer/cart-lines';

/** The products of which the cart holds another quantity than the customer has seen. Empties follow the goods. */
export function changedLines(
  seen: readonly LineItem[],
  current: readonly LineItem[],
  isSameLine: LineComparison,
): LineItem[] {
  const quantityIn = (lines: readonly LineItem[], line: LineItem) =>
    lines.filter((other) => isSameLine(other, line)).reduce((sum, { quantity }) => sum + quantity, 0);
  const gone = seen.filter((line) => !quantityIn(current, line));
  return [...current, ...gone].filter(
    (line) => !line.isReturnableEmpty && quantityIn(seen, line) !== quantityIn(current, line),
  );
}

/** The lines that cost more than the customer has seen, or are about to. */
export const dearerLines = (
  seen: readonly LineItem[],
  current: readonly LineItem[],
  isSameLine: LineComparison,
): LineItem[] =>
  current.filter((line) => {
    const before = seen.find((other) => isSameLine(other, line));
    return before && (line.placedPrice > before.placedPrice || (hasNewPrice(line) && !hasNewPrice(before)));
  });

/** The lines that can no longer be delivered, though they could when the customer saw them. */
export const soldOutLines = (
  seen: readonly LineItem[],
  current: readonly LineItem[],
  isSameLine: LineComparison,
): LineItem[] =>
  current.filter(
    (line) =>
      isUndeliverable(line) && seen.some((other) => isSameLine(other, line) && !isUndeliverable(other)),
  );
