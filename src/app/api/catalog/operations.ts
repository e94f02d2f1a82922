import { get, post, put } from '#app/api/operation';
import type {
  BackInStockSubscription,
  BrandGroup,
  Catalog,
  Category,
  FavoriteRequest,
  LightSearchResult,
  Product,
  ProductSearchCriteria,
  ProductSearchResult,
  ProductSuggestions,
  ProductTypeCount,
  SkuSearchCriteria,
  VolumePricingResult,
} from './types';

const catalog = '/storefrontapi/kav/catalog';
/** Replies that show products too, with their stars and requests. */
const outdates = [
  '/storefrontapi/kav/cms/home-page-widgets',
  '/storefrontapi/kav/marketing/insights',
  '/storefrontapi/kav/marketing/promotions',
];

export const catalogOperations = {
  getCatalog: get<Catalog, { returnableEmpties?: boolean; fulfillmentCenterId?: string }>(catalog, {
    query: ['returnableEmpties', 'fulfillmentCenterId'],
  }),
  getOfflineCatalog: get<Catalog, string | undefined>(`${catalog}/offline`, {
    query: ['fulfillmentCenterId'],
  }),
  /** Never answered from the cache, whose prices may be old. */
  getOfflineCatalogNow: get<Catalog, string | undefined>(`${catalog}/offline`, {
    query: ['fulfillmentCenterId'],
    isLive: true,
  }),
  getGroupAccountOfflineCatalogs: get<Catalog[]>(`${catalog}/offline/group-account`),
  searchBrandGroups: post<BrandGroup[], ProductSearchCriteria>(`${catalog}/brand-groups/search`, {
    body: true,
  }),
  searchProducts: post<ProductSearchResult, ProductSearchCriteria>(`${catalog}/products/search`, {
    body: true,
  }),
  searchProductsV2: post<ProductSearchResult, ProductSearchCriteria>(`${catalog}/products/search/v2`, {
    body: true,
  }),
  searchProductsLight: get<LightSearchResult, { keyword: string; fulfillmentCenterId?: string }>(
    `${catalog}/products/search-light`,
    { query: ['keyword', 'fulfillmentCenterId'] },
  ),
  getProductsByIds: get<Product[], string[] | undefined>(`${catalog}/products`, { query: ['ids'] }),
  getProductTypesByCategoryId: get<ProductTypeCount[], string>(`${catalog}/products/types`, {
    query: ['categoryId'],
  }),
  getCategoryTree: get<Category[]>(`${catalog}/categories/tree`),
  getSuggestions: get<ProductSuggestions, { take?: number; keyword?: string }>(`${catalog}/suggestions`, {
    query: ['take', 'keyword'],
  }),
  getBackInStockSubscriptions: get<BackInStockSubscription[]>(`${catalog}/back-in-stock-subscriptions`),
  subscribeForBackInStock: put<unknown, BackInStockSubscription>(`${catalog}/back-in-stock-subscriptions`, {
    body: true,
    outdates,
  }),
  exportSingleProduct: post<Blob, string>(`${catalog}/products/{productId}/export`),
  searchProductbySku: post<Product[], SkuSearchCriteria>(`${catalog}/products/search-by-sku`, { body: true }),
  addOrDelete: post<{ succeeded: boolean }, FavoriteRequest>(`${catalog}/product/favorite/add-or-delete`, {
    query: ['StoreId', 'ProductSku', 'ProductId', 'OutletId', 'IsFavorite'],
    outdates,
  }),
};

export const pricingOperations = {
  getVolumetricPricingByProductIds: post<VolumePricingResult, string[]>('/storefrontapi/kav/pricing/prices', {
    body: true,
  }),
};
