/*
 * Merges the cart's lines into the products of one depot's catalogue, then puts each merged
 * product's units of measure in the configured order. Only the entry of that depot is patched; the
 * other entries are passed on as the same objects. When no catalogue matches the depot, or the
 * matching one has no products, the list that came in is returned itself.
 */
import type { Product, UnitOfMeasure } from '#app/api/catalog/types';
import { opcoConfiguration } from '#app/core/config/opco-configuration';
import {
  type ChosenLine,
  mergeCartLinesIntoProducts,
  withPackageTypeOfLine,
  withQuantityOfLine,
} from '#app/core/quantity/merge-cart-lines';
import { keptList, patched } from '#app/core/store/unchanged';
import { ofDepot } from '#app/core/store/of-depot';

/** Writes what the cart holds into the products of one depot. */
export function syncCatalogWithCart<Catalog extends { id?: string; products?: Product[] }>(
  catalogs: Catalog[],
  lines: readonly ChosenLine[],
  depotId: string,
): Catalog[] {
  const catalog = ofDepot(catalogs, depotId);
  if (!catalog?.products) return catalogs;
  const merged = mergeCartLinesIntoProducts(
    catalog.products,
    lines,
    withQuantityOfLine,
    withPackageTypeOfLine,
  );
  const products = keptList(catalog.products, merged.map(withUnitsInOrder));
  return catalogs.map((other) =>
    other === catalog ? patched(other, { products } as Partial<Catalog>) : other,
  );
}

const withUnitsInOrder = (product: Product): Product =>
  product.unitsOfMeasure
    ? patched(product, { unitsOfMeasure: inUsualOrder(product.unitsOfMeasure) })
    : product;

function inUsualOrder(units: UnitOfMeasure[]): UnitOfMeasure[] {
  const order = opcoConfiguration.unitOfMeasureSorting;
  if (!order) return units;
  // A unit that the configuration doesn't list goes last. MAX_SAFE_INTEGER rather than Infinity
  // keeps the subtraction usable: two unlisted units give 0 and stay in their order, where
  // Infinity minus Infinity would give NaN.
  const place = ({ unitOfMeasure = '' }: UnitOfMeasure) =>
    order[unitOfMeasure.toLowerCase()] ?? Number.MAX_SAFE_INTEGER;
  return keptList(
    units,
    units.toSorted((one, other) => place(one) - place(other)),
  );
}
