import { writeHalfDayTime } from '#app/core/dates/half-day-time';
import { windowLength } from '#app/order-history/index';

/** "01:07 PM"; the hour after midnight is written as 00. */
const clock = (date: Date): string => writeHalfDayTime(date, date.getHours() > 12 ? 'hh' : 'HH');

export function arrivalWindow(estimate: string): { from: string; to: string } {
  const start = new Date(estimate);
  return { from: clock(start), to: clock(new Date(start.getTime() + windowLength)) };
}
