import { createSelector } from '@ngrx/store';
import type { Cart, LineItem } from '#app/api/carts/types';
import type { ProductRecord } from '#app/api/catalog/types';
import type { OrderLineItem } from '#app/api/orders/types';
import { selectCountsPackages } from '#app/core/features/feature-selector';
import { packagePrice } from '#app/core/quantity/line-cost';
import { cratesInPackage, exactPackages } from '#app/core/quantity/units';
import { selectSettingsData, selectStoreSettings } from '#app/core/settings/selectors';
import { linesToOrder, type OrderedLine, toOrderedLine } from '../order-record/ordered-line';
import { heldBy } from '../products-buffer/buffered-changes';
import {
  asChanges,
  compareLines,
  isMadeFor,
  type LineComparison,
  quantityIn,
} from '../products-buffer/cart-lines';
import { layOver, newLines } from '../products-buffer/wanted-cart';
import type { CartItemChange, LineTicks } from '../store/state';

type ServedLine = OrderedLine & Partial<Pick<LineItem, 'isSelected'>>;

/** The cart on this device while there is no network. */
export interface OfflineCart extends Cart {
  /** What the server's cart held of it when the network was left. With the first order it leaves that one too. */
  served: readonly ServedLine[];
}

interface LeftChanges {
  /** Changes that another tab has sent. */
  arrived?: readonly CartItemChange[];
  /** Changes that have not arrived yet, as far as anybody knows. */
  unsent: readonly CartItemChange[];
  /** What the server's cart held before an earlier time without the network, where nobody has read it since. */
  served?: readonly ServedLine[];
}

/** What the server would take into account. */
export interface OfflinePricing {
  countsPackages: boolean;
  /** In per cent. */
  taxRate?: number;
  /** Whether these stand above the total, and are a part of it. */
  addsDelivery?: boolean;
  addsExcise?: boolean;
}

export const selectOfflinePricing = createSelector(
  selectCountsPackages,
  selectSettingsData,
  selectStoreSettings,
  (countsPackages, settings, ofDepot): OfflinePricing => ({
    countsPackages,
    taxRate: ofDepot?.taxRate,
    addsDelivery: settings.addFixedDeliveryChargeToOrderTotal,
    addsExcise: ofDepot?.showExciseTotal,
  }),
);

const sum = (lines: LineItem[], read: (line: LineItem) => number): number =>
  lines.reduce((total, line) => total + read(line), 0);

/** Prices the cart as far as the client can. Prices and deposits are those of a package. */
export function priceOffline(cart: Cart, pricing: OfflinePricing): Cart {
  const { addsDelivery, addsExcise, countsPackages, taxRate = 0 } = pricing;
  const items = cart.items.map((line): LineItem => {
    const packages = exactPackages(line.quantity, line.packageSize, countsPackages);
    const price = packagePrice(line);
    // A quarter of a crate may cost a fraction, which nobody pays.
    const times = (amount: number) => Math.round(amount * packages);
    return {
      ...line,
      // That of one package follows the quantity too.
      placedPrice: line.pricedQuantity ? price : line.placedPrice,
      extendedPrice: times(price),
      discountTotal: times(Math.max(line.listPrice - price, 0)),
      emptiesDepositTotal: times(line.emptiesDeposit ?? 0),
      exciseTotal: times(line.excise ?? 0),
      totalVolume: (line.packageVolume ?? 0) * cratesInPackage(line) * packages,
    };
  });
  const goods = items.filter(({ isReturnableEmpty }) => !isReturnableEmpty);
  const returned = items.filter(({ isReturnableEmpty }) => isReturnableEmpty);
  const extendedPriceTotal = sum(goods, (line) => line.extendedPrice);
  const discountTotal = sum(goods, (line) => line.discountTotal);
  const emptiesDepositTotal = sum(goods, (line) => line.emptiesDepositTotal);
  const emptiesReturnTotal = sum(returned, (line) => line.extendedPrice);
  const exciseTotal = sum(goods, (line) => line.exciseTotal ?? 0);
  const deliveryCharge = addsDelivery && items.length ? (cart.fixedDeliveryCharge ?? 0) : 0;
  const charges = (addsExcise ? exciseTotal : 0) + deliveryCharge;
  const taxTotal = Math.round((extendedPriceTotal * taxRate) / 100);
  const priced: Cart = {
    ...cart,
    items,
    itemsCount: items.length,
    itemsQuantity: sum(items, (line) => line.quantity),
    itemsVolume: sum(items, (line) => line.totalVolume ?? 0),
    subTotal: extendedPriceTotal + discountTotal,
    extendedPriceTotal,
    discountTotal,
    emptiesDepositTotal,
    emptiesReturnTotal,
    exciseTotal,
    // Only the server knows what a coupon takes off.
    couponDiscountAmount: 0,
    taxTotal,
    taxPercentRate: taxRate,
    total: extendedPriceTotal + emptiesDepositTotal - emptiesReturnTotal + charges + taxTotal,
  };
  if (!cart.checkoutCart) return priced;
  return { ...priced, checkoutCart: priceOffline(withOnly(cart, linesToOrder(cart, true)), pricing) };
}

