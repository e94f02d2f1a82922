/*
 * Checks the date texts that the app shows and sends, together with the small helpers for Mondays
 * and the ends of months. The formatting service comes from the test injector after the store has
 * started and the week texts are set. Tests that depend on a zone set TZ themselves, and it is
 * reset after each test.
 */
import { TestBed } from '@angular/core/testing';
import { Store } from '@ngrx/store';
import { TranslateService } from '@ngx-translate/core';
import { settingsFetched } from '#app/core/settings/actions';
import { settingsWith } from '../../../testing/settings-with';
import { startStore } from '../../../testing/store-test-bed';
import { DateFormatParserService } from './date-format-parser-service';
import { DateService } from './date-service';
import { endOfMonthDate, toLocalIsoString } from './month-range-helpers';

describe('date texts', () => {
  let dates: DateFormatParserService;

  let store: Store;

  beforeEach(() => {
    ({ store } = startStore());
    // The week label fills the placeholders of the second text, while the export puts only the
    // first word before its numbers.
    TestBed.inject(TranslateService).setTranslation('en', {
      shared: { 'week-calendar': { week: 'Week', 'week-of-year': 'Week {{ week }}, {{ year }}' } },
    });
    dates = TestBed.inject(DateFormatParserService);
  });
  afterEach(() => vi.unstubAllEnvs());

  it.each(['America/New_York', 'Europe/Prague', 'Asia/Ho_Chi_Minh'])(
    'keep a day without a time on its day, also in %s',
    (place) => {
      vi.stubEnv('TZ', place);
      expect(dates.dateFormat('2024-05-01T00:00:00Z')).toBe('Wed, 01/05/2024');
      expect(dates.dateFormatStoreMOU('2024-05-01')).toBe('2024-05-01');
      expect(dates.dateFormatLoyalty('2024-05-01T00:00:00Z')).toBe('01-May-2024');
    },
  );

  it('put day, month and year in the order of the country', () => {
    // The service exists already when the settings arrive. The new order still shows, because the
    // pattern is asked for at each writing and not kept from the start.
    store.dispatch(settingsFetched({ ...settingsWith(), dateFormat: 'yyyy.MM.dd' }));
    const day = '2024-05-01T00:00:00Z';
    expect([dates.dateFormat(day), dates.getDate(day), dates.weekSpan(day)]).toEqual([
      'Wed, 2024.05.01',
      '2024.05.01',
      '2024.04.29 – 2024.05.05',
    ]);
  });

  it('show a time on the user’s clock', () => {
    vi.stubEnv('TZ', 'Asia/Ho_Chi_Minh');
    // Vietnam is seven hours ahead, so 20:30 universal time on 1 May is 03:30 on 2 May there.
    expect(dates.dateFormat('2024-05-01T20:30:00Z')).toBe('Thu, 02/05/2024');
    expect(dates.getTime('2024-05-01T20:30:00.1234567Z')).toBe('03:30');
    expect(dates.dateFormatLoyalty('2024-05-01T20:30:00+07:00')).toBe('01-May-2024');
    // The text carries the local 03:30 with a Z behind it, so it names another moment than the
    // date that was passed in.
    expect(dates.getFormattedDeliveryDate(new Date('2024-05-01T20:30:00Z'))).toBe('2024-05-02T03:30:00.000Z');
  });

  it('send a day as a day, also one without a midnight', () => {
    vi.stubEnv('TZ', 'Africa/Cairo');
    // In Cairo the clocks go from midnight to one on 24 April 2026, so this date is already 01:00.
    // It equals the start of its day all the same, and is sent with midnight rather than with
    // T01:00.
    const sent = [23, 24].map((day) => dates.getFormattedDeliveryDate(new Date(2026, 3, day)));
    expect(sent).toEqual(['2026-04-23T00:00:00.000Z', '2026-04-24T00:00:00.000Z']);
  });

  it('tell the week of a moment by the user’s clock or by a universal one', () => {
    vi.stubEnv('TZ', 'Asia/Ho_Chi_Minh');
    // In Vietnam this is 03:30 on Monday 6 May, in week 19. A universal clock still shows Sunday 5
    // May, the last day of week 18.
    const sundayNight = '2024-05-05T20:30:00Z';
    expect([dates.weekFormat(sundayNight), dates.weekDays(sundayNight)]).toEqual([
      'Week 19, 2024',
      'Week 18, 2024',
    ]);
  });

  // The year is that of the ISO week, not of the day: Monday 30 December 2024 opens week 1 of
  // 2025, and Sunday 1 January 2023 closes week 52 of 2022. Week 6 stays a single digit in the
  // label, but is padded in the last form.
  it.each([
    ['2024-12-30T00:00:00Z', 'Week 01, 2025', 'Week 1-2025', '01, 2025'],
    ['2024-01-01T00:00:00Z', 'Week 01, 2024', 'Week 1-2024', '01, 2024'],
    ['2027-01-04T00:00:00Z', 'Week 01, 2027', 'Week 1-2027', '01, 2027'],
    ['2023-01-01T00:00:00Z', 'Week 52, 2022', 'Week 52-2022', '52, 2022'],
    ['2024-02-05T00:00:00Z', 'Week 6, 2024', 'Week 6-2024', '06, 2024'],
  ])('put %s into the year of its week', (date, label, exported, padded) => {
    expect([dates.weekFormat(date), dates.weekDays(date)]).toEqual([label, label]);
    expect([dates.exportWeekDays(date), dates.dateFormatMOU(date)]).toEqual([exported, padded]);
  });

  it('are empty where the server sends no date, or none that can be read', () => {
    expect([dates.dateFormat(null), dates.dateFormat('Undefined'), dates.getDate(undefined)]).toEqual([
      '',
      '',
      '',
    ]);
  });

  // Weekdays are the part that differs: the server's ddd and dddd become EEE and EEEE, while dd
  // stays the day of the month.
  it.each([
    ['dd.MM.yyyy', 'dd.MM.yyyy'],
    ['ddd, dd/MM/yyyy', 'EEE, dd/MM/yyyy'],
    ['dddd dd MMMM', 'EEEE dd MMMM'],
  ])('read the server’s format %s', (server, pattern) => {
    expect(dates.parseDateFormatForDatePipe(server)).toBe(pattern);
  });
});

it('finds the Monday on or after a day', () => {
  const service = TestBed.inject(DateService);
  const next = (day: number) => service.getNextMondayDate(new Date(2024, 4, day)).getDate();
  // In May 2024 the 6th is a Monday. Sunday the 5th moves on to it, the 6th stays, and the 7th and
  // 11th go on to the 13th.
  expect([5, 6, 7, 11].map(next)).toEqual([6, 6, 13, 13]);
});

it('ends a month on its last second', () => {
  // Month 1 is February, and day 0 of the month after it is its last day, the 29th in a leap year.
  // The milliseconds are left at zero.
  expect(toLocalIsoString(endOfMonthDate(2024, 1))).toBe('2024-02-29T23:59:59.000');
});
