import { format, isValid, parseISO } from 'date-fns';
import { languageChanges } from '#app/core/language/language-changes';
import type { DateInput } from './date-reading';

/** "07:58 PM" on the user's clock: the half of the day in the words of the language, where it puts them. */
export function writeHalfDayTime(input: DateInput, hours: 'hh' | 'HH' = 'hh'): string {
  const date = typeof input === 'string' ? parseISO(input) : input;
  if (!date || !isValid(date)) return '';
  languageChanges();
  const form = new Intl.DateTimeFormat([document.documentElement.lang || 'en', 'en'], {
    hour: '2-digit',
    minute: '2-digit',
    hour12: true,
    numberingSystem: 'latn',
  });
  const inWords = form.format(date).replace(/\d+\D\d+/, format(date, `${hours}:mm`));
  return inWords.replace(/\s/g, '\u00a0');
}
