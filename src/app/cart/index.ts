export * from './store/actions';
export * from './store/checkout-actions';
export * from './store/offline-actions';
export * from './store/order-actions';
export * from './store/selectors';
export type { CartError, CartItemChange } from './store/state';
export { CartService } from './cart-service';
export { holdsConsignment, isConsignment } from './consignment';
export { holdsCoupon, isSameCode } from './coupon-code';
export type { PaymentNews } from './payment-news';
export { PriceNews } from './price-news';
export { countEmpties, returnableEmptySku } from './empties';
export {
  arrivedLines,
  isMassOrder,
  isSameCart,
  quantityIn,
  sendableLines,
} from './products-buffer/cart-lines';
export { CartLinesService } from './products-buffer/cart-lines-service';
export type { WantedLine } from './products-buffer/wanted-cart';
export { BasketChanges } from './order-record/basket-changes';
export { forbidden, OrderSender } from './order-record/order-sender';
export { leadsToProvider, OrderNotes } from './order-record/order-notes';
export { OrderNotesStrip } from './order-record/order-notes-strip';
export { isPaidWhileOrdering } from './order-record/order-record';
export { OrderRecords } from './order-record/order-records';
export { OfflineOrders } from './offline/offline-orders';
export { SmsOrder } from './offline/sms-order';
export type { WaitingOrder } from './offline/waiting-order';
export { WaitingOrders } from './offline/waiting-orders';
export { RecommendedProductService } from './recommended-product-service';
export { CartQuantityService } from './cart-quantity-service';
export { countLines } from './line-items-count-service';
export { hasBasketSheet } from './basket-sheet';
export { CartIcon } from './cart-icon/cart-icon';
export { LineNews } from './line-news';
export { TabActivity } from './tab-activity';
export { CartErrorService } from './errors/cart-error-service';
export type { CartErrorToolbarData, Minimum, MoqErrorGroups } from './errors/cart-errors';
export { hasNewPrice, isPriceChange, isWarning, lineErrors } from './errors/line-errors';
export { OrderCreationService } from './order-creation-service';
export { SharedBasket } from './shared-basket';
export { PurchaseOrderState } from './purchase-order-state';
export { selectUndeliverableLines } from './undeliverable';
