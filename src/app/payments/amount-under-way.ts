import { StorageKey } from '#app/core/config/storage-key';
import { readJson } from '#app/core/storage/storage-service';

interface Started {
  number: string;
  /** In minor units. */
  amount: number;
}

/** The server says how much a transfer was only once it has arrived. */
export const noteAmount = (number: string, amount: number): void => {
  const started: Started = { number, amount };
  sessionStorage.setItem(StorageKey.startedAmount, JSON.stringify(started));
};

/** How much the payment comes to that this tab has begun for the order; null where it was begun elsewhere. */
export function amountUnderWay(orderNumber: string): number | null {
  const started = readJson<Started>(StorageKey.startedAmount, sessionStorage);
  return started?.number === orderNumber ? started.amount : null;
}
