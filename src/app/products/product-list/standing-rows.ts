import type { ListedItem } from './line-quantity';

/**
 * Rows are named by what they hold, since the server numbers its lines anew: a row that was drawn anew would lose the
 * number that is being typed, and one that moves would bring another product under the finger.
 */
export function rowNames(items: readonly ListedItem[]): string[] {
  const counts = new Map<string, number>();
  return items.map(({ id, isGift, productId = id, purchaseOrderNumber, storeId }) => {
    const held = JSON.stringify([productId, purchaseOrderNumber ?? '', storeId ?? '', Boolean(isGift)]);
    const count = counts.get(held) ?? 0;
    counts.set(held, count + 1);
    return `${held} ${count}`;
  });
}

/** The rows in the places where they stood, with what `leaves` of those that are gone, and apart from them the new ones. */
export function standingRows<Item extends ListedItem>(
  items: readonly Item[],
  stood: readonly Item[],
  leaves: (gone: Item) => Item | null,
): { standing: Item[]; joined: Item[] } {
  const names = rowNames(items);
  const places = new Map(names.map((name, place) => [name, place]));
  const namesBefore = rowNames(stood);
  const known = new Set(namesBefore);
  return {
    standing: stood.flatMap((row, at) => items[places.get(namesBefore[at] ?? '') ?? -1] ?? leaves(row) ?? []),
    joined: items.filter((_, place) => !known.has(names[place] ?? '')),
  };
}
