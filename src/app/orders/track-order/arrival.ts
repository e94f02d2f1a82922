import { onOwnClock } from '#app/core/dates/server-clock';
import { writeTime } from '#app/core/dates/time-of-day';
import { windowLength } from '#app/order-history/index';

/** Where "01:07 PM" is read, the hour after midnight is written as 00. */
const clock = (date: Date): string => writeTime(date, date.getHours() > 12 ? 'hh' : 'HH');

export function arrivalWindow(estimate: string): { from: string; to: string } {
  const start = new Date(onOwnClock(estimate));
  return { from: clock(start), to: clock(new Date(start.getTime() + windowLength)) };
}
