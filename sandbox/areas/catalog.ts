/*
 * Answers what a store sells, in full, by search, by id or as recommendations, and keeps the
 * favourites and back-in-stock subscriptions of outlets. Requests pass through a chain: first the
 * store is chosen, then its products are picked from the state, then the marks of the current
 * outlet are added, and for most lists the returnable empties are left out. What comes out is
 * searched or filtered and turned into the client's form at the very end, because the filters need
 * stock fields such as the shelf.
 */
import { catalogOperations, pricingOperations } from '#app/api/catalog/operations';
import type { Catalog, Category, PriceRange, Product } from '#app/api/catalog/types';
import {
  dynamicAssociationsOperations,
  productRecommendationOperations,
} from '#app/api/recommendations/operations';
import { seedCategories } from '../catalog/categories.ts';
import { filterProducts, isFoundBy } from '../catalog/filter.ts';
import { seedProducts } from '../catalog/products.ts';
import { countItems, searchProducts, seedPriceRanges } from '../catalog/search.ts';
import { findSellable, present, type StockedProduct, volumePrices } from '../catalog/stock.ts';
import { currentOutlet, currentStoreId } from '../context.ts';
import type { Place } from '../countries/place.ts';
import { pdf } from '../files.ts';
import { type ApiRequest, type ApiRoute, on, Refusal } from '../routes.ts';
import { sayTo } from './settings.ts';

export interface CatalogState {
  categories: Category[];
  priceRanges: PriceRange[];
  /**
   * Keyed by product id, which lets handlers look up one product without a search.
   */
  products: Record<string, StockedProduct>;
  /** By outlet, the ids of its favourites and of what it wants to hear about once it is back in stock. */
  favorites: Record<string, string[]>;
  subscriptions: Record<string, string[]>;
}

/**
 * The marks start empty, and an outlet gets its entry with its first mark, so readers have to cope
 * with a missing one.
 */
export const seedCatalog = (place: Place): CatalogState => ({
  categories: seedCategories(place),
  priceRanges: seedPriceRanges(place),
  products: seedProducts(place),
  favorites: {},
  subscriptions: {},
});

/**
 * Leaves out the body, so that handlers whose bodies have different types can all pass their
 * request on.
 */
type Asked = Pick<ApiRequest<unknown>, 'state' | 'account' | 'cookies' | 'query'>;

/** The store of the depot that the request names, else the one that the client works with. */
function storeIdOf(request: Asked): string {
  const centerId = request.query.get('fulfillmentCenterId');
  const depot = request.state.fulfillmentCenters.find(({ id }) => id === centerId);
  // An id that no depot has is treated like a missing one and leads to the current store as well.
  return depot?.storeId ?? currentStoreId(request);
}

/** What the store sells. Distributors ask for it too, who have no outlet. */
function sold(request: Asked): StockedProduct[] {
  const storeId = storeIdOf(request);
  // A product may belong to several stores, so each one is copied and the copy given the chosen
  // store. Writing storeId to the product in the state would change it for the other stores too.
  return Object.values(request.state.products)
    .filter(({ storeIds }) => storeIds.includes(storeId))
    .map((product) => ({ ...product, storeId }));
}

/** With what the current outlet has marked. */
export function withMarks(request: Asked, products: StockedProduct[]): StockedProduct[] {
  // This step needs an outlet, which is why it is kept apart from picking the products: a request
  // without one can stop before it.
  const { id: outletId } = currentOutlet(request);
  const { favorites, subscriptions } = request.state;
  return products.map((product) => ({
    ...product,
    isFavorite: favorites[outletId]?.includes(product.id) ?? false,
    isSubscribed: subscriptions[outletId]?.includes(product.id) ?? false,
  }));
}

/** What the store sells. */
const assortment = (request: Asked): StockedProduct[] => withMarks(request, sold(request));

const drinks = (request: Asked): StockedProduct[] =>
  assortment(request).filter(({ isReturnableEmpty }) => !isReturnableEmpty);

/**
 * Asks the ordinary search for everything on a single page of 1000, with all groupings switched on
 * and no keyword or filter.
 */
function wholeCatalog(request: Asked): Catalog {
  const all = {
    pageNumber: 1,
    pageSize: 1000,
    withAggregations: true,
    withBrandGroups: true,
    withPackageTypes: true,
    withPriceRanges: true,
    withCategories: true,
  };
  return searchProducts(drinks(request), all, request.state);
}

function mark(marks: Record<string, string[]>, outletId: string, productId: string, isOn: boolean): void {
  // The id is taken out first in either case, so marking twice leaves one entry. With ['a', 'b'],
  // switching a on gives ['b', 'a'] and switching it off gives ['b'].
  const others = (marks[outletId] ?? []).filter((id) => id !== productId);
  marks[outletId] = isOn ? [...others, productId] : others;
}

