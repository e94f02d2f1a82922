import { StorageKey } from '#app/core/config/storage-key';

const minute = 60_000;

/** So many milliseconds this device's clock is ahead. A page that opens anew has to know it before the first answer. */
const lead = (): number => Number(localStorage.getItem(StorageKey.clockLead));

/**
 * The server writes its time soon after it was asked, perhaps long before a phone wakes and reads the answer. What is
 * known stays as long as it may be right.
 */
export function learnServerTime(written: string, askedAt: number): void {
  const time = Date.parse(written);
  const isRight = lead() >= askedAt - time && lead() <= Date.now() - time;
  if (Number.isNaN(time) || isRight) return;
  const learnt = askedAt - time;
  try {
    localStorage.setItem(StorageKey.clockLead, String(Math.abs(learnt) < minute ? 0 : learnt));
  } catch {
    // The answer itself must not fail where the browser is full.
  }
}

/**
 * What this device's clock shows at a moment that the server names. Many people set theirs by hand, in the wrong time
 * zone, so only this may be compared with `Date.now()`.
 */
export const onOwnClock = (moment?: string | number | null): number =>
  new Date(moment ?? '').getTime() + lead();

export const serverNow = (): Date => new Date(Date.now() - lead());
