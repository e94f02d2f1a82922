/** A row of an uploaded order, as far as it is filled in. */
export interface OrderRow {
  sku: string;
  name: string;
  purchaseOrderNumber: string;
  /** 0 where there is no number to order. */
  quantity: number;
  /** Why it cannot be ordered as it stands, for the log: the end of a translation key, and what it names. */
  refusal?: { text: 'date' | 'too-many'; column?: string };
}

type Cells = readonly unknown[];

const largestSize = 100 * 1024;
/** Real orders unpack to ten or twenty times their size. */
const largestContent = 5 * 1024 * 1024;
/** The reader makes room for every cell above and before the last one, and a sheet may have 17 billion. */
const largestTable = 5_000_000;
/** More than any lorry brings. */
const largestQuantity = 9_999_999;

const required = ['SKUCode', 'Quantity', 'PoNumber'];

/** What stands below the header of a sheet, in whatever order its columns are; null where one is missing. */
export function readRows([header = [], ...rows]: readonly Cells[]): OrderRow[] | null {
  const titles = header.map(textOf);
  if (!required.every((title) => titles.includes(title))) return null;
  return rows
    .filter((row) => row.some((cell) => textOf(cell)))
    .map((row) => {
      const cell = (title: string) => row[titles.indexOf(title)];
      const read = (title: string) => textOf(cell(title));
      const quantity = quantityIn(read('Quantity'), cell('Quantity'));
      const dated = ['SKUCode', 'PoNumber'].find((title) => cell(title) instanceof Date);
      return {
        sku: read('SKUCode'),
        name: read('ProductName'),
        purchaseOrderNumber: read('PoNumber'),
        quantity,
        refusal: dated
          ? { text: 'date', column: dated }
          : quantity > largestQuantity
            ? { text: 'too-many' }
            : undefined,
      };
    });
}

/** A text such as "1.200" is one and a bit to some and twelve hundred to others. */
const quantityIn = (text: string, cell: unknown): number =>
  typeof cell === 'string' && /\.\d{3}$/.test(text) ? 0 : Math.max(Math.ceil(Number(text)) || 0, 0);

export const isOrderable = ({ sku, purchaseOrderNumber, quantity, refusal }: OrderRow): boolean =>
  Boolean(sku && purchaseOrderNumber && quantity && !refusal);

export async function isTooLarge(file: File): Promise<boolean> {
  if (file.size >= largestSize) return true;
  const content = await file.arrayBuffer();
  return contentSize(content) > largestContent || (await tableSize(content)) > largestTable;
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
async function tableSize(file: ArrayBuffer): Promise<number> {
  const { strFromU8, unzipSync } = await import('fflate');
  try {
    const parts = unzipSync(new Uint8Array(file), { filter: ({ name }) => name.endsWith('.xml') });
    return Math.max(0, ...Object.values(parts).map((part) => tableSizeIn(strFromU8(part))));
  } catch {
    return 0;
  }
}

function tableSizeIn(sheet: string): number {
  let [rows, columns] = [0, 1];
  for (const [, column = '', row] of sheet.matchAll(/<(?:\w+:)?(?:c|row)\s[^>]*?\br="([A-Z]*)(\d+)"/g)) {
    rows = Math.max(rows, Number(row));
    columns = Math.max(columns, columnNumber(column));
  }
  return rows * columns;
}

/** After Z comes AA. */
const columnNumber = (letters: string): number =>
  [...letters].reduce((number, letter) => number * 26 + letter.charCodeAt(0) - 64, 0);

/** Null for a file that is no spreadsheet. */
export async function readOrderSheet(file: File): Promise<OrderRow[] | null> {
  const { readSheet } = await import('read-excel-file/universal');
  try {
    return readRows(await readSheet(file));
  } catch {
    return null;
  }
}

const textOf = (cell: unknown): string =>
  cell instanceof Date ? cell.toISOString().slice(0, 10) : String(cell ?? '').trim();
