import { textOrder } from './text-order';

it.each([
  ['cs', ['Chmel', 'Čep', 'Cola', 'Hrnek'], 'Cola Čep Hrnek Chmel'],
  ['en', ['Keg 30', 'ale', 'Keg 5', 'Zest'], 'ale Keg 5 Keg 30 Zest'],
])('sorts a page in "%s": %s', (language, names, sorted) => {
  document.documentElement.lang = language;
  expect(names.toSorted(textOrder()).join(' ')).toBe(sorted);
});
