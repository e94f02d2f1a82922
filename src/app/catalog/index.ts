export { OfflineCartLines } from './offline-cart-lines';
export { CatalogService } from './catalog-service';
export type {
  AddMethod,
  AddToCartEvent,
  ChangeQuantityEvent,
  RemoveFromCartEvent,
} from './product-service/quantity-events';
export { isCatalogue, packagesInOne } from './product-service/chosen-load';
export {
  invoicedPrice,
  type ProductPageName,
  type ProductPrices,
  simulatedPrices,
} from './product-service/product-prices';
export { ProductService } from './product-service/product-service';
export type { ProductMeasures } from './product-service/product-texts';
export { productsItemUpdate } from './products/actions';
export {
  cartDataGetPending,
  catalogApplyMultiFilter,
  catalogCategoriesError,
  catalogCategoriesSearch,
  catalogCategoriesSearchSuccess,
  catalogClearMultiFilter,
  catalogItemChangeSubscription,
  catalogProductsClear,
  catalogProductsReload,
  catalogProductsSearch,
  catalogProductsSearchSuccess,
  emptiesCatalogPending,
  offlineCatalogFetched,
  offlineCatalogPending,
  offlineCatalogPendingFromDepot,
  offlineCatalogProductsSearch,
  offlineCatalogRenew,
} from './store/actions';
export * from './promotion-sets/selectors';
export * from './store/selectors';
export type { MultiFilter } from './store/state';
