import type { Order } from '#app/api/orders/types';
import { injectTexts } from '#app/core/language/texts';
import { injectPackageCounts } from '#app/products/index';
import { disputedLines, type LineChanges } from './line-changes';
import { linesOf, type OrderEditor } from './order-editor';

/** Says of which lines somebody else's quantities stand, and not those of the user. The order that he has read names what is gone. */
export function injectDisputes() {
  const packages = injectPackageCounts();
  const textOf = injectTexts();
  return (changes: LineChanges, now: Order, read: Order, editor: OrderEditor): string[] =>
    disputedLines(linesOf(now, editor), changes).flatMap(({ productId, theirs, yours }) => {
      const row = [...now.items, ...read.items].find((line) => line.productId === productId);
      if (!row) return [];
      const count = (quantity: number) => packages(editor.packagesIn(row, quantity), row.packageType);
      const values = { name: row.name, theirs: count(theirs), yours: count(yours) };
      return textOf('order-details.edit.theirs-stand', values);
    });
}
