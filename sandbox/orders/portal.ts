/*
 * Serves an order to those who deliver it, and works out what it becomes when lines are changed or
 * handed over. Reading goes from the state's orders, through a lookup or a search, to copies whose
 * pieces are turned into packages. Changing goes the other way: packages become pieces, the cart's
 * code prices them, and a new order is returned while the given one keeps its lines and amounts.
 * Storing that result is left to the caller.
 */
import type {
  DistributorOrderSearchCriteria,
  DistributorOrderSearchResult,
  OrderLineChange,
} from '#app/api/distributor/types';
import type { Order, OrderStatus } from '#app/api/orders/types';
import { writeContents } from '../cart/contents.ts';
import { pricingShop } from '../cart/lines.ts';
import { findSellable, priceOf } from '../catalog/stock.ts';
import { storeSettingsOf } from '../context.ts';
import { type ApiRequest, Refusal } from '../routes.ts';
import type { State } from '../state.ts';
import { searchOrders } from './search.ts';
import { orderedContents, packagesOf } from './write.ts';

/** Portals count packages, where customers' orders hold pieces. */
export function forPortal(order: Order): Order {
  // Needs an order whose lines still hold pieces: run on its own result, it would divide by the
  // package size a second time.
  const items = order.items.map((line) => {
    const quantity = packagesOf(line, line.quantity);
    // An original quantity that is missing stays missing, and 0 stays 0. With 12 pieces to a
    // package, 36 becomes 3.
    const originalQuantity = line.originalQuantity && packagesOf(line, line.originalQuantity);
    // A delivered quantity is in packages already, so it is taken undivided. Without one, the
    // ordered packages stand in for it.
    return { ...line, quantity, originalQuantity, deliveredQuantity: line.deliveredQuantity ?? quantity };
  });
  // Sums delivered packages, not ordered ones: a line of 5 with 3 delivered adds 3.
  return { ...order, items, itemsQuantity: items.reduce((sum, line) => sum + line.deliveredQuantity, 0) };
}

/** One page of a portal's list, as it asks for it. */
export function searchPortal(
  orders: Order[],
  criteria: Omit<DistributorOrderSearchCriteria, 'fulfillmentCenterIds'>,
): DistributorOrderSearchResult {
  const isBonusPointsOrder = criteria.isBonusPointsOrder ?? undefined;
  // Statuses and the total count describe the whole search, so they pass through unchanged. Only
  // the orders of the page are converted.
  const { orders: found, ...others } = searchOrders(orders, { ...criteria, isBonusPointsOrder });
  return { ...others, totalCount: others.totalCount ?? 0, orders: found.map(forPortal) };
}

/**
 * A caller whose order id is not in the path passes it as the second argument. What comes back is
 * the stored order itself, so writing to it changes the state.
 */
export function portalOrder({ path, state }: ApiRequest<unknown>, id = path['orderId']): Order {
  const order = state.orders.find((other) => other.id === id);
  if (!order) throw new Refusal(404);
  return order;
}

/** The order that a request names, for a step that it can take only once. */
export function portalOrderIn(request: ApiRequest<unknown>, ...statuses: OrderStatus[]): Order {
  // An unknown order ends here with 404, before its status is looked at.
  const order = portalOrder(request);
  // A repeated request is refused once the first has moved the order to a status outside the list.
  if (!statuses.includes(order.status)) {
    throw new Refusal(400, 'Requested order cannot be updated in current status');
  }
  return order;
}

/** What an order would be with these lines. Gifts come by themselves. */
export function withLines(state: State, order: Order, changes: readonly OrderLineChange[]): Order {
  // The new lines come from the changes alone, so an ordered line that no change names is gone as
  // well. A gift, an unknown sku and a quantity of 0 yield no line.
  const lines = changes.flatMap(({ isGift, lineItemId, quantity, sku }) => {
    const known = order.items.find(({ id }) => id === lineItemId);
    const sellable = findSellable(Object.values(state.products), sku ?? '', 'sku');
    if (isGift || !sellable || !quantity) return [];
    const { product, unit } = sellable;
    // A known line keeps its id, by which the old and the new order are compared later. A new one
    // takes the next number of the state, even if the result is only looked at. Three packages of
    // 12 are stored as 36 pieces; a package size of 0 or none counts as 1.
    return {
      id: lineItemId ?? `l-${++state.createdLines}`,
      productId: (unit ?? product).id,
      packageTypeQel: known?.packageTypeQel,
      storeId: order.storeId ?? '',
      purchaseOrderNumber: '',
      quantity: quantity * (product.packageSize || 1),
      isSelected: true,
      seenPrice: priceOf(sellable),
    };
  });
  const { taxRate = 0 } = storeSettingsOf(state, order.storeId ?? '');
  // An order that was written without tax stays without it, whatever the store's rate is now.
  const shop = { ...pricingShop(state.products, state.country), taxRate: order.taxTotal ? taxRate : 0 };
  // Items and amounts are replaced, while id, status and coupons stay. Only the first coupon is
  // priced in.
  return { ...order, ...orderedContents(writeContents(lines, order.coupons?.[0], state.coupons, shop)) };
}

