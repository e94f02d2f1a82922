/*
 * Turns dates into texts and back by a format of short letter tokens. `piecesOf` cuts the format
 * into tokens and literals, and both directions walk through the same pieces, so a token's `print`
 * and `read` stand side by side in one table. While reading, one `TextReader` moves forward
 * through the text and each token may note what it learned in a shared `DateParts`. Only after the
 * last piece does `dateOf` combine the parts and refuse days that don't exist.
 */
import { getDayOfYear, getISOWeek, setDayOfYear } from 'date-fns';
import type { CalendarLocale } from '#app/core/language/calendar-locale';

/** What a text has told of a date so far. Months count from 1. */
interface DateParts {
  /**
   * May still be a two-digit year; `inCentury` completes it at the end.
   */
  year?: number;
  month?: number;
  day?: number;
  dayOfYear?: number;
}

/**
 * `read` must move the reader past its own text, or the next piece would start at the wrong place.
 * What it learns goes into `parts`.
 */
interface Token {
  print: (date: Date, locale: CalendarLocale) => string;
  read: (text: TextReader, parts: DateParts, locale: CalendarLocale) => void;
}

/** Hundreds of nanoseconds from the year 1 to 1970. Such counts are too large for a number. */
const ticksTo1970 = 621355968000000000n;

/** Walks through a text and says at which character it stumbles. */
class TextReader {
  private position = 0;
  constructor(private readonly text: string) {}

  get rest(): string {
    return this.text.slice(this.position);
  }

  /**
   * Takes as many digits as stand here, up to `most`. With 1 to 2 digits, "5.3" gives "5" and
   * "2024" gives "20", leaving "24" to the next piece.
   */
  digits(fewest: number, most: number): string {
    const [digits] = new RegExp(`^\\d{${fewest},${most}}`).exec(this.rest) ?? [];
    if (!digits) throw new Error(`Missing number at position ${this.position}`);
    this.position += digits.length;
    return digits;
  }

  /** The index of the longest of the names that stands here. */
  name(names: readonly string[]): number {
    const rest = this.rest.toLowerCase();
    // Longer names are tried first, since a short one may be the beginning of another. Sorting a
    // copy keeps the order of `names`, in which the returned index counts.
    const found = [...names]
      .sort((a, b) => b.length - a.length)
      .find((name) => rest.startsWith(name.toLowerCase()));
    if (found === undefined) throw new Error(`Unknown name at position ${this.position}`);
    this.position += found.length;
    return names.indexOf(found);
  }

  literal(expected: string): void {
    // Goes one character at a time, so the error names the exact place: "5-3-2024" against
    // `dd.mm.yy` fails at position 1.
    for (const character of expected) {
      if (!this.rest.startsWith(character)) {
        throw new Error(`Unexpected literal at position ${this.position}`);
      }
      this.position += character.length;
    }
  }
}

const padded = (value: number, length = 2): string => String(value).padStart(length, '0');

const number =
  (part: keyof DateParts, fewest: number, most: number): Token['read'] =>
  (text, parts) => {
    parts[part] = Number(text.digits(fewest, most));
  };

/**
 * Keeps only the local calendar day of an instant; its time of day is dropped, as `parseDate`
 * gives midnight.
 */
function readInstant(milliseconds: number, parts: DateParts): void {
  const date = new Date(milliseconds);
  Object.assign(parts, { year: date.getFullYear(), month: date.getMonth() + 1, day: date.getDate() });
}

/**
 * A letter or pair of letters without an entry here is treated as literal text by `piecesOf`.
 */
const tokens: Partial<Record<string, Token>> = {
  d: { print: (date) => String(date.getDate()), read: number('day', 1, 2) },
  dd: { print: (date) => padded(date.getDate()), read: number('day', 1, 2) },
  o: { print: (date) => String(getDayOfYear(date)), read: number('dayOfYear', 1, 3) },
  oo: { print: (date) => padded(getDayOfYear(date), 3), read: number('dayOfYear', 1, 3) },
  D: {
    print: (date, locale) => locale.dayNamesShort[date.getDay()] ?? '',
    // The name has to be one of the locale's, but it sets no part: the date comes from the other
    // tokens.
    read: (text, _, locale) => void text.name(locale.dayNamesShort),
  },
  DD: {
    print: (date, locale) => locale.dayNames[date.getDay()] ?? '',
    read: (text, _, locale) => void text.name(locale.dayNames),
  },
  w: { print: (date) => String(getISOWeek(date)), read: (text) => text.literal('w') },
  ww: { print: (date) => padded(getISOWeek(date)), read: (text) => text.literal('ww') },
  m: { print: (date) => String(date.getMonth() + 1), read: number('month', 1, 2) },
  mm: { print: (date) => padded(date.getMonth() + 1), read: number('month', 1, 2) },
  M: {
    print: (date, locale) => locale.monthNamesShort[date.getMonth()] ?? '',
    read: (text, parts, locale) => {
      parts.month = text.name(locale.monthNamesShort) + 1;
    },
  },
  MM: {
    print: (date, locale) => locale.monthNames[date.getMonth()] ?? '',
    read: (text, parts, locale) => {
      parts.month = text.name(locale.monthNames) + 1;
    },
  },
  y: { print: (date) => padded(date.getFullYear() % 100), read: number('year', 2, 2) },
  yy: { print: (date) => String(date.getFullYear()), read: number('year', 4, 4) },
  '@': {
    print: (date) => String(date.getTime()),
    read: (text, parts) => readInstant(Number(text.digits(1, 14)), parts),
  },
  '!': {
    // Counted in BigInt because the result exceeds what a number holds exactly; one millisecond is
    // 10000 ticks.
    print: (date) => String(BigInt(date.getTime()) * 10_000n + ticksTo1970),
    // The subtraction and division stay in BigInt, and only the much smaller count of milliseconds
    // becomes a number. Ticks below a millisecond are cut off.
    read: (text, parts) => readInstant(Number((BigInt(text.digits(1, 20)) - ticksTo1970) / 10_000n), parts),
  },
};

