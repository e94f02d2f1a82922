import { endOfDay, max } from 'date-fns';
import { StorageKey } from '#app/core/config/storage-key';

const minute = 60_000;

/** So many milliseconds this device's clock is ahead. A page that opens anew has to know it before the first answer. */
const lead = (): number => Number(localStorage.getItem(StorageKey.clockLead));

/** The server has written its time after it was asked, perhaps long before a phone wakes and reads the answer. */
export function learnServerTime(written: string, askedAt: number): void {
  const time = Date.parse(written);
  if (Number.isNaN(time)) return;
  const [least, most] = [askedAt - time, Date.now() - time];
  const nearest = Math.min(Math.max(lead(), least), most);
  const learnt = Math.abs(nearest) < minute ? 0 : nearest;
  if (learnt !== lead()) localStorage.setItem(StorageKey.clockLead, String(learnt));
}

/**
 * What this device's clock shows at a moment that the server names. Many people set theirs by hand, in the wrong time
 * zone, so only this may be compared with `Date.now()`.
 */
export const onOwnClock = (moment?: string | number | null): number =>
  new Date(moment ?? '').getTime() + lead();

export const serverNow = (): Date => new Date(Date.now() - lead());

/** To ask for all that is there by now. By a slow clock, the newest may be of tomorrow. */
export const tonight = (): Date => endOfDay(max([new Date(), serverNow()]));
