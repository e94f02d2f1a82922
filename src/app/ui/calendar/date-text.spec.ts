/*
 * Checks writing and reading of date texts with the English and Czech locales: the tokens one by
 * one, the rules for short years, and the message with its position for texts that don't fit.
 */
import { calendarLocales } from '#app/core/language/calendar-locale';
import { formatDate, parseDate } from './date-text';

const { EN, CZ } = calendarLocales;

describe('date texts', () => {
  // Short years are read relative to the present one, so the clock stands in 2026. Only `Date` is
  // faked; real timers go on running.
  beforeEach(() => void vi.useFakeTimers({ toFake: ['Date'], now: new Date(2026, 5, 1) }));
  afterEach(() => void vi.useRealTimers());

  it.each([
    ['dd.mm.yy', '05.03.2024'],
    ['d/m/y', '5/3/24'],
    ['DD, d MM yy', 'Tuesday, 5 March 2024'],
    ["'day' o", 'day 65'],
    ["oo ''D'' 'o''clock'", "065 'Tue' o'clock"],
    ["'W'ww", 'W10'],
  ])('writes %s', (format, text) => {
    expect(formatDate(new Date(2024, 2, 5), format, EN)).toBe(text);
  });

  it('counts instants from 1970 and, without losing a digit, from the year 1', () => {
    const date = new Date(Date.UTC(2024, 2, 5, 0, 0, 0, 1));
    // 1709596800001 ms times 10000 plus the ticks up to 1970 gives 638451936000010000, more digits
    // than a number holds exactly. The date read back is built from local fields, because this UTC
    // instant may fall on the previous day locally.
    expect(formatDate(date, '@ !', EN)).toBe('1709596800001 638451936000010000');
    expect(parseDate('638451936000010000', '!', EN)).toEqual(
      new Date(date.getFullYear(), date.getMonth(), date.getDate()),
    );
  });

  // With the clock in 2026 the default cutoff is 26 + 10 = 36, so 36 is 2036 and 37 is 1937.
  // "červenec" (July) also begins with "červen" (June), so the longer name has to win.
  it.each([
    ['5.3.2024 ', 'dd.mm.yy', new Date(2024, 2, 5)],
    ['05.03.36', 'dd.mm.y', new Date(2036, 2, 5)],
    ['05.03.37', 'dd.mm.y', new Date(1937, 2, 5)],
    ['60 2024', 'o yy', new Date(2024, 1, 29)],
    ['úterý, 5 březen 2024', 'DD, d MM yy', new Date(2024, 2, 5)],
    ['červenec 2024', 'MM yy', new Date(2024, 6, 1)],
    ['', 'dd.mm.yy', null],
  ])('reads "%s" as %s', (text, format, date) => {
    expect(parseDate(text, format, CZ)).toEqual(date);
  });

  // Positions count from 0: in "05.03.24" the year begins at 6, and its two digits are too few for
  // `yy`.
  it.each([
    ['05.03.24', 'dd.mm.yy', 'Missing number at position 6'],
    ['5 Foo 2024', 'd M yy', 'Unknown name at position 2'],
    ['5-3-2024', 'dd.mm.yy', 'Unexpected literal at position 1'],
    ['05.03.2024x', 'dd.mm.yy', 'Extra/unparsed characters found in date: x'],
    ['31.02.2024', 'dd.mm.yy', 'Invalid date'],
    ['366 2023', 'o yy', 'Invalid date'],
  ])('refuses "%s" for %s: %s', (text, format, message) => {
    expect(() => parseDate(text, format, EN)).toThrow(message);
  });
});
