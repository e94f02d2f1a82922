/*
 * Keeps the cart with its buffered changes, the remarks for the order and the signs of work under
 * way. Fetched carts pass through takeCart, which decides what of the old state still applies to
 * the new cart. The small helpers above it each replace one layer and leave the others as they
 * were. Actions that begin a change set pending and clear fetched, until a cart, a failure or a
 * placed order ends the wait. The counter cartsBefore rises when a cart is ordered, cleared
 * offline or emptied by others.
 */
import { createFeature, createReducer, on } from '@ngrx/store';
import type { Cart, CheckoutRemarks } from '#app/api/carts/types';
import { failed, loaded, loading } from '#app/core/store/data-slice';
import { keptList, keptRecords, patched } from '#app/core/store/unchanged';
import { settingsToggleOnline } from '#app/core/settings/actions';
import { allChanges } from '../products-buffer/buffered-changes';
import { mayBeSame } from '../products-buffer/cart-lines';
import * as cart from './actions';
import * as checkout from './checkout-actions';
import { cartOfflineClear, cartOfflineOrdered, cartUpdate } from './offline-actions';
import * as order from './order-actions';
import { goesOn, missingIn, purchaseIn } from './purchase';
import { type CartData, type CartState, initialCartState } from './state';

/**
 * Merges one level deep: a field that is named replaces the old one whole, and the others keep
 * their references. To change part of the cart or of the remarks, the caller has to spread the old
 * value first, as the next two helpers do.
 */
const withData = (state: CartState, data: Partial<CartData>): CartState => ({
  ...state,
  data: { ...state.data, ...data },
});
const withCart = (state: CartState, changes: Partial<Cart>): CartState =>
  withData(state, { cart: { ...state.data.cart, ...changes } });
/**
 * Notes with each edit what is being bought at that moment, products in the buffer included.
 * takeCart later compares the next cart with this note to see whether the remarks still have a
 * purchase.
 */
const withRemarks = (state: CartState, changes: CheckoutRemarks): CartState =>
  withData(state, {
    remarks: { ...state.data.remarks, ...changes },
    // Before the cart is known they are for the one that was there before a reload.
    purchase: purchaseIn(state.data) ?? state.data.purchase,
  });

/** It notes what the server's held, or that one has never been seen. */
const isOfDevice = (cart: Cart): boolean => 'served' in cart || !cart.id;

/**
 * Only counts. Whoever calls it has to clear lines or remarks himself.
 */
const beginCart = (state: CartState): CartState => ({ ...state, cartsBefore: state.cartsBefore + 1 });

/**
 * With fetched cleared, the lines that are still shown do not pass for the server's answer while a
 * change is under way.
 */
const waiting = (state: CartState): CartState => ({ ...state, pending: true, fetched: false });

/**
 * Recommendations outlive the cart that they were made for, until the next ones are there. How the customer wants
 * to pay is known here only, and what he has written ends with its purchase.
 */
function takeCart(state: CartState, next: Cart): CartState {
  const { cart: before } = state.data;
  // An empty list in the new cart is an answer and replaces the old one. Only a missing list falls
  // back to what was there before.
  const recommendedProducts = next.recommendedProducts ?? before.recommendedProducts ?? [];
  // Another depot may not take it.
  const selectedPaymentMethod = mayBeSame(before.storeId, next.storeId)
    ? (next.selectedPaymentMethod ?? before.selectedPaymentMethod)
    : undefined;
  const items = keptList(before.items, keptRecords(before.items, next.items));
  const cart = patched(next, { items, recommendedProducts, selectedPaymentMethod });
  // Uses the new cart with the present buffer. If the answer has no lines but two of b are still
  // pending, the purchase is b and not null, and remarks written for b stay.
  const purchase = purchaseIn({ ...state.data, cart });
  // Must compare with the purchase in the old state, before the new one is stored below. With ab
  // before and bc now, b goes on and the remarks stay; with ab before and c now, they start empty.
  // A null purchase now drops them, while a null one before lets them stay with the first products
  // that come.
  const { remarks } = goesOn(state.data.purchase, purchase) ? state.data : initialCartState.data;
  const taken = loaded(state, { ...state.data, cart, purchase, remarks });
  // Who takes out the last line himself may put it in again. The server may not have to hear of it.
  const isOwnChange = isOfDevice(next) || allChanges(state.data.changesBuffer).length > 0;
  // A cart that had a and b and comes back empty raises the count from 2 to 3, say, if no change
  // is buffered and the server sent it. A cart that was empty before does not count, so a first
  // read of an empty one changes nothing.
  const isEmptiedByOthers = before.items.length && !items.length && !isOwnChange;
  return isEmptiedByOthers ? beginCart(taken) : taken;
}

