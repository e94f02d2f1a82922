/*
 * Checks how days are joined into runs and how the texts follow the language. `open` turns a
 * string of day names into entries with equal hours, so a case can be told by its days.
 */
import { setDefaultOptions } from 'date-fns';
import { cs } from 'date-fns/locale/cs';
import { openingHours } from './opening-hours';

const open = (names: string, startTime = '09:00', endTime = '17:00') =>
  names.split(' ').map((name) => ({ name, startTime, endTime }));

describe('openingHours', () => {
  // Another test may have left its own.
  beforeEach(() => void (document.documentElement.lang = 'en'));

  it.each([
    ['a week of equal days', open('Mon Tue Wed Thu Fri'), ['Mon–Fri 9:00 AM–5:00 PM']],
    [
      'a shorter Saturday',
      [...open('Thu Fri'), ...open('Sat', '00:30', '12:00')],
      ['Thu–Fri 9:00 AM–5:00 PM', 'Sat 12:30 AM–12:00 PM'],
    ],
    ['closed days between', open('Mon Wed'), ['Mon 9:00 AM–5:00 PM', 'Wed 9:00 AM–5:00 PM']],
    ['no hours', [], []],
  ])('writes %s', (_, hours, texts) => {
    // No-break spaces in the written times become plain ones, so the expected texts can be typed
    // as usual.
    expect(openingHours(hours).map((text) => text.replaceAll('\u00a0', ' '))).toEqual(texts);
  });

  it('writes days and hours as the language does', () => {
    setDefaultOptions({ locale: cs });
    document.documentElement.lang = 'cs';
    expect(openingHours(open('Mon Tue'))).toEqual(['po–út 09:00–17:00']);
    // The default locale is global to date-fns and would stay Czech for later tests.
    setDefaultOptions({});
  });
});
