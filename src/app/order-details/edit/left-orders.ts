import { StorageKey } from '#app/core/config/storage-key';
import { keptWork } from '#app/core/session/kept-work';
import type { LineChanges } from './line-changes';

interface LeftOrder {
  id: string;
  number: string;
  changes: LineChanges;
  /** The delivery day that a distributor has picked, or null. Customers' own orders have none. */
  day?: Date | null;
}

const kept = keptWork<readonly LeftOrder[]>(StorageKey.unsavedOrders);

/**
 * Orders that somebody was changing when his session ran out, when their customer changed them too, or that he left while
 * they were being saved. The page opens the last one again, and each dialog goes on.
 */
export const leftOrders = {
  /** The last one that was left stands last. */
  find: (): readonly LeftOrder[] => kept.find() ?? [],

  keep(order: LeftOrder): void {
    leftOrders.take(order.id);
    kept.keep([...leftOrders.find(), order]);
  },

  /** Hands the changes of an order over to whoever goes on with them. */
  take(id: string): LeftOrder | undefined {
    const orders = leftOrders.find();
    const others = orders.filter((order) => order.id !== id);
    kept.keep(others.length ? others : null);
    return orders.find((order) => order.id === id);
  },
};
