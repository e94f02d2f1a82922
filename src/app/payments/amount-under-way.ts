import type { Order } from '#app/api/orders/types';
import { StorageKey } from '#app/core/config/storage-key';
import { keepReply } from '#app/core/storage/last-reply';
import { readJson } from '#app/core/storage/storage-service';
import { paymentsUnderWay } from '#app/order-history/index';

interface Started {
  number: string;
  /** In minor units, by the payment's place among those of the order. */
  amounts: Partial<Record<number, number>>;
}

/** How many orders are remembered. */
const longestList = 50;

/** An older version kept only the last order, and only in its tab. */
const startedOrders = (): Started[] =>
  [
    readJson<Started[]>(StorageKey.startedAmounts) ??
      readJson<Started>(StorageKey.startedAmounts, sessionStorage) ??
      [],
  ].flat();

const amountsOf = (orderNumber: string): Started['amounts'] =>
  startedOrders().find(({ number }) => number === orderNumber)?.amounts ?? {};

/** The server says how much a transfer was only once it has arrived. The order is as it is before the payment. */
export function noteAmount({ number, payments = [] }: Order, amount: number): void {
  const started: Started = { number, amounts: { ...amountsOf(number), [payments.length]: amount } };
  const others = startedOrders().filter((order) => order.number !== number);
  // Payments begin also where the browser is full.
  keepReply(StorageKey.startedAmounts, [...others, started].slice(-longestList));
}

/** How much is on its way for the order; null where a payment was begun elsewhere. */
export function amountUnderWay({ number, payments = [] }: Order): number | null {
  const amounts = amountsOf(number);
  const started = payments.flatMap(({ status }, place) =>
    paymentsUnderWay.includes(status) ? [amounts[place]] : [],
  );
  if (!started.length || started.includes(undefined)) return null;
  return started.reduce<number>((sum, amount = 0) => sum + amount, 0);
}
