import { registerLocaleData } from '@angular/common';
import { Service } from '@angular/core';
import { Locale, setDefaultOptions } from 'date-fns';

/** Number, date and currency formats for the pipes of templates. */
const formats: Record<string, () => Promise<{ default: unknown }>> = {
  'am-ET': () => import('@angular/common/locales/am'),
  'ar-EG': () => import('@angular/common/locales/ar-EG'),
  'cs-CZ': () => import('@angular/common/locales/cs'),
  'el-GR': () => import('@angular/common/locales/el'),
  'en-BS': () => import('@angular/common/locales/en-BS'),
  'en-CA': () => import('@angular/common/locales/en-CA'),
  'en-JM': () => import('@angular/common/locales/en-JM'),
  'es-ES': () => import('@angular/common/locales/es'),
  'es-PA': () => import('@angular/common/locales/es-PA'),
  'fr-CA': () => import('@angular/common/locales/fr-CA'),
  'fr-FR': () => import('@angular/common/locales/fr'),
  'fr-HT': () => import('@angular/common/locales/fr-HT'),
  'fr-NC': () => import('@angular/common/locales/fr-NC'),
  'fr-RE': () => import('@angular/common/locales/fr-RE'),
  'fr-RW': () => import('@angular/common/locales/fr-RW'),
  'hu-HU': () => import('@angular/common/locales/hu'),
  'id-ID': () => import('@angular/common/locales/id'),
  'it-CH': () => import('@angular/common/locales/it-CH'),
  'km-KH': () => import('@angular/common/locales/km'),
  'ko-KR': () => import('@angular/common/locales/ko'),
  'lo-LA': () => import('@angular/common/locales/lo'),
  'ms-MY': () => import('@angular/common/locales/ms'),
  'my-MM': () => import('@angular/common/locales/my'),
  'pt-MZ': () => import('@angular/common/locales/pt-MZ'),
  'rw-RW': () => import('@angular/common/locales/rw'),
  'th-TH': () => import('@angular/common/locales/th'),
  'vi-VN': () => import('@angular/common/locales/vi'),
  'zh-CN': () => import('@angular/common/locales/zh-Hans'),
  'zh-Hans': () => import('@angular/common/locales/zh-Hans'),
};

/** Names of months and days for the date library, by the first part of the language code. */
const dateLocales: Record<string, () => Promise<Locale>> = {
  am: () => import('./own-date-locales').then((m) => m.am),
  ar: () => import('date-fns/locale/ar-EG').then((m) => m.arEG),
  cs: () => import('date-fns/locale/cs').then((m) => m.cs),
  el: () => import('date-fns/locale/el').then((m) => m.el),
  es: () => import('date-fns/locale/es').then((m) => m.es),
  fr: () => import('date-fns/locale/fr').then((m) => m.fr),
  hu: () => import('date-fns/locale/hu').then((m) => m.hu),
  id: () => import('date-fns/locale/id').then((m) => m.id),
  it: () => import('date-fns/locale/it').then((m) => m.it),
  km: () => import('date-fns/locale/km').then((m) => m.km),
  ko: () => import('date-fns/locale/ko').then((m) => m.ko),
  lo: () => import('./own-date-locales').then((m) => m.lo),
  ms: () => import('date-fns/locale/ms').then((m) => m.ms),
  my: () => import('./own-date-locales').then((m) => m.my),
  pt: () => import('date-fns/locale/pt').then((m) => m.pt),
  rw: () => import('./own-date-locales').then((m) => m.rw),
  th: () => import('date-fns/locale/th').then((m) => m.th),
  vi: () => import('date-fns/locale/vi').then((m) => m.vi),
  zh: () => import('date-fns/locale/zh-CN').then((m) => m.zhCN),
};

const languageOf = (code: string): string => code.split('-')[0] ?? code;

/** How dates and numbers are written in each language. English is built in, the others load on demand. */
@Service()
export class LocaleData {
  private readonly dateLocales = new Map<string, Locale>();

  /** Never fails: without its formats a language is written in the English ones. */
  async load(code: string): Promise<void> {
    // An unregistered code would break every page that shows a date.
    const english = languageOf(code) === 'en' ? undefined : () => import('@angular/common/locales/en');
    try {
      const [format, dateLocale] = await Promise.all([
        (formats[code] ?? english)?.(),
        dateLocales[languageOf(code)]?.(),
      ]);
      if (format) registerLocaleData(format.default, code);
      if (dateLocale) this.dateLocales.set(code, dateLocale);
    } catch (error) {
      console.warn(`The formats of ${code} could not be loaded`, error);
    }
  }

  /** From now on the date library writes in this language. */
  use(code: string): void {
    setDefaultOptions({ locale: this.dateLocales.get(code) });
  }
}