/**
 * The ways in which a cart arrives differ. cartFetched and cartRestored take the payload as the
 * whole cart, cartDataUpdated lays it over the present one so that absent fields stay, and
 * cartUpdate also clears the error. cartOrdered goes past takeCart, so it must clear the remarks
 * itself unless a rest is left. Clearing offline starts from the initial state, but keeps the
 * cart's other fields and the counter. Ticks are removed by identity: cartItemsSelected has to
 * carry the same object as cartItemsSelect, since an equal copy would leave the tick under way.
 */
export const cartReducer = createReducer(
  initialCartState,
  on(cart.cartPending, (state): CartState => loading(state)),
  on(cart.cartLeft, (state): CartState => {
    // Only the outlet is carried over, since the cart that is read next belongs to the same one
    // but to another depot.
    const { outletId } = state.data.cart;
    // Remarks and their purchase are left alone here. The next cart decides about them in
    // takeCart, which needs the old purchase to compare with.
    return withCart(waiting(state), { ...initialCartState.data.cart, outletId });
  }),
  // What an empty cart of this device lacks may stand in the server's, which is read next.
  on(settingsToggleOnline, (state, { payload: isOnline }): CartState =>
    isOnline && !state.data.cart.items.length && isOfDevice(state.data.cart)
      ? withCart({ ...state, fetched: false }, { id: '' })
      : state,
  ),
  on(cart.cartFetched, cart.cartRestored, (state, { payload }): CartState => takeCart(state, payload)),
  on(cart.cartDataUpdated, (state, { payload }): CartState =>
    takeCart(state, { ...state.data.cart, ...payload }),
  ),
  on(cart.cartOrdered, (state, { payload: { leavesRest, ...data } }): CartState =>
    beginCart(withData(state, leavesRest ? data : { ...data, remarks: initialCartState.data.remarks })),
  ),
  on(cartUpdate, (state, { payload }): CartState => ({ ...takeCart(state, payload), error: null })),
  // After a failed read nobody knows which cart the server has open. Without its id, ours is never sent there.
  on(cart.cartError, (state, { payload }): CartState =>
    failed(payload === true ? withCart(state, { id: '' }) : state, payload),
  ),
  on(cart.cartErrorCodes, (state, { payload }): CartState => ({
    ...state,
    pending: false,
    errorCodes: payload,
  })),
  on(cart.cartErrorClear, (state): CartState => ({ ...state, error: null, errorCodes: null })),

  on(
    cart.cartInProgress,
    cart.cartItemRemove,
    checkout.cartCreateOrder,
    order.cartAddPreviousOrder,
    order.cartDeleteCoupon,
    order.cartSetCoupon,
    order.cartWithdrawCoupon,
    (state): CartState => waiting(state),
  ),
  on(cart.cartClearWithApiRequest, (state): CartState => ({
    ...waiting(state),
    data: initialCartState.data,
  })),
  on(cartOfflineClear, cartOfflineOrdered, (state): CartState =>
    beginCart({
      ...loaded(initialCartState, { ...initialCartState.data, cart: { ...state.data.cart, items: [] } }),
      cartsBefore: state.cartsBefore,
    }),
  ),
  // The cart is still as it was, unless it has never been read.
  on(cart.cartChangeFailed, (state): CartState =>
    state.data.cart.id ? loaded(state, state.data) : failed(state, true),
  ),
  on(
    cart.cartAddPendingChanges,
    cart.cartMovePendingToProcessChanges,
    cart.cartClearProcessChanges,
    cart.cartClearChangedItems,
    (state, { payload }): CartState => withData(state, { changesBuffer: payload }),
  ),
  on(cart.cartItemsSelect, (state, { payload: ticks }): CartState => ({
    ...state,
    ticksUnderWay: [...state.ticksUnderWay, ticks],
  })),
  on(cart.cartItemsSelected, (state, { payload: ticks }): CartState => ({
    ...state,
    ticksUnderWay: state.ticksUnderWay.filter((other) => other !== ticks),
  })),
  on(cart.cartProductUpdate, (state, { payload: { id, isSubscribed } }): CartState =>
    withCart(state, {
      items: state.data.cart.items.map((line) => (line.productId === id ? { ...line, isSubscribed } : line)),
    }),
  ),

  on(cart.cartRecommendedProducts, (state): CartState => ({ ...state, isProductRecommederIsLoading: true })),
  on(cart.cartRecommendedProductsSuccess, (state, { payload }): CartState => ({
    ...withCart(state, { recommendedProducts: payload }),
    isProductRecommederIsLoading: false,
  })),
  on(cart.cartRecommendedProductsClear, (state): CartState => withCart(state, { recommendedProducts: [] })),
  on(cart.cartRecommendedProductsLoadingStatus, (state, { payload }): CartState => ({
    ...state,
    isProductRecommederIsLoading: payload,
  })),

  on(checkout.cartRemarksEdit, (state, { payload: { field, value } }): CartState =>
    withRemarks(state, { [field]: value }),
  ),
  on(checkout.cartRemarksRestored, (state, { payload: { purchase, remarks } }): CartState =>
    withData(state, { purchase, remarks: { ...initialCartState.data.remarks, ...remarks } }),
  ),
  on(checkout.cartRemarksReturned, (state, { payload: returned }): CartState =>
    withRemarks(state, missingIn(state.data.remarks, returned)),
  ),
  on(checkout.cartSetDeliveryDate, (state, { payload }): CartState =>
    withRemarks(state, { preferredDeliveryDate: payload }),
  ),
  on(checkout.cartSetShipmentMethod, (state, { payload }): CartState =>
    withRemarks(state, { shipmentMethodCode: payload }),
  ),
  on(checkout.cartValidateShipmentMethod, (state, { payload }): CartState => ({
    ...state,
    shipmentMethod: { validateDeliveryMethod: payload },
  })),
  on(checkout.cartSetPaymentMethod, (state, { payload }): CartState =>
    withCart(state, { selectedPaymentMethod: payload }),
  ),
  on(checkout.getCustomerTokens, (state, { payload }): CartState => ({
    ...state,
    popCustomerTokens: { popCustomerTokens: payload },
  })),

  // The next order begins without the way in which this one is paid.
  on(checkout.cartCreateOrderSuccess, checkout.cartCreateOrdersSuccess, (state): CartState => ({
    ...withCart(state, { selectedPaymentMethod: undefined }),
    pending: false,
    fetched: state.data.cart.id !== '',
    error: null,
  })),
  on(checkout.cartPromoError, (state, { payload }): CartState => ({
    ...state,
    pending: false,
    error: null,
    promoError: payload,
  })),
  on(checkout.cartPromoErrorClear, (state): CartState => ({ ...state, promoError: null })),
);

/**
 * The name is the key of this slice in the store, and the selectors that createFeature makes look
 * there.
 */
export const cartFeature = createFeature({ name: 'cart', reducer: cartReducer });
