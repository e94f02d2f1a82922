import { StorageKey } from '#app/core/config/storage-key';

/** Says of an order that the last press in this browser has placed it alone, to be paid at the checkout. */
export const isJustPlaced = (orderNumber: string): boolean =>
  localStorage.getItem(StorageKey.orderToBePaid) === orderNumber;

/** Each press takes the place of the one before; one that leaves nothing to pay at the checkout says so by null. */
export function noteLastPress(orderNumber: string | null): void {
  if (orderNumber === null) localStorage.removeItem(StorageKey.orderToBePaid);
  else localStorage.setItem(StorageKey.orderToBePaid, orderNumber);
}