/** The customer still sees what he has ordered, also of products that were taken out, and nothing of those added. */
export function withOriginals({ items: before }: Order, changed: Order): Order {
  const items = changed.items.map((line) => {
    // Lines are matched by id. One that went from 24 to 12 gets the original quantity 24, and an
    // added one gets 0.
    const ordered = before.find(({ id }) => id === line.id)?.quantity ?? 0;
    return line.isGift || ordered === line.quantity ? line : { ...line, originalQuantity: ordered };
  });
  // A line taken out comes back with nothing to pay and its old quantity as the original. Gifts
  // are left out, as nobody ordered them.
  const takenOut = before
    .filter(({ id, isGift }) => !isGift && !changed.items.some((line) => line.id === id))
    .map((line) => ({
      ...line,
      quantity: 0,
      originalQuantity: line.quantity,
      extendedPrice: 0,
      unitCurrent: line.unitCurrent && { ...line.unitCurrent, quantity: 0 },
    }));
  return { ...changed, items: [...items, ...takenOut] };
}

/**
 * The part of an order's total that depends on its lines: goods and deposits, less the empties
 * given back.
 */
const costOf = ({
  emptiesDepositTotal = 0,
  emptiesReturnTotal = 0,
  extendedPriceTotal,
}: Pick<Order, 'emptiesDepositTotal' | 'emptiesReturnTotal' | 'extendedPriceTotal'>): number =>
  extendedPriceTotal + emptiesDepositTotal - emptiesReturnTotal;

/** The lines stay as they were ordered; what a van sales man hands over stands beside them. */
export function withDelivered(state: State, order: Order, changes: readonly OrderLineChange[]): Order {
  // Quantities in the changes are packages, and the placed price is multiplied by them: 3 at 10
  // are invoiced as 30. Lines that are not named, or named with 0, drop out.
  const known = order.items.flatMap((line) => {
    const handedOver = changes.find(({ lineItemId }) => lineItemId === line.id)?.quantity;
    const invoiceExtendedPrice = (line.placedPrice ?? 0) * (handedOver ?? 0);
    return handedOver ? [{ ...line, deliveredQuantity: handedOver, invoiceExtendedPrice }] : [];
  });
  // What was not on the order is priced as a new line. Its pieces are turned back into packages as
  // delivered, and its ordered quantity becomes 0.
  const added = withLines(
    state,
    order,
    changes.filter(({ lineItemId }) => !order.items.some(({ id }) => id === lineItemId)),
  ).items.map((line) => ({ ...line, deliveredQuantity: packagesOf(line, line.quantity), quantity: 0 }));
  const items = [...known, ...added];
  // Each amount is taken per package and multiplied by the packages delivered.
  const sum = (amountOf: (line: Order['items'][number]) => number | undefined) =>
    items.reduce((total, line) => total + (amountOf(line) ?? 0) * (line.deliveredQuantity ?? 0), 0);
  // Returned empties are kept out of the goods, since they are subtracted on their own.
  const extendedPriceTotal = sum((line) => (line.isReturnableEmpty ? 0 : line.placedPrice));
  const discounts = sum(({ discountAmount }) => discountAmount);
  const amounts = {
    subTotal: extendedPriceTotal + discounts,
    extendedPriceTotal,
    discountTotal: discounts + (order.couponDiscountAmount ?? 0),
    emptiesDepositTotal: sum((line) => (line.isGift ? 0 : line.emptiesDeposit)),
    emptiesReturnTotal: sum((line) => (line.isReturnableEmpty ? line.placedPrice : 0)),
  };
  // Swaps the old cost of the lines for the new one and keeps whatever else the total contains. A
  // total of 130 with lines of 100 becomes 110 when the delivered lines cost 80.
  return { ...order, items, ...amounts, total: order.total - costOf(order) + costOf(amounts) };
}
