import type { LineItem } from '#app/api/carts/types';
import { numbersFirst } from '#app/core/text/text-order';

type Line = Pick<
  LineItem,
  'emptiesDepositTotal' | 'extendedPrice' | 'purchaseOrderNumber' | 'quantity' | 'taxPercentRate'
>;

/** What one order or several come to. */
export interface OrderSums {
  quantity: number;
  /** After discounts. */
  subTotal: number;
  deposit: number;
  tax: number;
  total: number;
}

/** The lines of an uploaded cart that become one order. */
export interface PurchaseOrderGroup<Item> {
  purchaseOrderNumber: string;
  products: readonly Item[];
  /** Those of the orders before it. */
  linesBefore: number;
  sums: OrderSums;
}

const sum = <Item>(items: readonly Item[], read: (item: Item) => number): number =>
  items.reduce((total, item) => total + read(item), 0);

/** Lines without a number stay together. */
export function groupByPurchaseOrder<Item extends Line>(lines: readonly Item[]): PurchaseOrderGroup<Item>[] {
  const orders = new Map<string, Item[]>();
  for (const line of lines) {
    const number = line.purchaseOrderNumber ?? '';
    const products = orders.get(number);
    if (products) products.push(line);
    else orders.set(number, [line]);
  }
  let linesBefore = 0;
  return numbersFirst([...orders.keys()]).map((purchaseOrderNumber) => {
    const products = orders.get(purchaseOrderNumber) ?? [];
    linesBefore += products.length;
    return {
      purchaseOrderNumber,
      products,
      linesBefore: linesBefore - products.length,
      sums: sumsOf(products),
    };
  });
}

function sumsOf(lines: readonly Line[]): OrderSums {
  const subTotal = sum(lines, ({ extendedPrice }) => extendedPrice);
  // The server leaves out amounts that a product does not have.
  const deposit = sum(lines, (line: Partial<Line>) => line.emptiesDepositTotal ?? 0);
  const tax = Math.round(
    sum(lines, ({ extendedPrice, taxPercentRate = 0 }) => extendedPrice * taxPercentRate),
  );
  const quantity = sum(lines, (line) => line.quantity);
  return { quantity, subTotal, deposit, tax, total: subTotal + deposit + tax };
}
