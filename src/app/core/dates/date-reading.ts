import { endOfISOWeek, format, isValid, parseISO, startOfISOWeek } from 'date-fns';
import { asSpoken } from './days-in-words';

export type DateInput = Date | string | null | undefined;

/** Read and printed as the user's own time. */
export const writeLocal = (date: DateInput, pattern: string): string =>
  write(typeof date === 'string' ? parseISO(date) : date, pattern);

/** Read and printed as universal time; a text without a zone counts as universal. */
export const writeUtc = (date: DateInput, pattern: string): string => write(readUtc(date), pattern);

/** The first and the last day of the week in which a date lies, in universal time. */
export function writeWeek(date: DateInput, pattern: string): string {
  const read = readUtc(date);
  return read && isValid(read)
    ? [startOfISOWeek(read), endOfISOWeek(read)].map((day) => format(day, pattern)).join(' – ')
    : '';
}

function readUtc(date: DateInput): Date | null | undefined {
  const isZoned = typeof date !== 'string' || /T.*(Z|[+-]\d\d(:?\d\d)?)$/i.test(date);
  const read = typeof date === 'string' ? parseISO(date) : date;
  return read && isZoned ? universalClock(read) : read;
}

/** The server marks a day without a time as midnight in universal time; elsewhere it would be another day. */
export const writeDay = (date: DateInput, pattern: string): string =>
  (isDayOnly(date) ? writeUtc : writeLocal)(date, pattern);

export const isDayOnly = (date: DateInput): boolean =>
  typeof date === 'string' && date.includes('T00:00:00Z');

const write = (date: Date | null | undefined, pattern: string): string =>
  date && isValid(date) ? format(date, asSpoken(pattern)) : '';

/** A local time that shows what the clock shows in universal time. */
const universalClock = (date: Date): Date =>
  new Date(
    date.getUTCFullYear(),
    date.getUTCMonth(),
    date.getUTCDate(),
    date.getUTCHours(),
    date.getUTCMinutes(),
    date.getUTCSeconds(),
    date.getUTCMilliseconds(),
  );
