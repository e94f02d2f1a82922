import { format } from 'date-fns';
import { windowLength } from '#app/order-history/index';

/** "01:07 PM", in the words of the language; the hour after midnight is written as 00. */
const clock = (date: Date): string => format(date, date.getHours() > 12 ? 'hh:mm a' : 'HH:mm a');

export function arrivalWindow(estimate: string): { from: string; to: string } {
  const start = new Date(estimate);
  return { from: clock(start), to: clock(new Date(start.getTime() + windowLength)) };
}
