import type {
  Cart,
  CreateOrderRequest,
  LineItem,
  OfflineOrder,
  OfflineOrderRequest,
  OfflineOutletOrders,
} from '#app/api/carts/types';
import type { FulfillmentCenter } from '#app/api/fulfillment-centers/types';
import type { Order } from '#app/api/orders/types';
import { packagePrice, usualPrice } from '#app/core/quantity/line-cost';
import { hasNewPrice } from '../errors/line-errors';
import { findOrders, holdsNoMore, type OrderRecord } from '../order-record/order-record';
import { linesToOrder, toOrderedLine } from '../order-record/ordered-line';
import { type OfflinePricing, priceOffline, withOnly } from './offline-cart';

export interface Departure {
  at: number;
  /** The newest orders before it; null when they could not be read. */
  earlier: readonly string[] | null;
  /** Since then nobody waits for the server's answer any more. */
  lostAt?: number;
}

export interface WaitingLine extends LineItem {
  /** What one package cost in the catalogue when the line was ordered. */
  usualPrice?: number;
}

/** An order placed without the network, until the server's answer has been dealt with. */
export interface WaitingOrder extends OfflineOrder {
  id: string;
  userId: string;
  outletId: string;
  outletName: string;
  keptAt: string;
  /** What the order costs, as far as its customer knows. */
  total?: number;
  /** What the order costs by now, where that is more and its customer is asked. */
  newTotal?: number;
  lines: readonly WaitingLine[];
  /** Written down before it leaves; gone again once it is certain that the server does not have it. */
  departure?: Departure;
  /** It did not arrive, and goes out again. It may come all the same. */
  givenUp?: Departure;
  /** How often the server could not take it. */
  failures?: number;
  /** Its day can't be had any more. These can; while there are some, the customer has to choose. */
  days?: readonly string[];
  /**
   * The same has been ordered since, or others have taken its lines out of the server's cart and may have ordered them.
   * So the customer is asked. False once he has said that it shall go.
   */
  isMissed?: boolean;
}

/** The orders of one outlet, as the browser keeps them. */
export interface WaitingOutlet {
  outletId: string;
  orders: readonly Omit<WaitingOrder, 'outletId'>[];
}

export const ordersOf = (queue: readonly WaitingOutlet[]): WaitingOrder[] =>
  queue.flatMap(({ outletId, orders }) => orders.map((order) => ({ ...order, outletId })));

export const asQueue = (orders: readonly WaitingOrder[]): WaitingOutlet[] => {
  const outletIds = [...new Set(orders.map(({ outletId }) => outletId))];
  const sorted = outletIds.flatMap((outletId) => orders.filter((order) => order.outletId === outletId));
  const numbered = sorted.map((order, index) => ({ ...order, offlineOrderId: index + 1 }));
  return outletIds.map((outletId) => ({
    outletId,
    orders: numbered.filter((order) => order.outletId === outletId),
  }));
};

/** Leaves out the product of the catalogue, which would double the size of the line. */
function toWaitingLine(line: LineItem): WaitingLine {
  const salePrice = packagePrice(line);
  // Where a new price waits to be read, the catalogue has it already.
  const before = hasNewPrice(line) ? salePrice : usualPrice(line);
  return { ...line, product: undefined, pricedQuantity: undefined, salePrice, usualPrice: before };
}

interface Ordered {
  /** All depots of the outlet, first the one in force. */
  depots: readonly FulfillmentCenter[];
  isSplitBySupplier: boolean;
  outletId: string;
  pricing: OfflinePricing;
  request: OfflineOrderRequest;
  userId: string;
}

/** One order for each depot, since a request names a single one for all its lines. */
export function writeOrders(cart: Cart, ordered: Ordered): WaitingOrder[] {
  const { depots, isSplitBySupplier, outletId, pricing, request, userId } = ordered;
  const lines = linesToOrder(cart, isSplitBySupplier);
  const storeOf = ({ storeId }: LineItem) => (isSplitBySupplier && storeId) || depots[0]?.storeId;
  return [...new Set(lines.map(storeOf))].map((storeId) => {
    const depot = depots.find((other) => other.storeId === storeId);
    const items = lines.filter((line) => storeOf(line) === storeId);
    return {
      id: crypto.randomUUID(),
      userId,
      outletId,
      outletName: cart.outletName,
      keptAt: new Date().toISOString(),
      total: priceOffline(withOnly(cart, items), pricing).total,
      offlineOrderId: 0,
      items: items.map(({ quantity, sku }) => ({ quantity, sku })),
      storeId,
      fulfillmentCenterId: depot?.id,
      fulfillmentCenterName: depot?.name,
      orderRequests: request,
      lines: items.map(toWaitingLine),
    };
  });
}

/** The server asks for both texts. The checkout may ask for neither, and an older release kept none. */
export const completeRequest = (
  { paymentMethod, purchaseOrderNumber, ...request }: CreateOrderRequest,
  usualMethod = '',
): OfflineOrderRequest => ({
  ...request,
  paymentMethod: paymentMethod || usualMethod,
  purchaseOrderNumber: purchaseOrderNumber ?? '',
});

/** What the server hears of it: one order, so that the answer is about this one. */
export const toRequest = (order: WaitingOrder): OfflineOutletOrders[] => [
  {
    outletId: order.outletId,
    orders: [
      {
        offlineOrderId: order.offlineOrderId,
        items: order.items,
        storeId: order.storeId,
        fulfillmentCenterId: order.fulfillmentCenterId,
        fulfillmentCenterName: order.fulfillmentCenterName,
        orderRequests: completeRequest(order.orderRequests),
      },
    ],
  },
];

/** Only the customer can say how it goes on. */
export const needsCustomer = ({ days, isMissed, newTotal }: WaitingOrder): boolean =>
  Boolean(days ?? (isMissed || newTotal));

const isPartOf = (one: WaitingOrder, other: WaitingOrder): boolean =>
  one.lines.every(({ productId, quantity }) =>
    other.lines.some((line) => line.productId === productId && line.quantity >= quantity),
  );

/** In the list of orders, one could pass for the other. */
export const isAlike = (one: WaitingOrder, other: WaitingOrder): boolean =>
  one.outletId === other.outletId && (isPartOf(one, other) || isPartOf(other, one));

export const toRecord = ({ departure, lines, outletId, storeId = '', userId }: WaitingOrder): OrderRecord => {
  const { at = 0, earlier = null } = departure ?? {};
  return { userId, outletId, storeId, sentAt: at, lines: lines.map(toOrderedLine), earlier };
};

/** What the server has made of an order that has left; a larger one is a colleague's. */
export function findArrived(order: WaitingOrder, latest: readonly Order[]): Order[] {
  const record = toRecord(order);
  const isOwn = (other: Order) => record.earlier?.includes(other.number) || holdsNoMore(other, record);
  return findOrders(record, latest.filter(isOwn));
}
