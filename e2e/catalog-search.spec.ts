/*
 * Asks the catalogue's search endpoint directly, without a page, and checks paging, filters,
 * sorting and the marks that a customer leaves on products. startSearch signs in once and returns
 * both a general call and a search built on it, so marks set through the one show up in the
 * results of the other.
 */
import type { ProductSearchCriteria, ProductSearchResult } from '#app/api/catalog/types';
import { expect, type Sandbox, test } from './fixtures.ts';

async function startSearch(sandbox: Sandbox) {
  const send = await sandbox.signIn('customer');
  const call = async (method: string, path: string, body?: unknown) => {
    const headers = { 'Content-Type': 'application/json', Cookie: 'KAV-Current-Store=store-1' };
    return (await send(path, { method, body: JSON.stringify(body), headers })).json();
  };
  // The criteria come last in the spread and so override the default of a first page of 30.
  const search = (criteria: Partial<ProductSearchCriteria>): Promise<ProductSearchResult> =>
    call('POST', 'catalog/products/search/v2', { pageNumber: 1, pageSize: 30, ...criteria });
  return { call, search };
}

test('the search pages, filters and sorts as the listing asks it to', async ({ sandbox }) => {
  const { search } = await startSearch(sandbox);
  const marren = { brandGroup: 'Marren' };
  const pages = [await search(marren), await search({ ...marren, pageNumber: 2 })];
  expect(pages.map(({ products, totalCount }) => [products.length, totalCount])).toEqual([
    [30, 35],
    [5, 35],
  ]);
  // 30 and 5 distinct ids: a product that appeared on both pages would make the set smaller than
  // 35.
  expect(new Set(pages.flatMap(({ products }) => products.map(({ id }) => id))).size).toBe(35);

  // Two values under the same name are alternatives, so lagers and pilsners both come through,
  // while the other name narrows further.
  const terms = [
    { name: 'Type', value: 'Lager' },
    { name: 'Type', value: 'Pilsner' },
    { name: 'Is alcoholic', value: true },
  ];
  const { products, packageTypes } = await search({
    ...marren,
    terms,
    priceSortingType: 'desc',
    priceRange: { lower: 400, upper: 500, includeLower: true },
    withPackageTypes: true,
  });
  expect(products.map(({ name }) => name)).toEqual([
    'Marren Pilsner, 0.5 l',
    'Marren Helles, 0.5 l',
    'Marren Pilsner, 0.33 l',
    'Marren Helles, 0.33 l',
  ]);
  expect(packageTypes).toEqual([{ label: 'Crate', value: 'Crate', groupLabel: 'Package type', count: 4 }]);
  // A page size of 0 asks for the categories without any products.
  expect(await search({ pageSize: 0, withCategories: true })).toMatchObject({
    products: [],
    categories: [{ name: 'Beer' }, { title: 'Soft drinks' }, {}],
  });
});

test('a favourite and a wait for stock show in later searches', async ({ sandbox }) => {
  const { call, search } = await startSearch(sandbox);
  await call('POST', 'catalog/product/favorite/add-or-delete?ProductId=p-1&IsFavorite=true');
  // The wait is for p-2-pal, but the search result that carries the mark is p-2.
  await call('PUT', 'catalog/back-in-stock-subscriptions', { productId: 'p-2-pal', quantity: 4 });
  const favorites = await search({ terms: [{ name: 'is_favorite', value: true }] });
  expect(favorites.products.map(({ id }) => id)).toEqual(['p-1']);
  const { products } = await search({ keyword: 'pilsner' });
  expect(products.filter(({ isSubscribed }) => isSubscribed).map(({ id }) => id)).toEqual(['p-2']);
});
