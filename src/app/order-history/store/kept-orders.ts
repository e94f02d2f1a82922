import { addDays, format } from 'date-fns';
import { StorageKey } from '#app/core/config/storage-key';
import { today } from '#app/core/dates/date-reading';
import { isAppOnline } from '#app/core/settings/app-mode';

/*
 * The list of earlier orders that the background worker keeps for a time without the network. It knows the reply to the
 * last question only, and the question names a day.
 */

export const dayOf = (date: Date): string => format(date, 'yyyy/MM/dd');
/** The server's days end in universal time: west of Greenwich it is tomorrow there by the evening. */
export const tomorrow = (): string => dayOf(addDays(today(), 1));
export const readKeptDay = (): string | null => localStorage.getItem(StorageKey.ordersKeptOn);

/** Its news is read a moment later, and the page may be closed by then. */
export function outdateKeptOrders(): void {
  if (isAppOnline()) localStorage.setItem(StorageKey.areKeptOrdersOld, 'true');
}

export function noteKept(day: string): void {
  localStorage.setItem(StorageKey.ordersKeptOn, day);
  if (isAppOnline()) localStorage.removeItem(StorageKey.areKeptOrdersOld);
}

/** A start reads the list once a day in case the network goes, after news, and always where it has gone. */
export const arePreviousOrdersDue = (): boolean =>
  !isAppOnline() ||
  readKeptDay() !== tomorrow() ||
  localStorage.getItem(StorageKey.areKeptOrdersOld) !== null;
