/*
 * Checks how server texts become days and moments, with the same cases run in zones on both sides
 * of universal time. A text with midnight must keep its written day in each zone, while any other
 * time is read on the user's clock. The zone is set through TZ before each test, and both it and
 * the faked time are undone afterwards.
 */
import { format, subDays } from 'date-fns';
import { isDayOnly, readDay, today, weekAround, writeDay } from './date-reading';

const zones = [
  'Pacific/Noumea',
  'Asia/Ho_Chi_Minh',
  'Europe/Prague',
  'Africa/Maputo',
  'UTC',
  'America/Jamaica',
] as const;

/**
 * A null passes through unchanged, so a day that could not be read shows up as null in a
 * comparison.
 */
const textOf = (day: Date | null) => day && format(day, 'yyyy-MM-dd HH:mm');

afterEach(() => {
  vi.unstubAllEnvs();
  vi.useRealTimers();
});

describe.each(zones)('in %s', (zone) => {
  beforeEach(() => void vi.stubEnv('TZ', zone));

  // The offset is dropped together with the midnight. The last text names 17 December even in
  // Jamaica, where that moment still belongs to the 16th.
  it.each([
    '2026-12-17',
    '2026-12-17T00:00:00',
    '2026-12-17T00:00:00Z',
    '2026-12-17T00:00:00.000Z',
    '2026-12-17T00:00:00.0000000+00:00',
    '2026-12-17T00:00:00+07:00',
  ])('%s is its own day', (text) => {
    expect(textOf(readDay(text))).toBe('2026-12-17 00:00');
    expect([isDayOnly(text), writeDay(text, 'd/M/yyyy')]).toEqual([true, '17/12/2026']);
  });

  it('a day that the server keeps as local midnight stays that day', () => {
    // In Prague this text is 2026-12-16T23:00:00.000Z. It shows no midnight, so it is read as a
    // moment, and the start of its local day is the 17th again.
    const text = new Date(2026, 11, 17).toISOString();
    expect(textOf(readDay(text))).toBe('2026-12-17 00:00');
  });

  it('today begins at midnight on the user’s clock, and yesterday has passed', () => {
    vi.useFakeTimers({ now: new Date(2026, 11, 26, 9) });
    expect(textOf(today())).toBe('2026-12-26 00:00');
    expect([readDay('2026-12-26T00:00:00Z')! < today(), readDay('2026-12-25T00:00:00Z')! < today()]).toEqual([
      false,
      true,
    ]);
    expect(readDay(subDays(new Date(), 1))! < today()).toBe(true);
  });

  it('a day lies in the same week as everywhere', () => {
    // 31 December 2020 is a Thursday, so its ISO week runs from Monday the 28th to Sunday 3
    // January, across the turn of the year.
    expect(weekAround('2020-12-31T00:00:00.000Z').map(textOf)).toEqual([
      '2020-12-28 00:00',
      '2021-01-03 23:59',
    ]);
  });
});

// 20:30 universal time is 07:30 on the next day in Noumea, eleven hours ahead, and 15:30 on the
// same day in Jamaica, five hours behind.
it.each([
  ['Pacific/Noumea', '2026-12-18'],
  ['America/Jamaica', '2026-12-17'],
])('reads a moment on the clock of %s', (zone, day) => {
  vi.stubEnv('TZ', zone);
  expect(writeDay('2026-12-17T20:30:00.1234567Z', 'yyyy-MM-dd')).toBe(day);
  expect(isDayOnly('2026-12-17T20:30:00Z')).toBe(false);
});

it.each([null, undefined, '', 'Undefined'])('knows no day in %s', (value) => {
  expect([readDay(value), writeDay(value, 'd')]).toEqual([null, '']);
});