/** What stands on the same shelf as these products, without them. */
function related(request: Asked, productIds: string[]): Product[] {
  const { products } = request.state;
  // An id may be that of a sellable unit, so each is traced to its product, whose id and type are
  // what the filters below compare.
  const chosen = productIds.map((id) => findSellable(Object.values(products), id)?.product);
  // Being on the same shelf means having the same type here. Only products in stock are kept, and
  // the chosen ones are dropped. With no ids at all the type does not matter, and the whole
  // stocked assortment comes back.
  return drinks(request)
    .filter(({ id, shelf }) => shelf.stock > 0 && !chosen.some((product) => product?.id === id))
    .filter(({ type }) => !chosen.length || chosen.some((product) => product?.type === type))
    .map(present);
}

export const catalogRoutes: ApiRoute[] = [
  on(catalogOperations.getCatalog, (request) => {
    // Empties come only for the exact text 'true'; any other value, or none, gives the catalogue
    // of drinks.
    if (request.query.get('returnableEmpties') !== 'true') return wholeCatalog(request);
    const products = assortment(request).filter(({ isReturnableEmpty }) => isReturnableEmpty);
    return { products: products.map(present), totalCount: products.length };
  }),
  on(catalogOperations.getOfflineCatalog, wholeCatalog),
  on(catalogOperations.searchProductsV2, (request) =>
    searchProducts(drinks(request), request.body, request.state),
  ),
  on(catalogOperations.searchProductsLight, (request) => {
    const keyword = request.query.get('keyword') ?? '';
    // Starts from what is sold rather than from the marked assortment, so it works without an
    // outlet, and its items carry no marks of one. The total counts all matches, though at most
    // ten are sent.
    const found = sold(request).filter(
      (product) => !product.isReturnableEmpty && isFoundBy(product, keyword),
    );
    return { items: found.slice(0, 10).map(present), totalCount: found.length };
  }),
  on(catalogOperations.getProductsByIds, (request) => {
    // The answer follows the order of the ids asked for, not that of the catalogue: p-9, p-2 come
    // back in that order. Ids that the store does not sell are left out.
    const ids = request.query.getAll('ids');
    return assortment(request)
      .filter(({ id }) => ids.includes(id))
      .sort((a, b) => ids.indexOf(a.id) - ids.indexOf(b.id))
      .map(present);
  }),
  on(catalogOperations.getProductTypesByCategoryId, (request) => {
    const categoryId = request.query.get('categoryId');
    return countItems(
      filterProducts(drinks(request), { categoryId }, request.state),
      'Type',
      ({ type }) => type,
    );
  }),
  on(catalogOperations.getCategoryTree, ({ state }) => state.categories),
  on(catalogOperations.getSuggestions, (request) => {
    const found = drinks(request).filter((product) => isFoundBy(product, request.query.get('keyword') ?? ''));
    // Several products may share a name, so doubles go before the cut; otherwise one name could
    // use up several of the places.
    const names = new Set(found.map(({ name }) => name));
    return { suggestions: [...names].slice(0, Number(request.query.get('take') ?? 5)) };
  }),
  on(catalogOperations.subscribeForBackInStock, (request) => {
    const { productId } = request.body;
    const product = findSellable(Object.values(request.state.products), productId)?.product;
    if (!product) throw new Refusal(404);
    // Marks the product found, not the id sent, because the marks are later compared with product
    // ids. There is only switching on here.
    mark(request.state.subscriptions, currentOutlet(request).id, product.id, true);
    return {};
  }),
  on(catalogOperations.addOrDelete, (request) => {
    const { query, state } = request;
    const product = state.products[query.get('ProductId') ?? ''];
    // An unknown product is reported in the reply, unlike in the subscription above, which refuses
    // with 404.
    if (!product) return { succeeded: false };
    const isFavorite = query.get('IsFavorite') === 'true';
    mark(state.favorites, query.get('OutletId') ?? currentOutlet(request).id, product.id, isFavorite);
    return { succeeded: true };
  }),
  on(catalogOperations.exportSingleProduct, ({ state, path }) => {
    const product = state.products[path['productId'] ?? ''];
    if (!product) throw new Refusal(404);
    const { name, sku, unitName = '', packageName = '' } = product;
    return pdf([[name], [sku], [unitName, packageName]]);
  }),
  on(catalogOperations.searchProductbySku, (request) => {
    const products = assortment(request);
    // Goes by the list that was sent, so an article asked for under two purchase order numbers
    // comes back twice, once with each. A SKU that the store does not sell adds nothing.
    return request.body.skusWithPurchaseOrderNumber.flatMap(({ sku, purchaseOrderNumber }) =>
      products
        .filter((product) => product.sku === sku)
        .map((product) => ({ ...present(product), purchaseOrderNumber })),
    );
  }),
  on(pricingOperations.getVolumetricPricingByProductIds, ({ state, body }) => {
    const product = findSellable(Object.values(state.products), body[0] ?? '')?.product;
    if (!product) throw new Refusal(404);
    return volumePrices(product);
  }),
  on(productRecommendationOperations.getRecomendedProductsByIds, (request) => {
    const say = sayTo(request);
    return {
      title: say('Picked for you'),
      subTitle: say('What bars like yours order'),
      productDescription: say('Sells well this season.'),
      products: related(request, []).filter(({ isFeatured, isPromo }) => isFeatured || isPromo),
    };
  }),
  on(dynamicAssociationsOperations.getRecomendedProductsByIds, (request) =>
    related(request, request.body.productsToMatch),
  ),
];
