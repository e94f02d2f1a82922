import { StorageKey } from '#app/core/config/storage-key';
import { readJson } from '#app/core/storage/storage-service';

/** What has become of an order in points. */
export type PointsOrderEnd =
  | { is: 'placed' }
  /** It was placed, but more points are gone than it costs: perhaps it was placed twice. */
  | { is: 'more-spent' }
  | { is: 'too-dear'; missing: number }
  | { is: 'refused'; errors: readonly string[]; codes: readonly string[] }
  | { is: 'failed' }
  /** It may still arrive, and a second one would cost the points again. */
  | { is: 'awaited' }
  /** The one before it had arrived after all, and this one was not sent. */
  | { is: 'earlier-placed' }
  /** Others spend the same points, so that the balance tells nothing. */
  | { is: 'unknown' };

/** An order in points, from the moment it leaves until the customer has read how it has ended. */
export interface PointsOrder {
  userId: string | null;
  cost: number;
  /** Before the order. */
  balance: number;
  /** Since then nobody waits for its answer. */
  lostAt?: number;
  end?: PointsOrderEnd;
  endedAt?: number;
}

/** Whoever left a result open for so long has read it: told again, it would seem to be of a new order. */
const longestNews = 3_600_000;

export const currentUser = (): string | null => localStorage.getItem(StorageKey.userId);

/** In the browser's storage, where it outlives a reload and a sign-out, for its own user. */
export const lastOrder = (): PointsOrder | null => {
  const order = readJson<PointsOrder>(StorageKey.pointsOrder);
  const isOld = Date.now() - (order?.endedAt ?? Infinity) > longestNews;
  return order?.userId === currentUser() && !isOld ? order : null;
};

/** One of which nobody knows yet how it has ended. */
export const openOrder = (): PointsOrder | null => {
  const order = lastOrder();
  return order?.end ? null : order;
};

export const keepOrder = (order: PointsOrder): void =>
  localStorage.setItem(StorageKey.pointsOrder, JSON.stringify(order));

export const strikeOffOrder = (): void => localStorage.removeItem(StorageKey.pointsOrder);
