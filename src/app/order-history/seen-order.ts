import { type Order, type OrderLineItem } from '#app/api/orders/types';
import { meansSameDay } from '#app/core/dates/date-reading';
import { isDateSet } from './order-dates';

/*
 * A step with an order goes out only while the order is as its user has read it: somebody else may have changed or paid
 * it since. Amounts and expected days don't count, since the server works them out anew each time.
 */

/** What people agree on in an order. */
type OrderTerms = Pick<Order, 'status' | 'deliveryDate'> & { items: readonly OrderedLine[] };

type OrderedLine = Pick<OrderLineItem, 'sku' | 'quantity' | 'deliveredQuantity' | 'isGift'>;

/** Whether an order is by now what a step would make of it. */
export const hasBecome = (now: OrderTerms, wanted: OrderTerms): boolean =>
  now.status === wanted.status && holdsSame(now.items, wanted.items) && isForSameDay(now, wanted);

/** Whether somebody has changed an order since it was read. One that has moved on is another matter. */
export const isChanged = (now: OrderTerms, seen: OrderTerms): boolean =>
  now.status === seen.status && !hasBecome(now, seen);

/** Also whether somebody has paid for it since, which matters to whoever changes it or takes it back. */
export const isChangedOrPaid = (now: Order, seen: Order): boolean =>
  isChanged(now, seen) || (now.status === seen.status && hasNewPayment(now, seen));

/** Gifts come and go by themselves, and the server may keep a line of which nothing is handed over. */
const holdsSame = (one: readonly OrderedLine[], other: readonly OrderedLine[]): boolean =>
  contentOf(one) === contentOf(other);

const contentOf = (lines: readonly OrderedLine[]): string =>
  withHandedOver({ items: lines })
    .items.filter(({ deliveredQuantity, isGift }) => !isGift && deliveredQuantity)
    .map(({ deliveredQuantity, quantity, sku }) => `${sku}:${quantity}:${deliveredQuantity}`)
    .sort()
    .join();

/**
 * An order with what its van sales man hands over. While nothing of it was handed over, the server says 0 or nothing, and
 * means what was ordered.
 */
export function withHandedOver<Held extends { items: readonly OrderedLine[] }>(order: Held): Held {
  const isHandedOver = order.items.some(({ deliveredQuantity }) => deliveredQuantity);
  const handedOver = ({ deliveredQuantity, quantity }: OrderedLine) =>
    isHandedOver ? (deliveredQuantity ?? quantity) : quantity;
  return { ...order, items: order.items.map((line) => ({ ...line, deliveredQuantity: handedOver(line) })) };
}

function isForSameDay({ deliveryDate: one }: OrderTerms, { deliveryDate: other }: OrderTerms): boolean {
  return !isDateSet(one) || !isDateSet(other) || meansSameDay(one.value, other.value);
}

const hasNewPayment = (now: Order, seen: Order): boolean =>
  (Boolean(now.isPaid) && !seen.isPaid) ||
  (now.paidTotal ?? 0) > (seen.paidTotal ?? 0) ||
  paymentsOf(now) > paymentsOf(seen);

const paymentsOf = ({ payments }: Order): number =>
  (payments ?? []).filter(({ status }) => status === 'Paid' || status === 'Authorized').length;
