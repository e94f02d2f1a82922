import type { LineItem } from '#app/api/carts/types';
import { hasNewPrice, isUndeliverable } from '../errors/line-errors';
import { type LineComparison, quantityIn } from '../products-buffer/cart-lines';
import type { WantedLine } from '../products-buffer/wanted-cart';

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
