/*
 * Holds the sandbox's orders and plays their life after the cart: search, editing, cancelling,
 * delivery, rating, deletion, statistics and exports. Requests reach orders in two ways:
 * outletOrders sees the current outlet only, ownOrders sees every outlet of the user, and
 * findOrder builds on the latter. The stored order objects are shared and changed in place, so a
 * status set by one route decides what the next one allows. Where lines or prices matter, the work
 * goes through the cart's pricing and editing functions.
 */
import { deliveryOperations, groupAccountOperations, orderOperations } from '#app/api/orders/operations';
import { type Order, OrderStatus, type Period } from '#app/api/orders/types';
import { addLines, replaceLines, settleLines } from '../cart/edit.ts';
import { cartOf, shopOf } from '../cart/answer.ts';
import { writeContents } from '../cart/contents.ts';
import { type Asked, currentOutlet, minorUnits } from '../context.ts';
import type { Place } from '../countries/place.ts';
import { bulkOrderSheet, pdf, workbook } from '../files.ts';
import { lowRatingReasons, partialDeliveryReasons, rejectionReasons } from '../orders/reasons.ts';
import { deliveredStatistics, extendedStatistics, statisticsByDay } from '../orders/statistics.ts';
import { endPayment, hasFailedPayment } from '../payments/attempts.ts';
import { ordersWithin, searchOrders } from '../orders/search.ts';
import { type Ordering, seedPastOrders } from '../orders/seed.ts';
import { orderedContents, setStatus } from '../orders/write.ts';
import { type ApiRequest, type ApiRoute, on, Refusal } from '../routes.ts';
import { sayTo } from './settings.ts';

export interface OrdersState {
  /** The latest first. */
  orders: Order[];
  /** A cart may be restored from deleted orders. */
  deletedOrders: Order[];
  /** The number of the last one. */
  placedOrders: number;
  /** Where a cart becomes several orders, the server writes so many of the next ones, and then it breaks off. */
  breaksOffAfter?: number;
  /** Servers that do not simply forget a deleted order refuse to name it, answer with nothing, or call it cancelled. */
  deletedOrdersAre?: 'refused' | 'nothing' | 'cancelled';
}

/**
 * The optional switches stay unset here, so a fresh sandbox neither breaks off between orders nor
 * remembers a deleted order when it is asked for by number.
 */
export const seedOrders = (place: Place, seeded: Ordering): OrdersState => ({
  orders: seedPastOrders(place, seeded),
  deletedOrders: [],
  placedOrders: 1100,
});

export const periodOf = ({ query }: { query: URLSearchParams }): Period => ({
  startDate: query.get('startDate') ?? undefined,
  endDate: query.get('endDate') ?? undefined,
});

const outletOrders = (request: Asked): Order[] => {
  const { id } = currentOutlet(request);
  return request.state.orders.filter(({ outletId }) => outletId === id);
};

/** The orders of every outlet that the user orders for. */
export const ownOrders = ({ state, account }: Asked): Order[] => {
  // A user without a contact or outlets gets an empty list, and so no orders at all; findOrder
  // then answers 404.
  const outletIds = (account.user.contact?.outlets ?? []).map(({ id }) => id);
  return state.orders.filter(({ outletId }) => outletIds.includes(outletId));
};

/**
 * The key may be an id or an order number, so routes can pass whichever they have. The default
 * also applies when a caller passes undefined, and then the orderId of the path is used.
 */
export function findOrder(request: ApiRequest<unknown>, key = request.path['orderId'] ?? ''): Order {
  const order = ownOrders(request).find(({ id, number }) => id === key || number === key);
  if (!order) throw new Refusal(404);
  return order;
}

/**
 * The end itself no longer counts as open. An end that cannot be read as a date gives NaN, and
 * since no comparison with NaN holds, the order counts as closed.
 */
const isOpenUntil = (end = ''): boolean => new Date(end).getTime() > Date.now();

/** The lines as they would be ordered again; what came for free is earned anew. */
export const linesOf = ({ items }: Order) =>
  items
    .filter(({ isGift }) => !isGift)
    .map(({ productId, quantity, storeId }) => ({ productId, quantity, storeId }));

/** Customers answer once for what is at their door. */
function orderAtDoor(request: ApiRequest<{ orderId: string }>): Order {
  const order = findOrder(request, request.body.orderId);
  // Confirming and rejecting both move the order out of OnTheWay, so a second answer ends in the
  // 400 below.
  if (order.status === OrderStatus.OnTheWay) return order;
  throw new Refusal(400, 'Order delivery cannot be confirmed in current order status');
}

const deliver = (order: Order, isDeliveredInFull: boolean): void => {
  setStatus(order, OrderStatus.ConfirmedDelivery);
  order.isDeliveredInFull = isDeliveredInFull;
};

