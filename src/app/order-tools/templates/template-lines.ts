import type { CartLineUpdate, LineItem } from '#app/api/carts/types';
import type { OrderTemplate } from '#app/api/order-templates/types';
import type { ProductRecord } from '#app/api/catalog/types';
import { sendableLines } from '#app/cart/index';

export type LineIdentity = Pick<ProductRecord, 'sku' | 'storeId'>;

/** Where a cart holds the goods of several stores, so may a template, and two of them may sell the same product. */
export const lineKey = ({ sku, storeId = '' }: LineIdentity): string => `${storeId}/${sku}`;

/** The server prices whole lines, so the amounts of another quantity follow from those that it sent. */
export function withQuantity(line: LineItem, quantity: number): LineItem {
  const share = line.quantity ? quantity / line.quantity : 0;
  // The server leaves out amounts that a product does not have, such as a deposit.
  const shareOf = (amount = 0) => amount * share;
  return {
    ...line,
    quantity,
    extendedPrice: shareOf(line.extendedPrice),
    discountTotal: shareOf(line.discountTotal),
    emptiesDepositTotal: shareOf(line.emptiesDepositTotal),
  };
}

type Totals = Pick<
  OrderTemplate,
  'subTotal' | 'emptiesDepositTotal' | 'taxTotal' | 'discountTotal' | 'total'
>;

/** Before discounts, which only the cart knows for certain; the tax is that of the reduced prices. */
export function totalsOf(lines: readonly LineItem[]): Totals {
  const counted = lines.filter(({ isGift, isInStock }) => !isGift && isInStock);
  const sum = (read: (line: LineItem) => number) =>
    Math.round(counted.reduce((total, line) => total + read(line), 0));
  const subTotal = sum((line) => line.extendedPrice + line.discountTotal);
  const emptiesDepositTotal = sum((line) => line.emptiesDepositTotal);
  const taxTotal = sum((line) => line.extendedPrice * (line.taxPercentRate ?? 0));
  return {
    subTotal,
    emptiesDepositTotal,
    taxTotal,
    discountTotal: sum((line) => line.discountTotal),
    total: subTotal + emptiesDepositTotal + taxTotal,
  };
}

/** What a cart takes of a template. What it got for free is earned anew. */
export const orderableLines = (lines: readonly LineItem[], showsOutOfStock: boolean): CartLineUpdate[] =>
  sendableLines(
    lines.filter(
      (line) => line.quantity > 0 && (line.isInStock || showsOutOfStock) && !line.isUnavailableForCustomers,
    ),
  ).map((line) => ({ ...line, isSelected: true }));
