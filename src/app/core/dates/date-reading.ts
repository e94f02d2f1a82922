import {
  endOfDay,
  endOfISOWeek,
  format,
  isValid,
  max,
  parseISO,
  startOfDay,
  startOfISOWeek,
  startOfToday,
} from 'date-fns';
import { asSpoken } from './date-patterns';
import { onOwnClock, serverNow } from './server-clock';

export type DateInput = Date | string | null | undefined;

/** A day has no time, or midnight on the clock that the server wrote it by. */
const dayAlone = /^(\d{4}-\d\d-\d\d)(T00:00(:00(\.0+)?)?(Z|[+-]\d\d(:?\d\d)?)?)?$/i;

/** Whether a text names a day, and no moment of it. */
export const isDayOnly = (date: DateInput): boolean => typeof date === 'string' && dayAlone.test(date);

/** A day begins at local midnight, wherever the user is. */
export function readMoment(date: DateInput): Date | null {
  const read = typeof date === 'string' ? parseISO(dayAlone.exec(date)?.[1] ?? date) : date;
  return read && isValid(read) ? read : null;
}

/**
 * The meant day, at its local midnight. A moment lies in the day that the user's clock shows. So a local midnight that
 * the server has turned into universal time is its day again.
 */
export function readDay(date: DateInput): Date | null {
  const read = readMoment(date);
  return read && startOfDay(read);
}

/** The day that a clock of universal time shows, at its local midnight. */
export function universalDay(date: DateInput): Date | null {
  const read = readMoment(date);
  if (!read || isDayOnly(date)) return read;
  return new Date(read.getUTCFullYear(), read.getUTCMonth(), read.getUTCDate());
}

/** When something ends that holds until then: what holds until a day holds on that day too. */
export function readEnd(date: DateInput): Date | null {
  const read = readMoment(date);
  return read && (isDayOnly(date) ? endOfDay(read) : new Date(onOwnClock(read.getTime())));
}

/** At local midnight, to be compared with what `readDay` gives. */
export const today = (): Date => startOfToday();

/** To ask for all that is there by now. By a slow clock, the newest may be of tomorrow. */
export const tonight = (): Date => endOfDay(max([new Date(), serverNow()]));

export const meansSameDay = (one: DateInput, other: DateInput): boolean =>
  readDay(one)?.getTime() === readDay(other)?.getTime();

export const writeDay = (date: DateInput, pattern: string): string => write(readDay(date), pattern);

/** With the time on the user's clock. */
export const writeLocal = (date: DateInput, pattern: string): string => write(readMoment(date), pattern);

/** Monday and Sunday of the week in which a day lies; none where there is no day. */
export function weekAround(date: DateInput): Date[] {
  const day = readDay(date);
  return day ? [startOfISOWeek(day), endOfISOWeek(day)] : [];
}

const write = (date: Date | null, pattern: string): string => (date ? format(date, asSpoken(pattern)) : '');
