import type { LineItem } from '#app/api/carts/types';
import type { Product, UnitOfMeasure } from '#app/api/catalog/types';
import { mergeCartLinesIntoProducts, UnitMerge } from '#app/core/quantity/merge-cart-lines';
import { opcoConfiguration } from '#app/core/config/opco-configuration';
import { keptList, patched } from '#app/core/store/unchanged';
import { catalogOf } from './of-center';

const withQuantityOfLine: UnitMerge = (unit, line) => ({
  quantity: line?.quantity ?? 0,
  extendedPrice: unit.salePrice,
});

/** Writes what the cart holds into the products of one fulfilment centre. */
export function syncCatalogWithCart<Catalog extends { id?: string; products?: Product[] }>(
  catalogs: Catalog[],
  lines: readonly LineItem[],
  centerId: string,
): Catalog[] {
  const catalog = catalogOf(catalogs, centerId);
  if (!catalog?.products) return catalogs;
  const merged = mergeCartLinesIntoProducts(catalog.products, lines, withQuantityOfLine);
  const products = keptList(
    catalog.products,
    merged.map((product) => withUnits(product, lines)),
  );
  return catalogs.map((other) =>
    other === catalog ? patched(other, { products } as Partial<Catalog>) : other,
  );
}

function withUnits(product: Product, lines: readonly LineItem[]): Product {
  const { unitsOfMeasure: units } = product;
  if (!units) return product;
  const line = lines.findLast(({ isGift, productId }) => !isGift && units.some(({ id }) => id === productId));
  return patched(product, {
    unitsOfMeasure: inUsualOrder(units),
    ...(line && { packageTypeQel: line.packageTypeQel ?? ' ' }),
  });
}

function inUsualOrder(units: UnitOfMeasure[]): UnitOfMeasure[] {
  const order = opcoConfiguration.unitOfMeasureSorting;
  if (!order) return units;
  const place = ({ unitOfMeasure = '' }: UnitOfMeasure) =>
    order[unitOfMeasure.toLowerCase()] ?? Number.MAX_SAFE_INTEGER;
  return keptList(
    units,
    units.toSorted((one, other) => place(one) - place(other)),
  );
}
