import { endOfISOWeek, format, isValid, parseISO, startOfDay, startOfISOWeek, startOfToday } from 'date-fns';
import { asSpoken } from './days-in-words';

export type DateInput = Date | string | null | undefined;

/** A day has no time, or midnight on the clock that the server wrote it by. */
const dayAlone = /^(\d{4}-\d\d-\d\d)(T00:00(:00(\.0+)?)?(Z|[+-]\d\d(:?\d\d)?)?)?$/i;

/** Whether a text names a day, and no moment of it. */
export const isDayOnly = (date: DateInput): boolean => typeof date === 'string' && dayAlone.test(date);

/**
 * The meant day, at its local midnight. A day is the same one everywhere; a moment lies in the day that the
 * user's clock shows. So a midnight that was turned into universal time is its day again.
 */
export function readDay(date: DateInput): Date | null {
  const read = typeof date === 'string' ? parseISO(dayAlone.exec(date)?.[1] ?? date) : date;
  return read && isValid(read) ? startOfDay(read) : null;
}

/** At local midnight, to be compared with what `readDay` gives. */
export const today = (): Date => startOfToday();

export const writeDay = (date: DateInput, pattern: string): string => write(readDay(date), pattern);

/** A moment on the user's clock. */
export const writeLocal = (date: DateInput, pattern: string): string =>
  write(typeof date === 'string' ? parseISO(date) : date, pattern);

/** The first and the last day of the week in which a date lies. */
export function writeWeek(date: DateInput, pattern: string): string {
  const day = readDay(date);
  return day ? [startOfISOWeek(day), endOfISOWeek(day)].map((end) => format(end, pattern)).join(' – ') : '';
}

const write = (date: Date | null | undefined, pattern: string): string =>
  date && isValid(date) ? format(date, asSpoken(pattern)) : '';
