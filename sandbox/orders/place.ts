/*
 * Turns the lines of a cart into orders. orderCart picks the lines, prices them all and lets
 * refusalOf stop the order; then it groups the lines, prices each group again and has placeOrder
 * store it. The coupon and the lines leave the cart only at the end, so an order that breaks off
 * halfway leaves the cart as it was, while orders already placed stay in the state.
 */
import type { CreateOrderRequest, CreateOrderResponse } from '#app/api/carts/types';
import type { Order } from '#app/api/orders/types';
import type { Outlet } from '#app/api/security/types';
import { paymentPhaseOf } from '../areas/payments.ts';
import { cartOf, couponsOf, shopOf, splitsBySupplier } from '../cart/answer.ts';
import { type Contents, writeContents } from '../cart/contents.ts';
import type { StoredLine } from '../cart/lines.ts';
import { type Asked, currentOutlet, deliveringDepot, isFeatureOn } from '../context.ts';
import { FeatureName } from '#app/core/config/feature-name';
import { findSellable } from '../catalog/stock.ts';
import { Refusal } from '../routes.ts';
import type { State } from '../state.ts';
import { writeOrder } from './write.ts';

/** What the cart's own codes are called when they refuse an order. */
const refusalCodes: Record<string, string> = {
  KavPriceError: 'CartHasChangedError',
  KavInStockQuantityError: 'StockLevelHasBeenChanged',
};

/**
 * Writes one order from priced contents and puts it first in the state's orders, so the newest
 * leads. The counter goes up before it is used, so no two orders share a serial. The first item's
 * store helps to choose the depot, so contents should come from one supplier.
 */
export function placeOrder(
  request: Asked,
  outlet: Outlet,
  contents: Contents,
  remarks: CreateOrderRequest,
  depotId?: string,
): Order {
  const { state, account } = request;
  const order = writeOrder({
    serial: ++state.placedOrders,
    outlet,
    user: account.user,
    depot: deliveringDepot(request, contents.items[0]?.storeId, depotId),
    contents,
    country: state.country,
    remarks,
  });
  order.paymentHandlingOrderPhase = paymentPhaseOf(request, remarks.paymentMethod);
  state.orders.unshift(order);
  return order;
}

/**
 * Gives undefined when the order may go ahead. An empty cart is refused at once; otherwise the
 * cart's own errors come before those of its items. A KavPriceError on an item is sent as
 * CartHasChangedError with its new price in the text, and codes without an entry in refusalCodes
 * keep their name.
 */
function refusalOf({ items, validationErrors }: Contents): CreateOrderResponse | undefined {
  if (!items.length) return { succeeded: false, errorCodes: ['NoLineItems'], errors: ['NoLineItems'] };
  const reasons = [
    ...validationErrors.map(({ errorCode }) => ({ errorCode, text: errorCode })),
    ...items.flatMap(({ name = '', validationErrors }) =>
      validationErrors.map(({ errorCode, parameters }) => ({
        errorCode,
        text: errorCode === 'KavPriceError' ? `${name} now costs ${String(parameters?.['newPrice'])}.` : name,
      })),
    ),
  ];
  if (!reasons.length) return undefined;
  return {
    succeeded: false,
    errorCodes: reasons.map(({ errorCode }) => refusalCodes[errorCode] ?? errorCode),
    errors: reasons.map(({ text }) => text),
  };
}

/** One order for each supplier and purchase-order number, and apart for alcohol where the outlet asks for it. */
function groupLines(request: Asked, lines: StoredLine[], remarks: CreateOrderRequest): StoredLine[][] {
  const { state } = request;
  const products = Object.values(state.products);
  const splitsAlcohol =
    remarks.splitAlcoholicNonAlcoholicProducts &&
    isFeatureOn(state, FeatureName.SplitAlcoholicAndNonAlcoholicProductsWhenCreatingOrder);
  const groups = new Map<string, StoredLine[]>();
  for (const line of lines) {
    const isAlcoholic = findSellable(products, line.productId)?.product.isAlcoholic;
    // Store "a" and number "12" give "a|12|true" for beer when alcohol is split off. When it is
    // not, the last part is the same for all lines and separates nothing. The Map keeps the order
    // of first appearance, which decides the order that comes first.
    const key = [line.storeId, line.purchaseOrderNumber, splitsAlcohol && isAlcoholic].join('|');
    groups.set(key, [...(groups.get(key) ?? []), line]);
  }
  return [...groups.values()];
}

/**
 * Lets a run fail once with a 500 after so many orders: with 1, the first is stored and the second
 * is not. The mark is cleared before the throw, so the next try goes through.
 */
function breakOff(state: State, written: number): void {
  if (state.breaksOffAfter !== written) return;
  state.breaksOffAfter = undefined;
  throw new Refusal(500);
}

/** Orders what the cart holds. Only several orders take their lines out of it; after a single one the client does. */
export function orderCart(
  request: Asked,
  remarks: CreateOrderRequest,
  canSplit: boolean,
): CreateOrderResponse {
  const { state } = request;
  const cart = cartOf(request);
  const wanted = remarks.purchaseOrders?.filter(({ orderStatus }) => orderStatus);
  // Unselected lines count too unless the cart splits by supplier. Purchase orders narrow the
  // choice only if at least one has an orderStatus.
  const lines = cart.lines.filter(
    ({ isSelected, purchaseOrderNumber }) =>
      (isSelected || !splitsBySupplier(request)) &&
      (!wanted?.length || wanted.some((entry) => entry.purchaseOrderNumber === purchaseOrderNumber)),
  );
  const shop = shopOf(request);
  const price = (some: StoredLine[]) => writeContents(some, cart.couponCode, couponsOf(request), shop);
  // All lines are checked together before the first order is written, so a refusal places nothing.
  const refusal = refusalOf(price(lines));
  if (refusal) return refusal;

  const groups = canSplit ? groupLines(request, lines, remarks) : [lines];
  const orders = groups.map((group, index) => {
    if (canSplit) breakOff(state, index);
    const [{ purchaseOrderNumber } = { purchaseOrderNumber: '' }] = group;
    const entry = wanted?.find((candidate) => candidate.purchaseOrderNumber === purchaseOrderNumber);
    // An empty purchase-order number on the line falls back to the one in the remarks; the
    // delivery day does so only when the entry has none.
    return placeOrder(request, currentOutlet(request), price(group), {
      ...remarks,
      purchaseOrderNumber: purchaseOrderNumber || remarks.purchaseOrderNumber,
      preferredDeliveryDate: entry?.preferredDeliveryDate ?? remarks.preferredDeliveryDate,
    });
  });
  // Orders from one split all carry the number of the first, which carries its own; a single order
  // has none.
  for (const order of orders) order.originalNumber = orders.length > 1 ? orders[0]?.number : undefined;
  // Must come after the loop, since price reads the coupon for each group.
  cart.couponCode = undefined;
  if (canSplit) cart.lines = cart.lines.filter((line) => !lines.includes(line));
  return { succeeded: true, order: orders[0], orders, errorCodes: [], errors: [] };
}
