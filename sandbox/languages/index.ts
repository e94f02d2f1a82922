import type { Language } from '#app/api/settings/types';
import { writtenLanguage } from '#app/core/language/written-languages';
import type { Country } from '../countries/country.ts';
import { arabic } from './ar.ts';
import { czech } from './cs.ts';
import { greek } from './el.ts';
import { french } from './fr.ts';
import { hungarian } from './hu.ts';
import { italian } from './it.ts';
import { khmer } from './km.ts';
import { malay } from './ms.ts';
import { burmese } from './my.ts';
import { portuguese } from './pt.ts';
import { kinyarwanda } from './rw.ts';
import { vietnamese } from './vi.ts';
import type { Text, Texts } from './texts.ts';
import { chinese } from './zh.ts';

const texts: Partial<Record<string, Texts>> = {
  ar: arabic,
  cs: czech,
  el: greek,
  fr: french,
  hu: hungarian,
  it: italian,
  km: khmer,
  ms: malay,
  my: burmese,
  pt: portuguese,
  rw: kinyarwanda,
  vi: vietnamese,
  zh: chinese,
};

const nameOf = (code: string): string => code.split('-')[0] ?? code;

/** Says a text of the demo contents; "{}" in it makes place for the value. Numbers are written as the language does. */
export type Say = (text: Text, value?: string | number) => string;

/** Says texts in the language with this code. They are written in English, which needs no translation. */
export const sayIn = (code: string): Say => {
  const translated = texts[nameOf(code)];
  const numbers = new Intl.NumberFormat(writtenLanguage(code), { numberingSystem: 'latn' });
  const write = (value: string | number) => (typeof value === 'number' ? numbers.format(value) : value);
  return (text, value = '') => (translated?.[text] ?? text).replace('{}', () => write(value));
};

export const languageOf = (code: string): Language => ({
  code,
  name: new Intl.DisplayNames([code], { type: 'language' }).of(nameOf(code)) ?? code,
  isRightToLeft: nameOf(code) === 'ar',
});

/** Codes of the languages that a country's server offers. */
export const offeredIn = ({ languages }: Pick<Country, 'languages'>): string[] =>
  languages.some((code) => nameOf(code) === 'en') ? languages : [...languages, 'en-US'];

/** Some contents come in all languages at once, and the client chooses. */
export const inEachLanguage = <Content extends object>(
  country: Pick<Country, 'languages'>,
  write: (say: Say) => Content,
): (Content & { language: string })[] =>
  offeredIn(country).map((language) => ({ language, ...write(sayIn(language)) }));
