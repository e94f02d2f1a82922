import { createSelector } from '@ngrx/store';
import type { Cart } from '#app/api/carts/types';
import { DeliveryMethod, type Shipment } from '#app/api/orders/types';
import { selectHoldsAllStores, selectCountsPackages } from '#app/core/features/feature-selector';
import { linesInPackages } from '#app/core/quantity/lines-in-packages';
import {
  type ChosenLine,
  mergeCartLinesIntoProducts,
  withPackageTypeOfLine,
  withQuantityOfLine,
} from '#app/core/quantity/merge-cart-lines';
import { asScreensCount } from '#app/core/quantity/units';
import { selectDepot } from '#app/depots/index';
import { allChanges, emptyBuffer } from '../products-buffer/buffered-changes';
import { tickLines } from '../products-buffer/cart-lines';
import { layOver, newLines, withNewLines } from '../products-buffer/wanted-cart';
import type { CartData } from './state';
import { cartFeature } from './reducer';

export const selectCartState = cartFeature.selectCartState;
const selectCartData = createSelector(selectCartState, (state) => state.data);

export const selectCartPending = createSelector(selectCartState, (state) => state.pending);
export const selectCartFetched = createSelector(selectCartState, (state) => state.fetched);
export const selectCartError = createSelector(selectCartState, (state) => state.error);
/** Nobody knows what the cart holds, and no request is on its way. */
export const selectCartUnread = createSelector(
  selectCartState,
  ({ error, pending }) => error === true && !pending,
);
export const selectCartErrorCodes = createSelector(selectCartState, (state) => state.errorCodes);
export const selectCartPromoError = createSelector(selectCartState, (state) => state.promoError);

export const selectCartRemarks = createSelector(selectCartData, (data) => data.remarks);
export const selectCartChangesBuffer = createSelector(
  selectCartData,
  ({ changesBuffer = emptyBuffer }: Partial<CartData>) => changesBuffer,
);
const selectTicksUnderWay = createSelector(selectCartState, (state) => state.ticksUnderWay);
/** Some quantities or ticks have not reached the server yet, so the cart is not what the user wants. */
export const selectCartHasPendingChanges = createSelector(
  selectCartChangesBuffer,
  selectTicksUnderWay,
  ({ pending, processing }, ticks) => pending.length + processing.length + ticks.length > 0,
);

/** With the lines ticked as the user wants them. A tick that fails leaves them as they were. */
const selectServerCart = createSelector(
  createSelector(selectCartData, (data) => data.cart),
  selectTicksUnderWay,
  (cart, ticks): Cart => (ticks.length ? { ...cart, items: ticks.reduce(tickLines, cart.items) } : cart),
);
const selectLatestChanges = createSelector(selectCartChangesBuffer, allChanges);

/** As the server has it; null while it lacks changes of the user's own. */
export const selectSettledCart = createSelector(
  selectServerCart,
  selectLatestChanges,
  selectTicksUnderWay,
  (cart, changes, ticks) => (changes.length || ticks.length ? null : cart),
);

/** With the quantities that the user has chosen, whether the server knows them yet or not. */
export const selectCart = createSelector(
  selectServerCart,
  selectLatestChanges,
  selectHoldsAllStores,
  layOver,
);

/** Each outlet has a cart at each store, and a new one after each order. None before the first one has arrived. */
export const selectCartId = createSelector(
  selectServerCart,
  selectCartState,
  ({ id, outletId, storeId }, { cartsBefore }) =>
    id || storeId ? `${outletId}/${storeId}/${cartsBefore}` : undefined,
);

const field = <Key extends keyof Cart>(key: Key) => createSelector(selectCart, (cart) => cart[key]);

export const selectCartSelectedPaymentMethod = field('selectedPaymentMethod');
export const selectCartTotal = field('total');
const selectCartItemsCount = createSelector(selectCart, ({ items }) => items.length);
export const selectCartHasItems = createSelector(selectCartItemsCount, (count) => count > 0);

// One list for all answers, so that an empty one does not look new each time.
const none: never[] = [];

/** The lines as screens show them; those of the cart itself are as the server counts them. */
export const selectCartItems = createSelector(field('items'), selectCountsPackages, (items, countsPackages) =>
  linesInPackages(items, countsPackages),
);

const selectNewLines = createSelector(selectServerCart, selectLatestChanges, selectHoldsAllStores, newLines);
/** Chosen a moment ago: the cart has no line for them yet. */
export const selectBringsNewEmpties = createSelector(selectNewLines, (changes) =>
  changes.some(({ isReturnableEmpty }) => isReturnableEmpty),
);
/** Whose lines count for products. Undefined where a cart holds the goods of one store only. */
const selectStoreInForce = createSelector(selectHoldsAllStores, selectDepot, (holdsAllStores, depot) =>
  holdsAllStores ? depot?.storeId : undefined,
);
/** In the cart a product may be a line of another depot. */
export const selectStoreOf = ({ storeId }: { storeId?: string }) =>
  createSelector(selectStoreInForce, (inForce) => inForce && (storeId ?? inForce));
