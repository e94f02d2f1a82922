/** A row of an uploaded order, as far as it is filled in. */
export interface OrderRow {
  sku: string;
  name: string;
  purchaseOrderNumber: string;
  /** 0 where there is no number to order. */
  quantity: number;
  /** Why it cannot be ordered as it stands, for the log. */
  refusal?: string;
}

type Cells = readonly unknown[];

const largestSize = 100 * 1024;
/** Real orders unpack to ten or twenty times their size. */
const largestContent = 5 * 1024 * 1024;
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
      const quantity = Math.max(Math.ceil(Number(read('Quantity'))) || 0, 0);
      const dated = ['SKUCode', 'PoNumber'].find((title) => cell(title) instanceof Date);
      return {
        sku: read('SKUCode'),
        name: read('ProductName'),
        purchaseOrderNumber: read('PoNumber'),
        quantity,
        refusal:
          (dated && `${dated} is a date: format the cell as text`) ||
          (quantity > largestQuantity ? 'Quantity is too large' : undefined),
      };
    });
}

export const isOrderable = ({ sku, purchaseOrderNumber, quantity, refusal }: OrderRow): boolean =>
  Boolean(sku && purchaseOrderNumber && quantity && !refusal);

export const isTooLarge = async (file: File): Promise<boolean> =>
  file.size >= largestSize || contentSize(await file.arrayBuffer()) > largestContent;

/** What the directory of a zipped file says. The reader makes room for no more than that. */
function contentSize(file: ArrayBuffer): number {
  const view = new DataView(file);
  let size = 0;
  for (let at = 0; at + 28 <= file.byteLength; at++) {
    if (view.getUint32(at) === 0x504b0102) size += view.getUint32(at + 24, true);
  }
  return size;
}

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
