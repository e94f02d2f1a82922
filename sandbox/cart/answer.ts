/*
 * Finds or creates the stored cart of a request and turns it into the cart that is sent out. Only
 * the id, the lines and the typed coupon code are stored; answerCart works out the rest each time,
 * from what shopOf and couponsOf gather out of the state. A change therefore has to reach the
 * stored cart before answerCart is called.
 */
import { format } from 'date-fns';
import type { Cart } from '#app/api/carts/types';
import { OrderStatus, type Shipment } from '#app/api/orders/types';
import { FeatureName } from '#app/core/config/feature-name';
import {
  type Asked,
  currentOutlet,
  currentStoreId,
  deliveringDepot,
  isFeatureOn,
  storeSettingsOf,
} from '../context.ts';
import { expectedDay, isoDay } from '../orders/delivery-days.ts';
import { shipmentsFrom } from '../orders/shipments.ts';
import { type RedeemableCoupon, type StoredCart, writeContents } from './contents.ts';
import type { Shop, StoredLine } from './lines.ts';

export const splitsBySupplier = ({ state }: Asked): boolean =>
  isFeatureOn(state, FeatureName.SplitOrdersBySuppliersWhenCheckout);

export function cartOf(request: Asked): StoredCart {
  const { carts } = request.state;
  const outletId = currentOutlet(request).id;
  // When orders are split by supplier, one cart of the outlet holds the lines of all stores;
  // otherwise each store has its own. Switching the feature changes the key, so lines kept under
  // the other key stay in the state but are not seen.
  const key = splitsBySupplier(request) ? outletId : `${outletId}/${currentStoreId(request)}`;
  // The right side runs only when nothing is stored under the key, so the counter grows by one for
  // each new cart. The caller gets the stored object itself, and changing its lines changes the
  // state.
  return (carts[key] ??= { id: `cart-${++request.state.createdCarts}`, lines: [] });
}

export function shopOf(request: Asked): Shop {
  const { state } = request;
  // Tax rate, minimum quantity and currency are those of the current store, whereas products,
  // suppliers and the minimum total come from the whole state. A missing minimum or tax rate
  // counts as 0.
  const settings = storeSettingsOf(state, currentStoreId(request));
  return {
    products: Object.values(state.products),
    suppliers: Object.fromEntries(
      state.fulfillmentCenters.map(({ storeId, storeName = '' }) => [storeId, storeName]),
    ),
    countsPackages: isFeatureOn(state, FeatureName.UsePackagesWithCartsAndOrders),
    limitsProducts: isFeatureOn(state, FeatureName.ValidateProductLimitOrderQuantity),
    takesOnlyEmpties: isFeatureOn(state, FeatureName.EmptiesExclusiveOrder),
    minimumPackages: settings.minimumOrderQuantity ?? 0,
    minimumTotal: state.minimumOrderTotal,
    taxRate: settings.taxRate ?? 0,
    freeDelivery: state.freeDelivery,
    addsDelivery: Boolean(state.settings.addFixedDeliveryChargeToOrderTotal),
    currency: settings.currencyFormat,
    objections: state.objections,
  };
}

/** What the outlet can still redeem. An order that was taken back gives its coupon back. */
export function couponsOf(request: Asked): RedeemableCoupon[] {
  const { coupons, orders } = request.state;
  const { id } = currentOutlet(request);
  const used = orders
    .filter(({ outletId, status }) => outletId === id && status !== OrderStatus.Cancelled)
    .flatMap((order) => order.coupons ?? []);
  // Only a coupon with an amount is used up. After an order with both kinds, the amount is gone
  // for this outlet, while the percentage can be redeemed again.
  return coupons.filter(({ amount, code }) => !amount || !used.includes(code));
}

function shipmentsOf(request: Asked): Shipment[] {
  if (!isFeatureOn(request.state, FeatureName.EnableCustomerPickUp)) return [];
  const depot = deliveringDepot(request, currentStoreId(request));
  return shipmentsFrom(depot, currentOutlet(request), request.state.country);
}

export function answerCart(request: Asked): Cart {
  const outlet = currentOutlet(request);
  const { id, lines, couponCode } = cartOf(request);
  const deliveryDate = expectedDay();
  const coupons = couponsOf(request);
  const shop = shopOf(request);
  // A function, because a split cart is written twice; both times share the same coupons and shop.
  const write = (written: StoredLine[]): Cart => ({
    id,
    outletId: outlet.id,
    outletOuterId: outlet.outerId,
    outletName: outlet.name ?? '',
    storeId: currentStoreId(request),
    estimatedDeliveryDate: {
      value: isoDay(deliveryDate),
      formattedValue: format(deliveryDate, request.state.country.dateFormat),
    },
    shipments: shipmentsOf(request),
    ...writeContents(written, couponCode, coupons, shop),
  });
  const cart = write(lines);
  // The checkout cart is judged on the selected lines alone. With a coupon from 100 and lines of
  // 80 and 40, the whole cart gets the coupon, but a checkout cart with only the 80 does not.
  return splitsBySupplier(request)
    ? { ...cart, checkoutCart: write(lines.filter(({ isSelected }) => isSelected)) }
    : cart;
}
