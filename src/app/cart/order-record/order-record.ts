import { type Order, OrderStatus } from '#app/api/orders/types';
import { onOwnClock } from '#app/core/dates/server-clock';
import { isProductOf, type OrderedLine } from './ordered-line';
import type { Removal } from './removals';

/**
 * One order, from the moment it is sent until its lines have left the cart. Without `numbers` nobody knows yet
 * whether the server has it. Where the answer is lost, the list of orders tells; an order that it still lacks after a
 * minute is given up, and looked for during one more day (`LostOrder`).
 *
 * Belongs to one user and to the cart of one outlet and depot. The browser keeps it: one that the last release has
 * written lacks what is new here.
 */
export interface OrderRecord {
  userId: string;
  outletId: string;
  storeId: string;
  /** Tells orders placed without the network apart: several may wait until their lines can leave the server's cart. */
  id?: string;
  sentAt: number;
  /** Since then nobody waits for the server's answer any more. */
  lostAt?: number;
  lines: readonly OrderedLine[];
  /** The server writes more than one order for it, one after the other, and may break off between them. */
  isSeveral?: boolean;
  /** What stays in the cart belongs to the same purchase, and is ordered next with the same remarks. */
  leavesRest?: boolean;
  /** The newest orders before it; null when they could not be read. */
  earlier: readonly string[] | null;
  /** Since the server has said yes. The lines are those that the orders hold. */
  numbers?: readonly string[];
  /** Written down before the server is asked for it, so that a repetition takes nothing twice. */
  removals?: readonly Removal[];
}

/** An order, or a way to pay. */
export const isPaidWhileOrdering = (paid?: Pick<Order, 'paymentHandlingOrderPhase'> | null): boolean =>
  paid?.paymentHandlingOrderPhase === 'Checkout';

export const isSameRecord = (one: OrderRecord, other: OrderRecord): boolean =>
  one.userId === other.userId &&
  one.outletId === other.outletId &&
  one.storeId === other.storeId &&
  one.id === other.id;

const isFor = ({ purchaseOrderNumber }: Order, line: OrderedLine): boolean =>
  !line.purchaseOrderNumber || line.purchaseOrderNumber === purchaseOrderNumber;

/** Gifts and empties follow from the goods. */
const goodsOf = <Line extends Pick<OrderedLine, 'isReturnableEmpty'> & { isGift?: boolean }>(
  lines: readonly Line[] = [],
): Line[] => lines.filter(({ isGift, isReturnableEmpty }) => !isGift && !isReturnableEmpty);

const wantedOf = ({ lines }: Pick<OrderRecord, 'lines'>): readonly OrderedLine[] => {
  const goods = goodsOf(lines);
  return goods.length ? goods : lines;
};

const quantityIn = (orders: readonly Order[], line: OrderedLine): number =>
  orders
    .filter((order) => isFor(order, line))
    .flatMap(({ items = [] }: Partial<Order>) => items)
    .filter((item) => !item.isGift && isProductOf(item, line))
    .reduce((sum, { quantity }) => sum + quantity, 0);

/** An order that comes without its lines holds all that were ordered. */
export const holds = (order: Order, line: OrderedLine): boolean => {
  const { items = [] } = order as Partial<Order>;
  const isAny = line.isReturnableEmpty || !items.length;
  return isFor(order, line) && (isAny || quantityIn([order], line) > 0);
};

/** What the orders hold. Others may have put more into the cart while they were on their way. */
export function orderedLines(lines: readonly OrderedLine[], orders: readonly Order[]): OrderedLine[] {
  const sent = lines
    .filter((line) => orders.some((order) => holds(order, line)))
    .map((line) => ({ ...line, quantity: Math.max(line.quantity, quantityIn(orders, line)) }));
  const added = orders
    .flatMap(({ items }) => goodsOf(items))
    .filter((item) => !lines.some((line) => isProductOf(item, line)))
    .map(({ productId, quantity, storeId }) => ({ id: '', productId, quantity, storeId }));
  return [...sent, ...added];
}

/** On the clock of this device, as all that a record notes. */
export const createdAt = ({ createdDate }: Order): number => onOwnClock(createdDate);

/** Without the orders before it, only the clocks tell, and those of the browser may be wrong. */
const clockDifference = 15 * 60_000;

/** The latest ones come first. */
export function ordersSince(
  record: Pick<OrderRecord, 'earlier' | 'sentAt'>,
  latest: readonly Order[],
): Order[] {
  const { earlier, sentAt } = record;
  if (!earlier) {
    return latest.filter((order) => createdAt(order) > sentAt - clockDifference);
  }
  const known = latest.findIndex(({ number }) => earlier.includes(number));
  return latest.slice(0, known < 0 ? undefined : known);
}

/** Whether the order holds nothing but what was ordered with the record. */
export function holdsNoMore(order: Order, record: Pick<OrderRecord, 'lines'>): boolean {
  const lines = wantedOf(record);
  return goodsOf(order.items).every((item) =>
    lines.some((line) => isProductOf(item, line) && quantityIn([order], line) <= line.quantity),
  );
}

