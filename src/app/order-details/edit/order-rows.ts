import type { Order, OrderLineItem } from '#app/api/orders/types';
import { atQuantity } from '#app/core/quantity/line-cost';
import { type ListedItem, rowsByName } from '#app/products/index';
import type { EditedLine, OrderEditor } from './order-editor';
import { findLines, goodsKey, inAnswer } from './which-line';

/** A row of an order that is being changed. It belongs to whoever changes it: the server only prices it. */
export interface OrderRow {
  /** Names the row as long as the order is being changed. */
  key: string;
  /** How much is wanted, under the number with which the row came. */
  line: EditedLine;
  /** So much of it is in the order that was priced last. */
  priced: number;
  /** As it was priced last. A product that joins the order shows with its first price. */
  item?: OrderLineItem;
  /** Its distributor had taken it out, and the order keeps it at 0. */
  staysAtZero?: boolean;
  /** Its user wants to see it no more. */
  isBinned?: boolean;
}

export type Rows = readonly OrderRow[];

let joinedRows = 0;
const newKey = () => `joined ${++joinedRows}`;

export const joiningRow = (line: EditedLine): OrderRow => ({ key: newKey(), line, priced: 0 });

/** What the user can't change is no row of his. */
export function rowsOf({ items }: Order, editor: OrderEditor): OrderRow[] {
  // A list may have kept the order since it was changed last.
  const unnamed = items.map((item): OrderLineItem => ({ ...item, rowKey: undefined }));
  return [...rowsByName(unnamed)].flatMap(([key, item]) => {
    const line = editor.lineOf(item);
    return line ? { ...rowFrom(key, item, line), staysAtZero: !line.quantity } : [];
  });
}

const rowFrom = (key: string, item: OrderLineItem, line: EditedLine): OrderRow => ({
  key,
  line,
  priced: line.quantity,
  item: { ...item, rowKey: key },
});

export const isOrdered = ({ line, staysAtZero }: OrderRow): boolean =>
  line.quantity > 0 || Boolean(staysAtZero);

/** What was counted down stays at 0, or the next press would meet another product. */
export const isListed = ({ isBinned, line }: OrderRow): boolean => line.quantity > 0 || !isBinned;

export const needsPrice = ({ line, priced }: OrderRow): boolean => line.quantity !== priced;

/** Also whether it has joined since. */
const isPressedSince = (asked: Rows) => {
  const counts = new Map(asked.map(({ key, line }) => [key, line.quantity]));
  return ({ key, line }: OrderRow): boolean => counts.get(key) !== line.quantity;
};

export const withCount = (row: OrderRow, quantity: number): OrderRow => ({
  ...row,
  line: { ...row.line, quantity },
});

/** The rows at the prices of an answer. What was pressed since it was asked for lies over it. */
export function pricedRows(rows: Rows, asked: Rows, order: Order, editor: OrderEditor): OrderRow[] {
  const answered = order.items.flatMap((item) => {
    const line = editor.lineOf(item);
    return line ? { ...line, item } : [];
  });
  const lines = new Map(asked.map(({ key, line }) => [key, line]));
  // What is out comes last, in case the server keeps it.
  const sent = [...lines.values()].sort((one, other) => Number(!one.quantity) - Number(!other.quantity));
  const found = findLines(sent, answered, inAnswer);
  // The server may put two lines with a product together. Whoever changes one of them meanwhile means what he sees.
  const pressed = new Set(rows.filter(isPressedSince(asked)).map(({ line }) => goodsKey(line)));
  const known = new Set(found.values());
  return [
    ...rows.flatMap((row) => {
      const line = lines.get(row.key);
      const answer = line && found.get(line);
      const isPressed = pressed.has(goodsKey(row.line));
      if (answer) {
        const { id, purchaseOrderNumber, storeId }: ListedItem = row.item ?? answer.item;
        const item = { ...answer.item, id, purchaseOrderNumber, storeId, rowKey: row.key };
        const priced = { ...row, item, priced: answer.quantity };
        return isPressed ? priced : withCount(priced, answer.quantity);
      }
      if (isPressed) return { ...row, priced: 0 };
      // Free products come and go by themselves, and one that joined may be in a line that was there.
      return row.line.isGift || !row.item ? [] : { ...withCount(row, 0), priced: 0 };
    }),
    ...answered.filter((line) => !known.has(line)).map(({ item, ...line }) => rowFrom(newKey(), item, line)),
  ];
}

/** The rows without what the server has refused. */
export function refusedRows(rows: Rows, asked: Rows): OrderRow[] {
  const isPressed = isPressedSince(asked);
  return rows.flatMap((row) => {
    if (isPressed(row)) return row;
    return row.item ? withCount(row, row.priced) : [];
  });
}

/** The row as it is shown, with the quantity that is wanted. Until it has a price, that is its share. */
export function shownRow({ item, line }: OrderRow, editor: OrderEditor): OrderLineItem[] {
  if (!item) return [];
  // The line may count pieces, where the screen counts packages.
  const counted = editor.lineOf(item)?.quantity ?? 0;
  if (counted === line.quantity) return [item];
  const { extendedPrice } = atQuantity({ ...item, quantity: counted }, line.quantity);
  const shown = editor.withQuantity(item, line.quantity);
  const { quantity, unitCurrent } = shown;
  return [{ ...shown, extendedPrice, unitCurrent: unitCurrent && { ...unitCurrent, quantity } }];
}
