import type { LineItem } from '#app/api/carts/types';
import { StorageKey } from '#app/core/config/storage-key';
import { readJson } from '#app/core/storage/storage-service';

export type OrderedLine = Pick<LineItem, 'id' | 'productId' | 'quantity'>;

/** What was sent as an order, from then until its lines have left the cart. */
export interface OrderAttempt {
  startedAt: number;
  lines: OrderedLine[];
  /** Number of the order before it, as far as this browser has placed one. */
  previous?: string;
}

interface Stored {
  attempt?: OrderAttempt;
  latest?: string;
}

/** In the browser's storage, so that it outlives a reload and other tabs know of it. */
const read = (): Stored => readJson<Stored>(StorageKey.orderAttempt) ?? {};
const write = (stored: Stored): void => localStorage.setItem(StorageKey.orderAttempt, JSON.stringify(stored));

/** Later than this, an order with the same lines is another one. */
export const recently = 15 * 60_000;
export const isWithin = (time: number | string, span: number): boolean =>
  Math.abs(Date.now() - new Date(time).getTime()) < span;

const orderedLines = (items: readonly LineItem[]): OrderedLine[] =>
  items.map(({ id, productId, quantity }) => ({ id, productId, quantity }));

export function beginAttempt(items: readonly LineItem[]): OrderAttempt {
  const { latest } = read();
  const attempt = { startedAt: Date.now(), lines: orderedLines(items), previous: latest };
  write({ latest, attempt });
  return attempt;
}

export function openAttempt(): OrderAttempt | null {
  const { attempt } = read();
  return attempt && isWithin(attempt.startedAt, recently) ? attempt : null;
}

/** These lines are still the ones that were sent. With others, the customer wants another order. */
export const holdsAttempt = (items: readonly LineItem[]): boolean =>
  JSON.stringify(openAttempt()?.lines) === JSON.stringify(orderedLines(items));

export const notePlaced = (latest: string | undefined): void => write({ ...read(), latest });

export const endAttempt = (): void => write({ latest: read().latest });
