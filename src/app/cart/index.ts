export * from './store/actions';
export * from './store/checkout-actions';
export * from './store/selectors';
export type { CartChangesBuffer, CartItemChange } from './store/state';
export { CartService } from './cart-service';
export { RecommendedProductService } from './recommended-product-service';
