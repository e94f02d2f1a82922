/*
 * Writes one Saturday morning through writeLocal under several date-fns locales, and compares the
 * order and signs of the text with the row for that language.
 */
import { setDefaultOptions } from 'date-fns';
import { arEG, cs, hu, vi as vietnamese, zhCN } from 'date-fns/locale';
import { writeLocal } from './date-reading';

it.each([
  [undefined, 'EEE d MMMM', 'Sat 26 December'],
  [cs, 'EEE d MMMM', 'sob 26. prosince'],
  [cs, 'd MMMM yyyy', '26. prosince 2026'],
  [hu, 'EEEE d MMMM', 'december 26., szombat'],
  [hu, 'd MMMM yyyy', '2026. december 26.'],
  [zhCN, 'EEE d MMMM', '12月26日周六'],
  [zhCN, 'EEEE d MMMM, HH:mm', '12月26日星期六, 06:00'],
  [vietnamese, 'EEE d MMMM', 'Thứ 7, 26 tháng 12'],
  [vietnamese, 'd MMMM yyyy', '26 tháng 12, 2026'],
  [arEG, 'EEE, dd/MM/yyyy', 'سبت، 26/12/2026'],
  // Numbers keep the order that the country has chosen.
  [hu, 'dd/MM/yyyy', '26/12/2026'],
])('writes a day in %o by %s as people there do', (locale, pattern, text) => {
  // The locales are passed in directly, so nothing has to be loaded. Undefined in the first row
  // clears the default, and date-fns falls back to English.
  setDefaultOptions({ locale });
  expect(writeLocal(new Date(2026, 11, 26, 6), pattern)).toBe(text);
});