export const orderRoutes: ApiRoute[] = [
  on(orderOperations.searchOrders, (request) => searchOrders(outletOrders(request), request.body)),
  on(orderOperations.getLatestOrders, (request) =>
    ordersWithin(outletOrders(request), periodOf(request)).slice(
      0,
      Number(request.query.get('pageSize') ?? 10),
    ),
  ),
  on(orderOperations.getLatestOrdersByStatus, (request) => outletOrders(request).filter(hasFailedPayment)),
  on(orderOperations.getDeliveredOrdersStatistics, (request) =>
    deliveredStatistics(ordersWithin(outletOrders(request), periodOf(request))),
  ),
  on(orderOperations.getExtendedOrderStatistics, (request) =>
    extendedStatistics(ordersWithin(outletOrders(request), periodOf(request))),
  ),
  on(orderOperations.getOrderByNumber, (request) => {
    const { deletedOrders, deletedOrdersAre } = request.state;
    // This has to come before findOrder, which would answer 404 once the order has left the list.
    // With 'cancelled' neither case applies, and the order is found below, since deleteOrder left
    // it in place.
    if (deletedOrders.some(({ number }) => number === request.path['orderNumber'])) {
      if (deletedOrdersAre === 'refused') throw new Refusal(400);
      if (deletedOrdersAre === 'nothing') return null as never;
    }
    const order = findOrder(request, request.path['orderNumber']);
    // Milliseconds left to cancel: 90000 when the window ends in a minute and a half. A missing
    // end date counts from 1970, so the result is negative and becomes 0.
    const left = new Date(order.cancelEndDate ?? 0).getTime() - Date.now();
    // The limit goes into a copy, because it is true only for this moment and must not stick to
    // the stored order.
    return { ...order, orderCancellationTimeLimit: Math.max(0, left) };
  }),
  on(orderOperations.getOrdersByOriginalNumber, (request) =>
    ownOrders(request).filter(({ originalNumber, number }) =>
      [originalNumber, number].includes(request.path['originalNumber']),
    ),
  ),
  on(orderOperations.searchOrdersByNumbers, (request) =>
    ownOrders(request).filter(({ number }) => request.body.includes(number)),
  ),
  on(orderOperations.cancelOrder, (request) => {
    const order = findOrder(request);
    // Both must hold: the order is still in Received and its window is open. A late attempt is
    // answered with succeeded false, not with an error status as in editOrder.
    if (order.status !== OrderStatus.Received || !isOpenUntil(order.cancelEndDate)) {
      return {
        succeeded: false,
        errors: ['Order delivery cannot be confirmed in current order status'],
      };
    }
    setStatus(order, OrderStatus.Cancelled, 'customer');
    order.cancelReason = request.query.get('cancelReason') ?? undefined;
    return { succeeded: true, errors: [] };
  }),
  on(orderOperations.editOrder, (request) => {
    const order = findOrder(request);
    if (order.status !== OrderStatus.Received || !isOpenUntil(order.editEndDate)) throw new Refusal(400);
    const lines = settleLines(request, request.body.items, []);
    // The edited order keeps its first coupon, so discounts are worked out again for the new
    // lines.
    const changes = orderedContents(
      writeContents(lines, order.coupons?.[0], request.state.coupons, shopOf(request)),
    );
    // Without saveOrder this is a preview: the changes land in a copy and the stored order stays
    // as it was. With it, the stored order is overwritten and returned.
    return request.body.saveOrder ? Object.assign(order, changes) : { ...order, ...changes };
  }),
  on(orderOperations.rejectOrderByCustomer, (request) => {
    setStatus(orderAtDoor(request), OrderStatus.Cancelled);
    return {};
  }),
  on(orderOperations.confirmOrderDeliveryByCustomer, (request) => {
    const { isDeliveredInFull, items } = request.body;
    const order = orderAtDoor(request);
    // Returnable empties are skipped, so they get no delivered quantity.
    for (const line of order.items.filter(({ isReturnableEmpty }) => !isReturnableEmpty)) {
      // The same product can be on the order twice, once paid and once as a gift, so both fields
      // must match. A line without isGift counts as false.
      const received = items?.find(
        (item) => item.productId === line.productId && item.isGift === (line.isGift ?? false),
      );
      // Lines that the customer says nothing about count as fully delivered, in packages: 40
      // pieces in packages of 20 give 2. A reported 0 is kept, because only a missing value falls
      // back. A packageSize of 0 or none divides by 1.
      line.deliveredQuantity = received?.quantity ?? line.quantity / (line.packageSize || 1);
    }
    deliver(order, isDeliveredInFull);
    return {};
  }),
  on(orderOperations.confirmOrderDelivery, (request) => {
    const order = findOrder(request);
    // The flags arrive as text, so only 'true' counts; the text 'false' would be truthy without
    // the comparison. Unlike the customer's route, this one does not ask for OnTheWay.
    deliver(order, request.body.isDeliveredInFull === 'true');
    order.isDeliveredOnTime = request.body.isDeliveredOnTime === 'true';
    return { succeeded: true };
  }),
  on(orderOperations.addRatingReason, (request) => {
    const { orderId, rating, isOrderRated } = request.body;
    Object.assign(findOrder(request, orderId), { rating, isOrderRated });
    return true;
  }),
  on(orderOperations.getReason, (request) => {
    const say = sayTo(request);
    return lowRatingReasons.map((reason) => ({ reason: say(reason) }));
  }),
  on(orderOperations.getCustomerOrderRejectionReasons, rejectionReasons),
  on(orderOperations.getOrderPartialDeliveryReasons, partialDeliveryReasons),
  on(orderOperations.closeInformationBanner, (request) => {
    findOrder(request, request.body.orderNumber).isInformationBannerClosed = true;
    return {};
  }),
  on(orderOperations.reportOrderIssue, () => ({})),
  on(orderOperations.addItemsToCart, (request) => addLines(request, linesOf(findOrder(request)))),
  on(orderOperations.replaceItemsInCart, (request) => replaceLines(request, linesOf(findOrder(request)))),
  on(orderOperations.deleteOrder, (request) => {
    const { state } = request;
    const order = findOrder(request, request.path['orderNumber']);
    // In 'cancelled' mode the order stays in the list under its new status; otherwise it leaves
    // it. Either way it is kept in deletedOrders, where restoring the cart looks first.
    if (state.deletedOrdersAre === 'cancelled') setStatus(order, OrderStatus.Cancelled);
    else state.orders = state.orders.filter((other) => other !== order);
    state.deletedOrders.push(order);
    return {};
  }),
  on(orderOperations.restoreCartFromDeletedOrder, (request) => {
    // The order may be deleted before or after its cart is asked for.
    const { orderNumber } = request.path;
    const deleted = request.state.deletedOrders.find(({ number }) => number === orderNumber);
    const order = deleted ?? findOrder(request, orderNumber);
    // An order without coupons sets this to undefined, so a code that the cart had before does not
    // carry over.
    cartOf(request).couponCode = order.coupons?.[0];
    return replaceLines(request, linesOf(order));
  }),
  on(orderOperations.cancelUnfinishedPayments, (request) => {
    const order = findOrder(request, request.query.get('orderNumber') ?? '');
    endPayment(order, request.state.startedAmounts, 'Cancelled');
    return {};
  }),
  on(orderOperations.exportOrder, (request) => {
    const { number, items } = findOrder(request);
    // Prices are stored in minor units: 1250 is written as 12.5 where there are 100 to the main
    // unit. A line without a price is written as 0.
    const rows = items.map(({ sku, name, quantity, extendedPrice = 0 }) => [
      sku,
      name,
      quantity,
      extendedPrice / minorUnits(request.state),
    ]);
    // Any format other than 'pdf' gives a workbook. Only the PDF carries the order number, as its
    // first row.
    return request.path['format'] === 'pdf' ? pdf([[number], ...rows]) : workbook([['SKU', 'Name'], ...rows]);
  }),
  on(orderOperations.getTemplate, () => ({ templateUrl: bulkOrderSheet.path })),
  on(orderOperations.exportFile, ({ body }) => pdf(body.map(({ FilePathUrl }) => [FilePathUrl]))),
  on(deliveryOperations.exportDelivery, (request) => {
    const deliveries = ownOrders(request).flatMap((order) => order.deliveries ?? []);
    const delivery = deliveries.find(({ id }) => id === request.path['deliveryId']);
    if (!delivery) throw new Refusal(404);
    const rows = delivery.items.map(({ product, quantity }) => [
      product?.sku ?? '',
      product?.name ?? '',
      quantity,
    ]);
    return workbook([['SKU', 'Name', 'Quantity'], ...rows]);
  }),
  on(groupAccountOperations.searchOrders, (request) => {
    const { outletIds, ...criteria } = request.body;
    // No outlet ids means all outlets of the user. Ids of other outlets add nothing, because
    // ownOrders has already left their orders out.
    const orders = ownOrders(request).filter(
      ({ outletId }) => !outletIds.length || outletIds.includes(outletId),
    );
    return searchOrders(orders, criteria);
  }),
  on(groupAccountOperations.getOrdersStatistics, (request) => {
    const { skip, take, ...period } = request.body;
    const rows = statisticsByDay(ordersWithin(ownOrders(request), period));
    // The total is taken before the cut: of 23 days, skip 20 and take 10 give the last 3 rows and
    // a totalCount of 23.
    return { totalCount: rows.length, statistics: rows.slice(skip, skip + take) };
  }),
];