/** The tokens of a format; what stands between single quotes is literal, two quotes are one. */
function* piecesOf(format: string): Generator<Token | string> {
  // The order of the alternatives matters: a doubled quote is tried before a quoted stretch, then
  // a letter with at most one repeat, then any single character. So `dd` is one token, `ddd` is
  // `dd` and `d`, and `'o''clock'` gives "o'clock". A quote that is never closed falls through to
  // the last alternative and stands for itself.
  for (const [piece, quoted] of format.matchAll(/''|'((?:[^']|'')*)'|([a-zA-Z])\2?|[^]/g)) {
    if (quoted !== undefined) yield quoted.replaceAll("''", "'");
    else yield piece === "''" ? "'" : (tokens[piece] ?? piece);
  }
}

export function formatDate(date: Date | null | undefined, format: string, locale: CalendarLocale): string {
  if (!date) return '';
  return [...piecesOf(format)]
    .map((piece) => (typeof piece === 'string' ? piece : piece.print(date, locale)))
    .join('');
}

/**
 * Reads a date at 00:00 local time. An empty text is no date; a text that doesn't fit raises an error.
 * Two-digit years up to `shortYearCutoff` lie in the present century; a text there counts from the present year.
 */
export function parseDate(
  value: string,
  format: string,
  locale: CalendarLocale,
  shortYearCutoff: string | number = '+10',
): Date | null {
  if (!value) return null;
  const text = new TextReader(value);
  const parts: DateParts = {};
  for (const piece of piecesOf(format)) {
    if (typeof piece === 'string') text.literal(piece);
    else piece.read(text, parts, locale);
  }
  // A remainder that begins with white space is let through, so "5.3.2024 " is read; "05.03.2024x"
  // is refused.
  if (/^\S/.test(text.rest)) throw new Error(`Extra/unparsed characters found in date: ${text.rest}`);
  return dateOf(parts, shortYearCutoff);
}

/**
 * A missing day is the first, so "červenec 2024" is 1 July, and a missing year is the present one.
 * A day of the year takes precedence over month and day.
 */
function dateOf({ year, month, day = 1, dayOfYear }: DateParts, shortYearCutoff: string | number): Date {
  const fullYear = inCentury(year ?? new Date().getFullYear(), shortYearCutoff);
  const date =
    dayOfYear === undefined
      ? new Date(fullYear, (month ?? 0) - 1, day)
      : setDayOfYear(new Date(fullYear, 0, 1), dayOfYear);
  // `Date` rolls impossible days over instead of failing: 31.02.2024 becomes 2 March, whose month
  // is no longer the one read. Without a day of the year a missing month fails here too.
  const isAsRead = dayOfYear !== undefined || (date.getMonth() + 1 === month && date.getDate() === day);
  // The year catches a day of the year that is too high: day 366 of 2023 lands on 1 January 2024.
  if (!isAsRead || date.getFullYear() !== fullYear) throw new Error('Invalid date');
  return date;
}

function inCentury(year: number, shortYearCutoff: string | number): number {
  if (year >= 100) return year;
  const thisYear = new Date().getFullYear();
  // A number is the cutoff itself, while a text is added to the present two-digit year: in 2026
  // "+10" gives 36.
  const cutoff =
    typeof shortYearCutoff === 'number' ? shortYearCutoff : (thisYear % 100) + parseInt(shortYearCutoff, 10);
  // In 2026 with cutoff 36, 36 gives 2000 + 36 = 2036 and 37 gives 2000 + 37 - 100 = 1937.
  return thisYear - (thisYear % 100) + year - (year > cutoff ? 100 : 0);
}
