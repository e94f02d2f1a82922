/*
 * Checks the order of choice: the exact code, then the same first part, else the first set.
 */
import { inLanguage } from './in-language';

it.each([
  ['cs-CZ', 'cs-CZ'],
  ['fr-RE', 'fr-FR'],
  ['vi-VN', 'en-US'],
  [undefined, 'en-US'],
])('offers %s what the server has written in %s', (code, language) => {
  const sets = ['en-US', 'fr-FR', 'cs-CZ'].map((written) => ({ language: written }));
  expect(inLanguage(sets, code)?.language).toBe(language);
});
