export { CART_VIEW, CartChecks } from './checks/cart-checks';
export { CartErrors } from './checks/cart-errors';
export { CartInformer } from './parts/cart-informer';
export { CartPalletCounter } from './parts/cart-pallet-counter';
export { CartSidebar } from './sidebar/cart-sidebar';
export { CartTotals } from './totals/cart-totals';
export { CouponService } from './coupons/coupon-service';
export { Voucher } from './coupons/voucher';
