import type { Locale } from 'date-fns';
import { titleCase } from '#app/core/text/string-helpers';
import type { WrittenLanguage } from './written-languages';

type Load = () => Promise<Locale>;

/** As Mozambique spells them. */
const withCapitalMonths = (locale: Locale): Locale => ({
  ...locale,
  localize: { ...locale.localize, month: (...given) => titleCase(locale.localize.month(...given)) },
});

/** No weekday goes without the word for day. */
const withWordForDay = (locale: Locale): Locale => ({
  ...locale,
  localize: {
    ...locale.localize,
    day: (day, options) => (options?.width === 'wide' ? 'ថ្ងៃ' : '') + locale.localize.day(day, options),
  },
});

/**
 * Names of months and days for the date library, by the first part of the language code. It knows English by itself;
 * what it lacks stands in `own-date-locales.ts`.
 */
export const dateLocales: Record<Exclude<WrittenLanguage, 'en'>, Load> & Record<string, Load | undefined> = {
  am: () => import('./own-date-locales').then((m) => m.am),
  ar: () => import('date-fns/locale/ar-EG').then((m) => m.arEG),
  cs: () => import('date-fns/locale/cs').then((m) => m.cs),
  el: () => import('date-fns/locale/el').then((m) => m.el),
  es: () => import('date-fns/locale/es').then((m) => m.es),
  fr: () => import('date-fns/locale/fr').then((m) => m.fr),
  hu: () => import('date-fns/locale/hu').then((m) => m.hu),
  id: () => import('date-fns/locale/id').then((m) => m.id),
  it: () => import('date-fns/locale/it').then((m) => m.it),
  km: () => import('date-fns/locale/km').then((m) => withWordForDay(m.km)),
  ko: () => import('date-fns/locale/ko').then((m) => m.ko),
  lo: () => import('./own-date-locales').then((m) => m.lo),
  ms: () => import('date-fns/locale/ms').then((m) => m.ms),
  my: () => import('./own-date-locales').then((m) => m.my),
  pt: () => import('date-fns/locale/pt').then((m) => withCapitalMonths(m.pt)),
  rw: () => import('./own-date-locales').then((m) => m.rw),
  th: () => import('date-fns/locale/th').then((m) => m.th),
  vi: () => import('date-fns/locale/vi').then((m) => m.vi),
  zh: () => import('date-fns/locale/zh-CN').then((m) => m.zhCN),
};
