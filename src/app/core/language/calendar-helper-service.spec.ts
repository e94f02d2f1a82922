/*
 * Checks which date picker texts getLocale hands out and how it words the country's date pattern.
 * Each case first lays down what the service reads, namely the stored language, the configuration,
 * the default locale of date-fns or the fetched settings, and only then injects the service.
 */
import { TestBed } from '@angular/core/testing';
import { setDefaultOptions } from 'date-fns';
import { hu } from 'date-fns/locale/hu';
import {
  ConfigurationName,
  OPCO_CONFIGURATION,
  opcoConfiguration,
} from '#app/core/config/opco-configuration';
import { settingsFetched } from '#app/core/settings/actions';
import { settingsWith } from '../../../testing/settings-with';
import { startStore } from '../../../testing/store-test-bed';
import { CalendarHelperService } from './calendar-helper-service';
import { CalendarLocale, calendarLocales } from './calendar-locale';
import { my, rw } from './own-date-locales';

const { AR, CZ, EG, EN, VN } = calendarLocales;

describe('CalendarHelperService', () => {
  it.each<[string | null, ConfigurationName, CalendarLocale]>([
    ['cs-CZ', 'CZ', CZ],
    ['vi-VN', 'CZ', VN],
    ['en-JM', 'CZ', EN],
    [null, 'CZ', EN],
    ['cs-CZ', 'EG', EG],
    ['ar-EG', 'EG', AR],
  ])('chooses the texts for %s in %s', (language, currentConfigurationName, locale) => {
    // Null stands for a browser that remembers nothing; setItem would store it as the string
    // "null", which is a language code to the service.
    if (language) localStorage.setItem('current-language', language);
    const configuration = { ...opcoConfiguration, currentConfigurationName };
    startStore({ provide: OPCO_CONFIGURATION, useValue: configuration });
    // getLocale returns a new object, so identity is checked on the array, which the spread passes
    // on by reference.
    expect(TestBed.inject(CalendarHelperService).getLocale().dayNames).toBe(locale.dayNames);
  });

  it.each([
    ['hu-HU', hu, ['vasárnap', 'január', 1]],
    ['rw-RW', rw, ['Ku cyumweru', 'Mutarama', 1]],
    ['my-MM', my, ['တနင်္ဂနွေ', 'ဇန်နဝါရီ', 0]],
  ])('takes names and first day of the week for %s from the date library', (language, locale, expected) => {
    setDefaultOptions({ locale });
    localStorage.setItem('current-language', language);
    startStore();
    const { dayNames, firstDayOfWeek, monthNames } = TestBed.inject(CalendarHelperService).getLocale();
    // The default locale belongs to the whole date-fns module. It is taken back before the
    // expectation, so that a failing case does not leave its language to the next.
    setDefaultOptions({});
    expect([dayNames[0], monthNames[0], firstDayOfWeek]).toEqual(expected);
  });

  it.each([
    ['yyyy.MM.dd', 'yy.mm.dd'],
    ['ddd d MMM yyyy', 'dd/mm/yy'],
  ])('writes and reads days in numbers where the country has %s', (dateFormat, expected) => {
    // Raw, the second pattern would become "ddd d mmm yy"; the expected form has day and month in
    // digits.
    startStore().store.dispatch(settingsFetched({ ...settingsWith(), dateFormat }));
    expect(TestBed.inject(CalendarHelperService).getLocale().dateFormat).toBe(expected);
  });

  // Guards the space-separated lists: a missing or doubled space shifts every later name and
  // changes the count.
  it.each(Object.entries(calendarLocales))('has a name for every day and month in %s', (_, locale) => {
    for (const days of [locale.dayNames, locale.dayNamesShort, locale.dayNamesMin])
      expect(days).toHaveLength(7);
    for (const months of [locale.monthNames, locale.monthNamesShort]) expect(months).toHaveLength(12);
  });
});
