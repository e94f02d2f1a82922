import type { LineItem } from '#app/api/carts/types';
import { numbersFirst } from '#app/core/text/text-order';

type Line = Pick<LineItem, 'discountTotal' | 'extendedPrice' | 'purchaseOrderNumber' | 'quantity'>;

/** The lines of an uploaded cart that become one order. */
export interface PurchaseOrderGroup<Item> {
  purchaseOrderNumber: string;
  products: readonly Item[];
  /** Those of the orders before it. */
  linesBefore: number;
  totalQuantity: number;
  /** Before discounts. */
  subTotal: number;
  totalAmount: number;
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
    const totalAmount = sum(products, ({ extendedPrice }) => extendedPrice);
    linesBefore += products.length;
    return {
      purchaseOrderNumber,
      products,
      linesBefore: linesBefore - products.length,
      totalQuantity: sum(products, ({ quantity }) => quantity),
      subTotal: totalAmount + sum(products, ({ discountTotal }) => discountTotal),
      totalAmount,
    };
  });
}
