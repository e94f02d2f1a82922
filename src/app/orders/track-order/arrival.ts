import { format } from 'date-fns';

/** A truck comes within this time after the estimate. */
const windowLength = 45 * 60_000;

/** "01:07 PM", in the words of the language; the hour after midnight is written as 00. */
const clock = (date: Date): string => format(date, date.getHours() > 12 ? 'hh:mm a' : 'HH:mm a');

export function arrivalWindow(estimate: string): { from: string; to: string } {
  const start = new Date(estimate);
  return { from: clock(start), to: clock(new Date(start.getTime() + windowLength)) };
}

/** Until the window ends, in half hours where it is long. Nothing once it has ended. */
export function timeLeft(estimate: string, now = Date.now()): { hours: number; minutes: number } | null {
  const minutes = Math.round((Date.parse(estimate) + windowLength - now) / 60_000);
  if (minutes < 0) return null;
  if (minutes < 60) return { hours: 0, minutes };
  const halves = Math.ceil(minutes / 30);
  return { hours: Math.floor(halves / 2), minutes: (halves % 2) * 30 };
}
