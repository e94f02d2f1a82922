import type { ProductRecord } from '#app/api/catalog/types';
import type { OrderBrand } from '#app/api/orders/types';

/** The brand groups of an order's or a template's lines, each once. */
export function getOrderBrands(lines: readonly ProductRecord[]): OrderBrand[] {
  const images = new Map<string | undefined, string | undefined>();
  for (const { brandGroup, brandGroupImageUrl } of lines) {
    if (!images.has(brandGroup)) images.set(brandGroup, brandGroupImageUrl);
  }
  return [...images].map(([name, imageUrl]) => ({ name, imageUrl, url: '', active: false }));
}