export const ofStore = <Line extends { storeId?: string }>(lines: readonly Line[], storeId?: string) =>
  storeId === undefined ? lines : lines.filter((line) => line.storeId === storeId);

/** The lines of the depot in force. Others may sell the same products, and theirs are none of its prices and sets. */
export const selectDepotLines = createSelector(selectCartItems, selectStoreInForce, ofStore);

/** All that the user wants, as the server counts it. */
export const selectAllWantedLines = createSelector(field('items'), selectNewLines, withNewLines);
/** False also while nobody knows, so that nothing replaces what the cart may hold. */
export const selectCartIsEmpty = createSelector(
  selectCartFetched,
  selectAllWantedLines,
  (isKnown, lines) => isKnown && !lines.length,
);
/** What the user wants of the depot in force. */
export const selectWantedLines = createSelector(selectAllWantedLines, selectStoreInForce, ofStore);

/** For products, which show what is chosen of them before the cart has a line for it. */
export const selectAllChosenLines = createSelector(
  selectCartItems,
  selectNewLines,
  selectCountsPackages,
  (lines, changes, countsPackages): readonly ChosenLine[] => {
    if (!changes.length) return lines;
    const added = changes.flatMap(({ packageSize, packageTypeQel, productId, quantity, storeId }) => {
      if (packageSize === undefined) return [];
      const packages = asScreensCount(quantity, packageSize, countsPackages);
      return { packageTypeQel, productId, storeId, quantity: packages } as ChosenLine;
    });
    return [...lines, ...added];
  },
);
/** What is chosen of the depot in force. */
export const selectChosenLines = createSelector(selectAllChosenLines, selectStoreInForce, ofStore);
/** Another text once a list of products has to show something else of these lines: not each answer changes that. */
export const selectChosenQuantities = createSelector(
  selectCartId,
  selectStoreInForce,
  selectChosenLines,
  (cartId, storeId, lines) =>
    JSON.stringify([
      cartId,
      storeId,
      lines.map((line) => [
        line.productId,
        line.packageTypeQel,
        line.isGift,
        line.quantity,
        line.salePrice,
        line.listPrice,
        line.extendedPrice,
      ]),
    ]),
);

const selectSplitCart = field('checkoutCart');
/** What the next order will hold: a part of the cart where it is split by supplier. */
export const selectCheckoutCart = createSelector(selectSplitCart, selectCart, (part, cart) => part ?? cart);
/** The cart's lines that the next order will hold: split by supplier, those that are chosen. */
export const selectLinesToOrder = createSelector(selectSplitCart, selectCartItems, (part, lines) =>
  part ? lines.filter(({ isGift, isSelected }) => isGift || isSelected) : lines,
);
/** Only a split cart has any. */
export const selectCheckoutCartItems = createSelector(
  selectSplitCart,
  selectCountsPackages,
  (part, countsPackages) => (part ? linesInPackages(part.items, countsPackages) : none),
);

/** With what the cart holds of them. */
export const selectCartRecommendedProducts = createSelector(
  field('recommendedProducts'),
  selectChosenLines,
  (products = none, lines) =>
    mergeCartLinesIntoProducts(products, lines, withQuantityOfLine, (line) => ({
      quantity: line.quantity,
      ...withPackageTypeOfLine(line),
    })),
);
export const selectCartRecommendationsLoading = createSelector(
  selectCartState,
  (state) => state.isProductRecommederIsLoading,
);
export const selectCartSavedCardTokens = createSelector(
  selectCartState,
  (state) => state.popCustomerTokens.popCustomerTokens,
);

const selectCartShipmentMethod = createSelector(selectCartState, (state) => state.shipmentMethod);
/** The user has tried to order without choosing between delivery and pick-up. */
export const selectCartShipmentMethodMissing = createSelector(
  selectCartShipmentMethod,
  selectCartRemarks,
  ({ validateDeliveryMethod }, remarks) => validateDeliveryMethod && !remarks.shipmentMethodCode,
);

const selectShipments = createSelector(field('shipments'), (shipments: Shipment[] = none) => ({
  pickUp: shipments.find(({ shipmentMethodCode }) => shipmentMethodCode === DeliveryMethod.CustomerPickUp),
  delivery: shipments.find(
    ({ shipmentMethodCode, shipmentMethodOption }) =>
      shipmentMethodCode === DeliveryMethod.FixedRate && shipmentMethodOption === 'Ground',
  ),
}));
export const selectCartHasPickUp = createSelector(selectShipments, ({ pickUp }) => Boolean(pickUp));
export const selectCartPickUpOnly = createSelector(
  selectShipments,
  ({ pickUp, delivery }) => Boolean(pickUp) && !delivery,
);
/** Where the order can be fetched, and where it can be delivered. */
export const selectCartShipmentAddresses = createSelector(selectShipments, ({ pickUp, delivery }) => ({
  depot: pickUp?.deliveryAddress,
  outlet: delivery?.deliveryAddress,
}));
