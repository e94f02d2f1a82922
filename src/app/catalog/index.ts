export * from './offline-cart-lines';
export * from './catalog-service';
export type {
  AddMethod,
  AddToCartEvent,
  ChangeQuantityEvent,
  RemoveFromCartEvent,
} from './product-service/quantity-events';
export * from './product-service/chosen-load';
export * from './product-service/product-prices';
export * from './product-service/product-service';
export type { Measures } from './product-service/product-texts';
export * from './products/actions';
export * from './store/actions';
export * from './promotion-sets/selectors';
export * from './store/selectors';
export type { MultiFilter } from './store/state';
