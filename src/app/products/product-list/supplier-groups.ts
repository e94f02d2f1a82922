import { numbersFirst } from '#app/core/text/text-order';
import type { ListedItem } from './line-quantity';

/** The lines that one supplier delivers. */
export interface SupplierGroup {
  /** Its place, from 1. */
  index: number;
  totalSupplier: number;
  storeId: string;
  supplierName?: string;
  /** Gifts go with the lines that earn them. */
  isSelected: boolean;
  productCount: number;
  totalQuantity: number;
  /** Some of them may have been counted down to 0, and are no part of the cart any more. */
  products: readonly ListedItem[];
}

export const isTaken = ({ isSelected, isGift }: ListedItem): boolean => Boolean(isSelected || isGift);
/** No tick stands beside nothing. */
export const areTaken = (items: readonly ListedItem[]): boolean => items.length > 0 && items.every(isTaken);

/** One group for each store: the numbered ones go up, the others come in the order of their first lines. */
export function groupBySupplier(
  items: readonly ListedItem[],
  nameOf: (storeId: string) => string | undefined,
): SupplierGroup[] {
  const storeIds = numbersFirst([...new Set(items.map(({ storeId = '' }) => storeId))]);
  return storeIds.map((storeId, index) => {
    const products = items.filter((item) => (item.storeId ?? '') === storeId);
    const wanted = products.filter(({ quantity }) => quantity > 0);
    return {
      index: index + 1,
      totalSupplier: storeIds.length,
      storeId,
      supplierName: nameOf(storeId) ?? products[0]?.supplierName,
      isSelected: areTaken(wanted),
      productCount: wanted.length,
      totalQuantity: products.reduce((sum, { quantity }) => sum + quantity, 0),
      products,
    };
  });
}
