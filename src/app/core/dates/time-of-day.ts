/*
 * Turns a moment into a short clock text that follows the language of the page, and gives an empty
 * text where no moment can be read.
 */
import { format } from 'date-fns';
import { languageChanges } from '#app/core/language/language-changes';
import { type DateInput, readMoment } from './date-reading';

/** "19:58" on the user's clock, and "07:58 PM" in English. */
export function writeTime(input: DateInput, hours: 'h' | 'hh' | 'HH' = 'hh'): string {
  languageChanges();
  const date = readMoment(input);
  if (!date) return '';
  // A page without a language counts as English. Elsewhere the hours argument has no effect.
  const isEnglish = /^(en\b|$)/.test(document.documentElement.lang);
  return format(date, isEnglish ? `${hours}:mm'\u00a0'a` : 'HH:mm');
}