/** The cart as it is where only these of its lines are ordered. Their delivery may cost more than that of them all. */
export const withOnly = (cart: Cart, items: LineItem[]): Cart => {
  const { fixedDeliveryCharge } = cart.checkoutCart ?? cart;
  return { ...cart, fixedDeliveryCharge, items, checkoutCart: undefined };
};

/** What the server had against the cart, or warned of, was about other quantities. */
export const noObjections = { validationErrors: [], validationWarnings: [] };

/** The cart with these changes, also where it has no line yet. */
export function withChanges(cart: Cart, changes: readonly CartItemChange[], holdsAllStores: boolean): Cart {
  const chosen = newLines(cart, changes, holdsAllStores).flatMap(
    ({ product, packageTypeQel = product?.packageTypeQel, productId, quantity, storeId }) => {
      if (!product) return [];
      const line = writeLine({ ...product, packageTypeQel, productId, quantity, storeId });
      // Two stores may sell the same product.
      return holdsAllStores && storeId ? { ...line, id: `${productId} of ${storeId}` } : line;
    },
  );
  const isValid = cart.isValid || !cart.items.length;
  const items = [...layOver(cart, changes, holdsAllStores).items, ...chosen];
  return { ...cart, isValid, items };
}

/**
 * The cart as the customer sees it when he leaves the network: with what has not arrived yet, and without gifts and
 * coupons, which only the server can give.
 */
export function takeAlong(
  cart: Cart,
  { arrived = [], served, unsent }: LeftChanges,
  holdsAllStores: boolean,
): OfflineCart {
  const isSameLine = compareLines(holdsAllStores);
  const toServed = (line: LineItem): ServedLine => ({ ...toOrderedLine(line), isSelected: line.isSelected });
  const before = withChanges(cart, arrived, holdsAllStores).items.filter(({ isGift }) => !isGift);
  const { items } = withChanges({ ...cart, items: before }, unsent, holdsAllStores);
  const known = served ?? before.map(toServed);
  // What was taken out again may stand there all the same: nobody has heard of its last save.
  const unshown = unsent
    .filter(
      (change) => isMadeFor(change, cart, holdsAllStores) && !items.some((line) => isSameLine(line, change)),
    )
    .map((change) => ({ ...change, id: '' }) as LineItem);
  const chosen = [...items, ...unshown]
    .filter((line) => !known.some((other) => isSameLine(other, line)))
    .map((line) => ({ ...toServed(line), quantity: 0 }));
  return {
    ...cart,
    ...((arrived.length || unsent.length) && noObjections),
    items,
    coupons: [],
    served: [...known, ...chosen].map((line) => {
      const change = unsent.find((other) => isSameLine(other, line));
      if (!change) return line;
      const { mayHold = [] } = line;
      const { seen = [line.quantity] } = change;
      // The screen may still show a cart of this device, which the server has not heard of.
      const quantity = seen[0] ?? line.quantity;
      return { ...line, quantity, mayHold: [...mayHold, ...heldBy({ ...change, seen })] };
    }),
  };
}

