import type { CartLineUpdate, LineItem } from '#app/api/carts/types';
import type { OrderTemplate } from '#app/api/order-templates/types';
import type { ProductRecord } from '#app/api/catalog/types';
import { sendableLines } from '#app/cart/index';

export type LineIdentity = Pick<ProductRecord, 'sku' | 'storeId'>;

/** Where a cart holds the goods of several stores, so may a template, and two of them may sell the same product. */
export const lineKey = ({ sku, storeId = '' }: LineIdentity): string => `${storeId}/${sku}`;

type Totals = Pick<
  OrderTemplate,
  'subTotal' | 'emptiesDepositTotal' | 'emptiesReturnTotal' | 'taxTotal' | 'discountTotal' | 'total'
>;

/** Before discounts, which only the cart knows for certain; the tax is that of the reduced prices. */
export function totalsOf(lines: readonly LineItem[]): Totals {
  const counted = lines.filter(({ isGift, isInStock }) => !isGift && isInStock);
  const goods = counted.filter(({ isReturnableEmpty }) => !isReturnableEmpty);
  const returned = counted.filter(({ isReturnableEmpty }) => isReturnableEmpty);
  // The server leaves out amounts that a product does not have, such as a deposit.
  const sum = (items: readonly Partial<LineItem>[], read: (line: Partial<LineItem>) => number) =>
    Math.round(items.reduce((total, line) => total + read(line), 0));
  const subTotal = sum(goods, ({ discountTotal = 0, extendedPrice = 0 }) => extendedPrice + discountTotal);
  const emptiesDepositTotal = sum(goods, (line) => line.emptiesDepositTotal ?? 0);
  const emptiesReturnTotal = sum(returned, (line) => line.extendedPrice ?? 0);
  const taxTotal = sum(goods, ({ extendedPrice = 0, taxPercentRate = 0 }) => extendedPrice * taxPercentRate);
  return {
    subTotal,
    emptiesDepositTotal,
    emptiesReturnTotal,
    taxTotal,
    discountTotal: sum(goods, (line) => line.discountTotal ?? 0),
    total: subTotal + emptiesDepositTotal - emptiesReturnTotal + taxTotal,
  };
}

/** What a cart takes of a template. What it got for free is earned anew. */
export const orderableLines = (lines: readonly LineItem[], showsOutOfStock: boolean): CartLineUpdate[] =>
  sendableLines(
    lines.filter(
      (line) => line.quantity > 0 && (line.isInStock || showsOutOfStock) && !line.isUnavailableForCustomers,
    ),
  ).map((line) => ({ ...line, isSelected: true }));
