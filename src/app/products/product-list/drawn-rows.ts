import { lineErrors } from '#app/cart/index';
import type { ListedItem } from './line-quantity';

/** A page of this length is drawn whole. */
const shortPage = 100;
/** More than a phone's window shows. */
const firstRows = 16;
/** So few that a finger scrolls on while they are drawn. */
const rowsAtOnce = 8;

/** A row of the list, or the room of several that nobody has come near yet. */
export interface DrawnRow {
  id: string;
  place: number;
  item?: ListedItem;
  count?: number;
}

/** Several lists on a page share the time that it takes to draw them. */
export interface PagePlace {
  /** Rows of the lists above. */
  before: number;
  /** Rows of all lists. */
  total: number;
}

/**
 * Rows are named by what they hold, since the server numbers its lines anew: a row that was drawn anew would lose the
 * number that is being typed, and one that moves would bring another product under the finger. While an order is
 * changed, its rows have names of their own.
 */
export function rowsByName<Item extends ListedItem>(items: readonly Item[]): Map<string, Item> {
  const rows = new Map<string, Item>();
  const counts = new Map<string, number>();
  for (const item of items) {
    const { id, isGift, productId = id, purchaseOrderNumber, rowKey, storeId } = item;
    if (rowKey) {
      rows.set(rowKey, item);
      continue;
    }
    const held = JSON.stringify([productId, purchaseOrderNumber ?? '', storeId ?? '', Boolean(isGift)]);
    const count = counts.get(held) ?? 0;
    counts.set(held, count + 1);
    rows.set(`${held} ${count}`, item);
  }
  return rows;
}

/** An uploaded order may have thousands of lines, and drawing them all takes many seconds. */
export function drawnRows(
  items: readonly ListedItem[],
  seen: ReadonlySet<string>,
  list: string,
  { before, total }: PagePlace,
): DrawnRow[] {
  const rows = [...rowsByName(items)].map(([id, item], place): DrawnRow => ({ id, place, item }));
  if (total <= shortPage) return rows;
  // The way to what is wrong leads there.
  const firstFault = items.findIndex((item) => lineErrors(item, { isOnline: true }).length > 0);
  const parts = Array.from({ length: Math.ceil(rows.length / rowsAtOnce) }, (_, part) => part * rowsAtOnce);
  return parts.flatMap((place) => {
    const id = `${list} from ${place}`;
    const part = rows.slice(place, place + rowsAtOnce);
    const hasFault = firstFault >= place && firstFault < place + rowsAtOnce;
    const isDrawn = before + place < firstRows || seen.has(id) || hasFault;
    return isDrawn ? part : [{ id, place, count: part.length }];
  });
}
