/** A row of an uploaded order, as far as it is filled in. */
export interface OrderRow {
  sku: string;
  name: string;
  purchaseOrderNumber: string;
  /** 0 where there is no number to order. */
  quantity: number;
  /** Why it cannot be ordered as it stands, for the log: the end of a translation key, and what it names. */
  refusal?: { text: 'date' | 'no-number' | 'part' | 'too-many'; column?: string; size?: number };
}

type Cells = readonly unknown[];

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
      const purchaseOrderNumber = read('PoNumber');
      return {
        sku: read('SKUCode'),
        name: read('ProductName'),
        purchaseOrderNumber,
        quantity,
        refusal: dated
          ? { text: 'date', column: dated }
          : quantity > largestQuantity
            ? { text: 'too-many' }
            : purchaseOrderNumber
              ? undefined
              : { text: 'no-number' },
      };
    });
}

/** A text such as "1.200" is one and a bit to some and twelve hundred to others. */
const quantityIn = (text: string, cell: unknown): number =>
  typeof cell === 'string' && /\.\d{3}$/.test(text) ? 0 : Math.max(Math.ceil(Number(text)) || 0, 0);

export const isOrderable = ({ sku, quantity, refusal }: OrderRow): boolean =>
  Boolean(sku && quantity && !refusal);

const textOf = (cell: unknown): string =>
  cell instanceof Date ? cell.toISOString().slice(0, 10) : String(cell ?? '').trim();
