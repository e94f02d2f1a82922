import { lineErrors } from '#app/cart/index';
import type { ListedItem } from './line-quantity';
import { rowNames } from './standing-rows';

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

/** An uploaded order may have thousands of lines, and drawing them all takes many seconds. */
export function drawnRows(
  items: readonly ListedItem[],
  seen: ReadonlySet<string>,
  list: string,
  { before, total }: PagePlace,
): DrawnRow[] {
  const names = rowNames(items);
  const rows = items.map((item, place): DrawnRow => ({ id: names[place] ?? '', place, item }));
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
