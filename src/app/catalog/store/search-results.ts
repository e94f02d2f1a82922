/*
 * Merges catalogue answers from the server into the entry that the listing shows. A search page
 * adds its products to those already listed and replaces the filters and the total count, while
 * the id, categories and whole-catalogue brand groups stay. The functions change nothing in place:
 * each returns new objects.
 */
import type { Catalog, Product } from '#app/api/catalog/types';
import type { CatalogEntry } from './state';

export function appendSearchPage(entry: CatalogEntry, page: Catalog): CatalogEntry {
  const { products = [], brandGroups = [] } = page;
  return {
    ...entry,
    products: addProducts(entry.products, products),
    totalCount: page.totalCount ?? 0,
    productBrandGroups: brandGroups.map((group) => ({ ...group, type: [] })),
    aggregations: page.aggregations ?? [],
    packageTypes: page.packageTypes ?? [],
    priceRanges: page.priceRanges ?? [],
    brandOwners: page.brandOwners ?? [],
  };
}

/** What a depot's catalogue gives the listing to begin with; its products only where no filter comes first. */
export function firstEntry(catalog: Catalog, withProducts: boolean): CatalogEntry {
  const { id, brandGroups = [], categories = [] } = catalog;
  // The defaults above matter here: an undefined list would overwrite the empty one from
  // emptyEntry.
  const entry = appendSearchPage({ ...emptyEntry, id, brandGroups, categories }, catalog);
  // The total count and the filters stay even when the products are left out.
  return withProducts ? entry : { ...entry, products: [], productBrandGroups: [] };
}

/** Products that are listed already take their new data in their place. */
export function addProducts(listed: Product[], found: readonly Product[]): Product[] {
  const ids = new Set(listed.map(({ id }) => id));
  // Listed 1 and 2 with found 2 and 3 gives 1, the refreshed 2, then 3.
  return [...refreshProducts(listed, found), ...found.filter(({ id }) => !ids.has(id))];
}

/** New prices and stock for the products that are listed. */
export function refreshProducts(listed: Product[], found: readonly Product[]): Product[] {
  const latest = new Map(found.map((product) => [product.id, product]));
  return listed.map((product) => refreshProduct(product, latest.get(product.id)));
}

function refreshProduct(old: Product, latest?: Product): Product {
  // Without units on both sides there is nothing to match. A product that was not found comes back
  // as a plain copy.
  if (!old.unitsOfMeasure || !latest?.unitsOfMeasure) return { ...old, ...latest };
  const newUnits = new Map(latest.unitsOfMeasure.map((unit) => [unit.unitOfMeasure, unit]));
  // The old units set the order and the selection; a unit that only the new data has is not added.
  const unitsOfMeasure = old.unitsOfMeasure.map((unit) => ({ ...unit, ...newUnits.get(unit.unitOfMeasure) }));
  // The customer's choice of packaging outlives the refresh, but points to the merged unit with
  // its new data.
  const chosen = old.unitCurrent;
  return {
    ...old,
    ...latest,
    unitsOfMeasure,
    unitCurrent: chosen && unitsOfMeasure.find(({ packageType }) => packageType === chosen.packageType),
  };
}

const emptyEntry: CatalogEntry = {
  products: [],
  totalCount: 0,
  aggregations: [],
  brandGroups: [],
  productBrandGroups: [],
  categories: [],
  packageTypes: [],
  priceRanges: [],
  brandOwners: [],
};
