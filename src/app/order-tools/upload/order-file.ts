import { strFromU8, unzipSync } from 'fflate';
import { readSheet } from 'read-excel-file/universal';
import { type OrderRow, readRows } from './order-sheet';

const largestSize = 100 * 1024;
/** Real orders unpack to ten or twenty times their size. */
const largestContent = 5 * 1024 * 1024;
/** The reader makes room for every cell above and before the last one, and a sheet may have 17 billion. */
const largestTable = 5_000_000;

/** The rows of an order; null for a file that is no spreadsheet, or one without the columns. */
export async function readOrderFile(file: File): Promise<OrderRow[] | 'too-large' | null> {
  if (file.size >= largestSize) return 'too-large';
  const content = await file.arrayBuffer();
  if (contentSize(content) > largestContent || tableSize(content) > largestTable) return 'too-large';
  try {
    return readRows(await readSheet(content));
  } catch {
    return null;
  }
}

/** What the directory of a zipped file says. The reader makes room for no more than that. */
function contentSize(file: ArrayBuffer): number {
  const view = new DataView(file);
  let size = 0;
  for (let at = 0; at + 28 <= file.byteLength; at++) {
    if (view.getUint32(at) === 0x504b0102) size += view.getUint32(at + 24, true);
  }
  return size;
}

/** Of the largest sheet. A file that is no spreadsheet has none. */
const tableSize = (file: ArrayBuffer): number => Math.max(0, ...partsOf(file).map(tableSizeIn));

function partsOf(file: ArrayBuffer): string[] {
  try {
    const parts = unzipSync(new Uint8Array(file), { filter: ({ name }) => name.endsWith('.xml') });
    return Object.values(parts).map((part) => strFromU8(part));
  } catch {
    return [];
  }
}

function tableSizeIn(sheet: string): number {
  let [rows, columns] = [0, 1];
  for (const [tag] of sheet.matchAll(/<(?:[^\s<>:]+:)?(?:c|row)\s(?:[^<>"']+|"[^"]*"|'[^']*')*/g)) {
    for (const [, , address = ''] of tag.matchAll(/\br\s*=\s*(["'])(.*?)\1/gs)) {
      const [, column, row] = /^([A-Z]*)(\d+)$/.exec(address) ?? [];
      // No program writes addresses in another way, but the reader would understand it.
      if (column === undefined) return Infinity;
      rows = Math.max(rows, Number(row));
      columns = Math.max(columns, columnNumber(column));
    }
  }
  return rows * columns;
}

/** After Z comes AA. */
const columnNumber = (letters: string): number =>
  [...letters].reduce((number, letter) => number * 26 + letter.charCodeAt(0) - 64, 0);
