/** A row of an uploaded order, as far as it is filled in. */
export interface OrderRow {
  sku: string;
  name: string;
  purchaseOrderNumber: string;
  /** 0 where there is no number to order. */
  quantity: number;
}

type Cells = readonly unknown[];

const required = ['SKUCode', 'Quantity', 'PoNumber'];

/** What stands below the header of a sheet, in whatever order its columns are; null where one is missing. */
export function readRows([header = [], ...rows]: readonly Cells[]): OrderRow[] | null {
  const titles = header.map(textOf);
  if (!required.every((title) => titles.includes(title))) return null;
  return rows
    .filter((row) => row.some((cell) => textOf(cell)))
    .map((row) => {
      const read = (title: string) => textOf(row[titles.indexOf(title)]);
      return {
        sku: read('SKUCode'),
        name: read('ProductName'),
        purchaseOrderNumber: read('PoNumber'),
        quantity: Math.max(Math.ceil(Number(read('Quantity'))) || 0, 0),
      };
    });
}

export const isOrderable = ({ sku, purchaseOrderNumber, quantity }: OrderRow): boolean =>
  Boolean(sku && purchaseOrderNumber && quantity);

/** Null for a file that is no spreadsheet. */
export async function readOrderSheet(file: File): Promise<OrderRow[] | null> {
  const { readSheet } = await import('read-excel-file/universal');
  try {
    return readRows(await readSheet(file));
  } catch {
    return null;
  }
}

const textOf = (cell: unknown): string => String(cell ?? '').trim();
