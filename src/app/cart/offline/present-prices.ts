import type { LineItem } from '#app/api/carts/types';
import type { Product } from '#app/api/catalog/types';
import { initialCartState } from '../store/state';
import { type OfflinePricing, priceOffline } from './offline-cart';
import type { WaitingLine, WaitingOrder } from './waiting-order';

/** What the line names: a product, or one of its units. */
function findOffer({ productId, unitCurrent }: LineItem, products: readonly Product[]) {
  const units = products.flatMap(({ unitsOfMeasure = [] }) => unitsOfMeasure);
  const product = products.find(({ id }) => id === productId);
  if (!unitCurrent) return product;
  return units.find(
    ({ id, packageType }) => id === unitCurrent.id && packageType === unitCurrent.packageType,
  );
}

/** The price of many has moved along with that of one. */
function atPresentPrice(line: WaitingLine, products: readonly Product[]): WaitingLine {
  const { emptiesDeposit = line.emptiesDeposit, salePrice = 0 } = findOffer(line, products) ?? {};
  const { usualPrice: before = 0 } = line;
  if (!salePrice || !before) return line;
  const price = Math.round((line.salePrice * salePrice) / before);
  return { ...line, emptiesDeposit, placedPrice: price, salePrice: price, usualPrice: salePrice };
}

/** What an order costs by now, as far as the catalogue of its depot knows. */
export function priceAgain(
  { lines, total = 0 }: WaitingOrder,
  products: readonly Product[],
  pricing: OfflinePricing,
): { lines: WaitingLine[]; total: number } {
  const totalOf = (items: readonly LineItem[]) =>
    priceOffline({ ...initialCartState.data.cart, items: [...items] }, pricing).total;
  const priced = lines.map((line) => atPresentPrice(line, products));
  return { lines: priced, total: total + totalOf(priced) - totalOf(lines) };
}
