/*
 * Checks the wording of dates in each language by setting the default locale of date-fns and
 * writing one fixed morning through writeLocal. The pattern passes through asSpoken on the way,
 * which reads that same default to choose its rules. So the locale has to be loaded and set before
 * anything is written.
 */
import { format, setDefaultOptions } from 'date-fns';
import { dateLocales } from '#app/core/language/date-locales';
import { besideWeekday } from './date-patterns';
import { writeLocal } from './date-reading';

const morning = new Date(2026, 11, 26, 6);

/**
 * The locale is awaited because it is loaded on demand. A language without an entry sets
 * undefined, and date-fns then writes English.
 */
const use = async (language: string) => setDefaultOptions({ locale: await dateLocales[language]?.() });

it.each([
  ['en', 'EEE d MMMM', 'Sat 26 December'],
  ['ar', 'EEE d MMMM', 'السبت 26 ديسمبر'],
  ['ar', 'd MMM yyyy', '26 ديسمبر 2026'],
  ['ar', 'EEE, dd/MM/yyyy', 'السبت، 26/12/2026'],
  ['cs', 'EEE d MMMM', 'so 26. prosince'],
  ['cs', 'd MMMM yyyy', '26. prosince 2026'],
  ['cs', 'd MMM yyyy', '26. 12. 2026'],
  ['cs', 'EEE, dd.MM.yyyy', 'so 26.12.2026'],
  ['fr', 'EEE, dd/MM/yyyy', 'sam. 26/12/2026'],
  ['hu', 'EEE d MMMM', 'december 26., szombat'],
  ['hu', 'd MMMM yyyy', '2026. december 26.'],
  ['hu', 'EEE, yyyy.MM.dd', '2026.12.26., szombat'],
  ['km', 'EEE d MMMM', 'ថ្ងៃសៅរ៍ 26 ធ្នូ'],
  ['km', 'EEEE d MMMM', 'ថ្ងៃសៅរ៍ 26 ធ្នូ'],
  ['my', 'EEE d MMMM', 'ဒီဇင်ဘာ 26၊ စနေ'],
  ['pt', 'EEE d MMMM', 'sáb., 26 de Dezembro'],
  ['pt', 'd MMMM yyyy', '26 de Dezembro de 2026'],
  ['rw', 'EEE, dd/MM/yyyy', 'Ku wa gatandatu, 26/12/2026'],
  ['vi', 'EEE d MMMM', 'Thứ 7, 26 tháng 12'],
  ['vi', 'd MMMM yyyy', '26 tháng 12, 2026'],
  ['zh', 'EEE d MMMM', '12月26日周六'],
  ['zh', 'EEEE d MMMM, HH:mm', '12月26日星期六 06:00'],
  ['zh', 'EEE, dd/MM/yyyy', '26/12/2026（周六）'],
  ['en', 'LLL, y', 'Dec, 2026'],
  ['hu', 'LLL, y', '2026. dec.'],
  ['my', 'LLL, y', '2026၊ ဒီဇင်ဘာ'],
  ['zh', 'LLL, y', '2026年12月'],
  // Numbers keep the order that the country has chosen.
  ['hu', 'dd/MM/yyyy', '26/12/2026'],
])('writes a day in %s by %s as people there do', async (language, pattern, text) => {
  // The default is global and outlives a test, so each one sets its own language first.
  await use(language);
  expect(writeLocal(morning, pattern)).toBe(text);
});

it('counts only the first of a French month', async () => {
  await use('fr');
  expect(writeLocal('2026-03-01', 'EEE d MMMM')).toBe('dim. 1er mars');
  expect(writeLocal('2026-03-02', 'EEE d MMMM')).toBe('lun. 2 mars');
});

it('puts the weekday beside the text of a date field', async () => {
  await use('hu');
  // The given text is quoted in the pattern, so format copies it as it stands and takes only the
  // weekday from the date. The Hungarian rule sees the last ".26" before the closing quote and
  // adds the point of an ordinal.
  expect(format(morning, besideWeekday('2026.12.26'))).toBe('2026.12.26., szombat');
});
