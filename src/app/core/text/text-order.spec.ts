/*
 * Checks sorting by the page's language and the placing of numbers before names.
 */
import { numbersFirst, textOrder } from './text-order';

it.each([
  ['cs', ['Chmel', 'Čep', 'Cola', 'Hrnek'], 'Cola Čep Hrnek Chmel'],
  ['en', ['Keg 30', 'ale', 'Keg 5', 'Zest'], 'ale Keg 5 Keg 30 Zest'],
])('sorts a page in "%s": %s', (language, names, sorted) => {
  document.documentElement.lang = language;
  expect(names.toSorted(textOrder()).join(' ')).toBe(sorted);
});

it('puts numbers before names, which keep their order', () => {
  // Neither the empty text nor "007" counts as a whole number, so both stay among the names.
  expect(numbersFirst(['P-2', '40', 'P-1', '', '9', '007'])).toEqual(['9', '40', 'P-2', 'P-1', '', '007']);
});
