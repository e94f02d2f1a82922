/*
 * Puts together the words, first weekday and date pattern for a date picker. The words follow the
 * language stored in the browser: from a fixed table where there is one, else written by date-fns
 * in its current default locale. The date pattern follows the country and replaces the one in the
 * table.
 */
import { Service } from '@angular/core';
import { format, getDefaultOptions } from 'date-fns';
import { StorageKey } from '#app/core/config/storage-key';
import { injectCountryRules } from '#app/core/country/inject-country-rules';
import { countryDayInNumbers } from '#app/core/settings/date-pattern';
import { CalendarLocale, calendarLocales } from './calendar-locale';

/**
 * Looked up by the whole code, so another region of a listed language goes to the date library.
 */
const byLanguage: Partial<Record<string, CalendarLocale>> = {
  'vi-VN': calendarLocales.VN,
  'ms-MY': calendarLocales.MY,
  'zh-CN': calendarLocales.CN,
  'el-GR': calendarLocales.GR,
  'th-TH': calendarLocales.TH,
  'ko-KR': calendarLocales.KR,
  'fr-HT': calendarLocales.HT,
  'cs-CZ': calendarLocales.CZ,
};

/** The language in use is there since the first page that writes dates. */
function localeOfDateLibrary(): CalendarLocale {
  // 1 January 2023 was a Sunday, so index 0 gives Sunday and index 6, the 7th, Saturday.
  const days = Array.from({ length: 7 }, (_, day) => new Date(2023, 0, day + 1));
  const months = Array.from({ length: 12 }, (_, month) => new Date(2023, month, 1));
  const write = (dates: Date[], pattern: string) => dates.map((date) => format(date, pattern));
  return {
    ...calendarLocales.EN,
    firstDayOfWeek: getDefaultOptions().locale?.options?.weekStartsOn ?? 1,
    dayNames: write(days, 'EEEE'),
    dayNamesShort: write(days, 'EEE'),
    dayNamesMin: write(days, 'EEEEEE'),
    monthNames: write(months, 'LLLL'),
    monthNamesShort: write(months, 'LLL'),
  };
}

/** The texts that screens hand to their date pickers. */
@Service()
export class CalendarHelperService {
  private readonly hasEnglishCalendar = injectCountryRules().hasEnglishCalendar;
  private readonly dayPattern = countryDayInNumbers();

  /** The words are the language's; days in numbers are written and typed as everywhere in the country. */
  getLocale(): CalendarLocale {
    // For example "dd.MM.yyyy" becomes "dd.mm.yy".
    const dateFormat = this.dayPattern().replace('yyyy', 'yy').toLowerCase();
    // The pattern comes last, or the one from the table would win.
    return { ...this.wordsOfLanguage(), dateFormat };
  }

  /**
   * The order decides: Arabic is asked before the country rule, so ar-EG gets AR where cs-CZ gets
   * EG. Storage is read at each call, so a later change of language counts.
   */
  private wordsOfLanguage(): CalendarLocale {
    const language = localStorage.getItem(StorageKey.currentLanguage) ?? '';
    if (language.startsWith('ar')) return calendarLocales.AR;
    if (this.hasEnglishCalendar) return calendarLocales.EG;
    const locale = byLanguage[language];
    if (locale) return locale;
    return !language || language.startsWith('en') ? calendarLocales.EN : localeOfDateLibrary();
  }
}
