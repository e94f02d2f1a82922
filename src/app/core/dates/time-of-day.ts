import { format } from 'date-fns';
import { languageChanges } from '#app/core/language/language-changes';
import { type DateInput, readMoment } from './date-reading';

/** The others count 24 hours. */
const languagesWithHalfDays = /^(ar|en|km|ms)\b/;

/** "19:58" on the user's clock, or "07:58 PM": the half of the day in the words of the language, where it puts them. */
export function writeTime(input: DateInput, hours: 'h' | 'hh' | 'HH' = 'hh'): string {
  languageChanges();
  const date = readMoment(input);
  if (!date) return '';
  const language = document.documentElement.lang || 'en';
  if (!languagesWithHalfDays.test(language)) return format(date, 'HH:mm');
  const form = new Intl.DateTimeFormat([language, 'en'], {
    hour: '2-digit',
    minute: '2-digit',
    hour12: true,
    numberingSystem: 'latn',
  });
  const inWords = form.format(date).replace(/\d+\D\d+/, format(date, `${hours}:mm`));
  return inWords.replace(/\s/g, '\u00a0');
}