/** Orders since the record that hold something of it, in the order in which they were placed. */
function findCandidates(record: OrderRecord, latest: readonly Order[]): Order[] {
  const lines = wantedOf(record);
  // Without the orders before it, one that holds anything else may be an older one.
  const isOwn = (order: Order) => record.earlier !== null || holdsNoMore(order, record);
  return ordersSince(record, latest)
    .filter((order) => isOwn(order) && lines.some((line) => quantityIn([order], line)))
    .toReversed();
}

/** What the server has made of the record: one order, or one for each supplier, purchase order or truck. */
export function findOrders(record: OrderRecord, latest: readonly Order[]): Order[] {
  const candidates = findCandidates(record, latest);
  const holdAll = (orders: readonly Order[]) => !isPart(record, orders);
  const whole = candidates.find((order) => holdAll([order]));
  if (whole) return [whole];
  return holdAll(candidates) ? candidates : [];
}

/** Whether what the order holds of the record are whole lines. */
export const holdsWholeLines = (order: Order, { lines }: Pick<OrderRecord, 'lines'>): boolean =>
  lines.every((line) => [0, line.quantity].includes(quantityIn([order], line)));

/** Some of the several orders that the server was to write. To be asked once no more can come. */
export function findPart(record: OrderRecord, latest: readonly Order[]): Order[] {
  if (!record.isSeveral) return [];
  // Without the orders before it, a small one of the same morning could pass for a part.
  return findCandidates(record, latest).filter(
    (order) => record.earlier !== null || holdsWholeLines(order, record),
  );
}

/** Orders since the record that each hold all of it. */
export const ordersHoldingAll = (
  record: Pick<OrderRecord, 'earlier' | 'lines' | 'numbers' | 'sentAt'>,
  latest: readonly Order[],
): Order[] =>
  ordersSince(record, latest).filter(
    (order) =>
      !record.numbers?.includes(order.number) &&
      !isPart(record, [order]) &&
      // A clock that is a little wrong costs a warning here, not an order.
      (record.earlier !== null || createdAt(order) > record.sentAt),
  );

/** Whether something that was to be ordered is in none of the orders. */
export const isPart = (record: Pick<OrderRecord, 'lines'>, orders: readonly Order[]): boolean =>
  wantedOf(record).some((line) => quantityIn(orders, line) < line.quantity);

const anHour = 60 * 60_000;
/** A cart may stand full on another device so long after its order. */
const halfADay = 12 * anHour;

/**
 * Since when an order may come from the cart that stands there now. Regulars order the same each time: what stands in
 * a cart that was empty in between is wanted again, unless two have filled it at one time.
 */
export const filledSince = (emptyAt = 0): number => Math.max(Date.now() - halfADay, emptyAt - anHour);

/** The latest order since then that holds all that is about to be ordered, or the several of one press. */
export function findSame(
  wanted: Pick<OrderRecord, 'isSeveral' | 'lines'>,
  latest: readonly Order[],
  since: number,
): readonly Order[] {
  const lines = wantedOf(wanted);
  const recent = latest.filter(
    (order) =>
      order.status !== OrderStatus.Cancelled &&
      createdAt(order) > since &&
      lines.some((line) => holds(order, line)) &&
      // A crate that was forgotten is ordered on its own.
      holdsWholeLines(order, { lines }),
  );
  const whole = recent.find((order) => !isPart(wanted, [order]));
  if (whole) return [whole];
  return wanted.isSeveral && !isPart(wanted, recent) ? recent.toReversed() : [];
}

/** The record of what a part of its orders holds, and that of the rest, which stays in the cart. */
export function divide(record: OrderRecord, orders: readonly Order[]): [OrderRecord, OrderRecord] {
  const quantities = record.lines.map((line) => Math.min(line.quantity, quantityIn(orders, line)));
  const take = (quantityOf: (line: OrderedLine, arrived: number) => number) =>
    record.lines
      .map((line, index) => ({ ...line, quantity: quantityOf(line, quantities[index] ?? 0) }))
      .filter(({ quantity }) => quantity > 0);
  const earlier = [...orders.map(({ number }) => number), ...(record.earlier ?? [])];
  return [
    { ...record, lines: take((_, arrived) => arrived) },
    { ...record, lines: take(({ quantity }, arrived) => quantity - arrived), earlier },
  ];
}

/** Between an order and its repetition. */
const atOnce = 60_000;

const isTwin = (one: Order, other: Order): boolean => {
  const linesOf = ({ items = [] }: Partial<Order>) =>
    items.map(({ productId, quantity }) => [productId, quantity]);
  return (
    linesOf(one).length > 0 &&
    JSON.stringify(linesOf(one)) === JSON.stringify(linesOf(other)) &&
    Math.abs(createdAt(one) - createdAt(other)) < atOnce
  );
};

/** The browser itself repeats a request whose connection was cut, and the server then takes the order twice. */
export function findTwins(placed: readonly Order[], latest: readonly Order[]): Order[] {
  const isPlaced = ({ number }: Order) => placed.some((order) => order.number === number);
  // One that was taken back meanwhile may have been ordered anew.
  const left = latest.filter(isPlaced);
  return latest.filter((other) => !isPlaced(other) && left.some((order) => isTwin(order, other)));
}
