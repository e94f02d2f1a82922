import { inject, Service } from '@angular/core';
import { ConfigurationService } from '#app/core/config/configuration-service';
import { StorageKey } from '#app/core/config/storage-key';
import { CalendarLocale, calendarLocales } from './calendar-locale';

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

/** The texts that screens hand to their date pickers. */
@Service()
export class CalendarHelperService {
  private readonly configurationService = inject(ConfigurationService);

  getLocale(): CalendarLocale {
    const language = localStorage.getItem(StorageKey.currentLanguage) ?? '';
    if (language.startsWith('ar')) return calendarLocales.AR;
    if (this.configurationService.getCurrentConfiguration() === 'EG') return calendarLocales.EG;
    return byLanguage[language] ?? calendarLocales.EN;
  }
}
