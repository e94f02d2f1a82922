/*
 * Checks how far the volume bar fills and how the months of a phase are written, across time zones
 * and languages.
 */
import { setDefaultOptions } from 'date-fns';
import { dateLocales } from '#app/core/language/date-locales';
import { timeRange } from './tlp-service';
import { volumePosition } from './volume-position';

// For 225 the sum is 80 + 20 * 25 / 50 = 90. The last rows hold a maximum below the minimum, and
// targets of zero or NaN.
it.each([
  [100, 200, 250, 40],
  [200, 200, 250, 80],
  [225, 200, 250, 90],
  [250, 200, 250, 100],
  [300, 200, 250, 100],
  [60, 50, 40, 100],
  [0, 0, 0, 0],
  [10, NaN, NaN, 0],
])('fills the bar for %d between %d and %d up to %d per cent', (value, min, max, filled) => {
  expect(volumePosition(value, min, max)).toBe(filled);
});

it.each([
  ['2024-01-01T00:00:00', '2024-03-31T00:00:00', 'Jan – Mar, 2024'],
  ['2023-11-01T00:00:00', '2024-01-31T00:00:00', 'Nov, 2023 – Jan, 2024'],
  ['2024-01-01T00:00:00Z', '2024-03-01T00:00:00Z', 'Jan – Mar, 2024'],
])('names the phase from %s to %s, also west of the server', (from, to, name) => {
  // Lima is behind UTC: midnight UTC on 1 January is still 31 December there.
  vi.stubEnv('TZ', 'America/Lima');
  expect(timeRange(from, to)).toBe(name);
  vi.unstubAllEnvs();
});

it('puts the year of a phase first where the language does', async () => {
  // Sets the default for all of date-fns, while the tests above expect English names.
  setDefaultOptions({ locale: await dateLocales['zh']?.() });
  expect(timeRange('2024-01-01', '2024-03-31')).toBe('2024年1月 – 3月');
  expect(timeRange('2023-11-01', '2024-01-31')).toBe('2023年11月 – 2024年1月');
});
