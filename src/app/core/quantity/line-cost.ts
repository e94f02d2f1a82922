import type { ProductRecord } from '#app/api/catalog/types';

type PricedLine = Partial<
  Pick<ProductRecord, 'listPrice' | 'product' | 'salePrice' | 'unitCurrent' | 'pricedQuantity'>
> &
  Pick<ProductRecord, 'quantity'> & {
    extendedPrice?: number;
    discountTotal?: number;
    emptiesDepositTotal?: number;
  };

const amounts = ['extendedPrice', 'discountTotal', 'emptiesDepositTotal'] as const;

/**
 * A line with another quantity than the server has priced. Until it does so again, each amount of the line is its
 * share: an old price beside the new quantity would look like a discount.
 */
export function atQuantity<Line extends PricedLine>(line: Line, quantity: number): Line {
  if (quantity === line.quantity) return line;
  const share = line.quantity ? quantity / line.quantity : 0;
  const changed = { ...line, quantity, pricedQuantity: line.pricedQuantity ?? line.quantity };
  // The server leaves out amounts that a product does not have, such as a deposit.
  for (const amount of amounts) changed[amount] = Math.round((line[amount] ?? 0) * share);
  return changed;
}

/** What one package costs to whoever buys only one. */
export const usualPrice = ({ product, unitCurrent }: Pick<PricedLine, 'product' | 'unitCurrent'>): number =>
  (unitCurrent ?? product)?.salePrice ?? 0;

/** The price of one package. Fewer than the server has priced may no longer get the price of many. */
export function packagePrice(line: PricedLine): number {
  const { listPrice = 0, pricedQuantity = 0, quantity, salePrice } = line;
  const price = salePrice || listPrice;
  return quantity < pricedQuantity ? Math.max(price, usualPrice(line)) : price;
}
