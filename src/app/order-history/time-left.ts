import { onOwnClock } from '#app/core/dates/server-clock';
import { injectTexts } from '#app/core/language/texts';

/** A truck comes within this time after the estimate. */
export const windowLength = 45 * 60_000;

/** "1 hr 30 min" until that window ends, in half hours where it is long. Nothing once it has ended. */
export function injectTimeLeft(): (estimate: string, now?: number) => string | null {
  const textOf = injectTexts();
  return (estimate, now = Date.now()) => {
    const left = Math.round((onOwnClock(estimate) + windowLength - now) / 60_000);
    if (!(left >= 0)) return null;
    const halves = Math.ceil(left / 30);
    const [hours, minutes] = left < 60 ? [0, left] : [Math.floor(halves / 2), (halves % 2) * 30];
    return textOf(`order.track.${!hours ? 'minutes' : minutes ? 'time' : 'hours'}`, { hours, minutes });
  };
}