/** The lines of the server's cart that were ticked or unticked here, and by nobody else since the network was left. */
export function ticksMadeIn(
  { items, served }: Pick<OfflineCart, 'items' | 'served'>,
  now: Pick<Cart, 'items'>,
  isSameLine: LineComparison,
): LineTicks[] {
  const tickIn = (lines: readonly ServedLine[], line: LineItem) =>
    lines.find((other) => isSameLine(other, line))?.isSelected;
  const changed = now.items.filter(
    (line) =>
      !line.isGift && tickIn(items, line) === !line.isSelected && tickIn(served, line) === line.isSelected,
  );
  return [true, false].flatMap((isSelected) => {
    const itemIds = changed.filter((line) => line.isSelected !== isSelected).map(({ id }) => id);
    return itemIds.length ? { isSelected, itemIds } : [];
  });
}

/** Adds the lines to what the cart holds of their products. */
export const additionsTo = (
  { items }: Pick<Cart, 'items'>,
  lines: readonly (ProductRecord & Pick<LineItem, 'productId'>)[],
  isSameLine: LineComparison,
): CartItemChange[] =>
  lines.map((product) => {
    const { packageSize, packageTypeQel, productId, storeId } = product;
    const line = { productId, storeId };
    const held = quantityIn(items, line, isSameLine);
    const quantity = held + quantityIn(lines, line, isSameLine);
    return { ...line, packageSize, packageTypeQel, quantity, seen: [held], product };
  });

/** What can be had of an earlier order. Its discounts may be over. */
export const availableLines = (lines: readonly OrderLineItem[]): OrderLineItem[] =>
  lines
    .filter(({ isInStock, isGift }) => isInStock && !isGift)
    .map((line) => ({ ...line, salePrice: line.listPrice }));

/** What a change of the offline cart means for the server's, which may be another one by the time it hears of it. */
export function changesBetween(before: readonly LineItem[], after: readonly LineItem[]): CartItemChange[] {
  const byId = (lines: readonly LineItem[]) => new Map(lines.map(({ id, quantity }) => [id, quantity]));
  const [earlier, later] = [byId(before), byId(after)];
  const removed = before.filter(({ id }) => !later.get(id)).map((line) => ({ ...line, quantity: 0 }));
  const changed = after.filter(({ id, quantity }) => (earlier.get(id) ?? 0) !== quantity);
  return [...removed, ...changed].flatMap((line) =>
    asChanges([line]).map((change) => ({ ...change, seen: [earlier.get(line.id) ?? 0] })),
  );
}

/** A line as the server would write it, from what the catalogue or an order tells. */
function writeLine(product: ProductRecord): LineItem {
  const { id, productId = id, unitsOfMeasure, unitCurrent, ...rest } = product;
  // Loads share the id of their product, so the chosen unit comes first.
  const unit =
    [unitCurrent, ...(unitsOfMeasure ?? [])].find((other) => other?.id === productId) ?? unitCurrent;
  const { listPrice, salePrice, packageType, emptiesDeposit = rest.emptiesDeposit } = unit ?? rest;
  // A pallet that is ordered under an id of its own is no load of its product, which keeps its id.
  const ownId = unitsOfMeasure?.find((other) => other.packageType === rest.packageType)?.id ?? id;
  return {
    packageSize: 0,
    ...rest,
    id: productId,
    productId,
    product: product.product ?? ({ ...product, id: ownId } as LineItem['product']),
    listPrice,
    salePrice,
    packageType,
    emptiesDeposit,
    unitCurrent: unit,
    isFeatured: false,
    placedPrice: salePrice,
    imageUrl: rest.imageUrl ?? rest.images?.[0] ?? '',
    purchaseOrderNumber: '',
    isGift: false,
    isInStock: rest.isInStock ?? true,
    isUnavailableForCustomers: false,
    isSelected: true,
    discountAmount: 0,
    extendedPrice: 0,
    discountTotal: 0,
    emptiesDepositTotal: 0,
    validationErrors: [],
    validationWarnings: [],
  };
}
