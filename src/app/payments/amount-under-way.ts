import type { Order } from '#app/api/orders/types';
import { StorageKey } from '#app/core/config/storage-key';
import { readJson } from '#app/core/storage/storage-service';
import { paymentsUnderWay } from '#app/order-history/index';

interface Started {
  number: string;
  /** In minor units, by the payment's place among those of the order. */
  amounts: Partial<Record<number, number>>;
}

/** How many orders are remembered. */
const longestList = 50;

/** By the order's number. An older version kept only the last order, and only in its tab. */
function startedAmounts(): Map<string, Started['amounts']> {
  const all = new Map<string, Started['amounts']>();
  const kept = [localStorage, sessionStorage].flatMap(
    (storage) => readJson<Started | Started[]>(StorageKey.startedAmounts, storage) ?? [],
  );
  for (const { number, amounts } of kept) all.set(number, { ...all.get(number), ...amounts });
  return all;
}

/** The server says how much a transfer was only once it has arrived. The order is as it is before the payment. */
export function noteAmount({ number, payments = [] }: Order, amount: number): void {
  const all = startedAmounts();
  const amounts = { ...all.get(number), [payments.length]: amount };
  all.delete(number);
  const orders = [...all.set(number, amounts)].slice(-longestList);
  const text = JSON.stringify(orders.map(([number, amounts]): Started => ({ number, amounts })));
  try {
    localStorage.setItem(StorageKey.startedAmounts, text);
    sessionStorage.removeItem(StorageKey.startedAmounts);
  } catch {
    // The browser is full, and its tab has room of its own.
    sessionStorage.setItem(StorageKey.startedAmounts, text);
  }
}

/** How much is on its way for the order; null where a payment was begun elsewhere. */
export function amountUnderWay({ number, payments = [] }: Order): number | null {
  const amounts = startedAmounts().get(number) ?? {};
  const started = payments.flatMap(({ status }, place) =>
    paymentsUnderWay.includes(status) ? [amounts[place]] : [],
  );
  if (!started.length || started.includes(undefined)) return null;
  return started.reduce<number>((sum, amount = 0) => sum + amount, 0);
}
