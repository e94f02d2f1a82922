/*
 * Checks which Monday is proposed for a given moment, first in the plain date functions and then
 * in the week picker. The picker's tests go through `start`, which sets the clock, logs a user in
 * and creates the component, in that order; the settings are in the store before that. What the
 * picker reports is gathered in `picked`, and what its field shows is read as a week number.
 */
import { TestBed } from '@angular/core/testing';
import { provideStore, Store } from '@ngrx/store';
import { TranslateService } from '@ngx-translate/core';
import { format } from 'date-fns';
import { BehaviorSubject } from 'rxjs';
import type { CurrentUser } from '#app/api/security/types';
import { authUserLoginSuccess } from '#app/core/auth-state/actions';
import { authReducer } from '#app/core/auth-state/reducer';
import { OPCO_CONFIGURATION, opcoConfiguration } from '#app/core/config/opco-configuration';
import { calendarLocales } from '#app/core/language/calendar-locale';
import { settingsStoreFetched } from '#app/core/settings/actions';
import { settingsReducer } from '#app/core/settings/reducer';
import { checkPrefferedDeliveryDate, proposeWeek } from './delivery-week';
import { DeliveryWeekExchange } from './delivery-week-exchange';
import { WeekCalendarComponent } from './week-calendar';

/**
 * Writes the time too, so that a date other than local midnight fails.
 */
const write = (date: Date) => format(date, 'yyyy-MM-dd HH:mm');

// 4 February 2027 is a Thursday.
it.each([
  ['2027-02-04T17:00', 7, '2027-02-15'],
  ['2027-02-04T17:02', 7, '2027-02-22'],
  ['2027-02-05T08:00', 7, '2027-02-22'],
  ['2027-02-06T23:58', 7, '2027-02-22'],
  ['2027-02-06T23:59:30', 7, '2027-02-15'],
  ['2027-02-07T12:00', 7, '2027-02-22'],
  ['2027-02-08T12:00', 7, '2027-02-22'],
  ['2027-02-03T12:00', 0, '2027-02-08'],
])('on %s, %i days ahead, proposes the week of %s', (time, days, monday) => {
  // A time without a zone is read as local. On Thursday at 17:02 seven days are added to the seven
  // given: 18 February, whose next Monday is the 22nd. At 17:00 it is still the 15th.
  const now = new Date(time);
  expect(write(proposeWeek(now, days + checkPrefferedDeliveryDate(now)))).toBe(`${monday} 00:00`);
});

describe('WeekCalendarComponent', () => {
  // These replace the shared exchange, so that a test can ask for the proposal and see what was
  // reported.
  const dataDateUpdate$ = new BehaviorSubject<boolean | null>(null);
  const setDataDate = vi.fn();
  const picked: string[] = [];

  async function start(now: string, outletWeeks?: number, chosen?: Date, from?: Date) {
    // Only the date is faked; timers run on, so that `whenStable` can settle.
    vi.useFakeTimers({ toFake: ['Date'], now: new Date(now) });
    const outlet = { id: 'o', overridePreferredDeliveryWeekStartsAfterWeeks: outletWeeks };
    const user: CurrentUser = { id: 'u', userName: 'u', userType: 'Customer', contact: { outlet } };
    const store = TestBed.inject(Store);
    store.dispatch(authUserLoginSuccess({ user, homePageUrl: '' }));
    const fixture = TestBed.createComponent(WeekCalendarComponent);
    fixture.componentRef.setInput('locale', calendarLocales.EG);
    fixture.componentRef.setInput('selectedDateOfWeek', chosen);
    fixture.componentRef.setInput('from', from);
    fixture.componentInstance.onSelect.subscribe((monday) => picked.push(write(monday)));
    await fixture.whenStable();
    const element = fixture.nativeElement as HTMLElement;
    return { fixture, field: element.querySelector('input') as HTMLInputElement };
  }

  beforeEach(() => {
    // The list is shared by the tests and has to start empty, as they compare its whole content or
    // length.
    picked.length = 0;
    const configuration = { ...opcoConfiguration, currentConfigurationName: 'QEL' };
    TestBed.configureTestingModule({
      providers: [
        provideStore({ settings: settingsReducer, auth: authReducer }),
        { provide: OPCO_CONFIGURATION, useValue: configuration },
        { provide: DeliveryWeekExchange, useValue: { dataDateUpdate$, setDataDate } },
      ],
    });
    const settings = {
      preferredDeliveryDateAsWeekOnCheckoutPage: true,
      preferredDeliveryWeekStartsAfterWeeksOnCheckoutPage: 1,
    };
    TestBed.inject(Store).dispatch(settingsStoreFetched([{ id: '', settings }]));
    TestBed.inject(TranslateService).setTranslation('en', {
      shared: { 'week-calendar': { 'week-of-year': 'Week {{ week }}, {{ year }}' } },
    });
  });
  afterEach(() => void vi.useRealTimers());

  it('reports the proposed week at once, and goes back to it when asked', async () => {
    // The outlet's two weeks win over the one week in the settings: 27 January plus 14 days is 10
    // February, and the next Monday is the 15th.
    const { fixture, field } = await start('2027-01-27T23:30', 2);
    expect(picked).toEqual(['2027-02-15 00:00']);
    // The text carries the local calendar day as midnight UTC, whatever the zone of the machine.
    expect(setDataDate).toHaveBeenCalledWith('2027-02-15T00:00:00.000Z');

    field.click();
    await fixture.whenStable();
    // 28 February is a Sunday and belongs to the week that began on Monday the 22nd.
    document.querySelector<HTMLElement>('[role=dialog] [aria-label*="February 28"]')?.click();
    await fixture.whenStable();
    expect(picked.slice(1)).toEqual(['2027-02-22 00:00']);
    expect(field.value).toContain('08, 2027');

    dataDateUpdate$.next(true);
    await fixture.whenStable();
    expect(field.value).toContain('07, 2027');
    // Going back to the proposal changes the field but reports no new choice.
    expect(picked).toHaveLength(2);
  });

  // The number counts reports. The proposal is 8 February, week 6: a later choice stays and
  // nothing is reported, an earlier one gives way to the proposal, unless `from` allows it. 22
  // January is a Friday and shows as week 3.
  it.each([
    ['2027-02-22', '08, 2027', 0, undefined],
    ['2027-01-18', '06, 2027', 1, undefined],
    ['2027-01-18', '03, 2027', 0, '2027-01-12'],
    ['2027-01-22', '03, 2027', 0, '2027-01-12'],
  ])('made again after %s was chosen, shows week %s', async (chosen, week, proposals, from) => {
    const earliest = from ? new Date(`${from}T00:00`) : undefined;
    const { field } = await start('2027-01-27T12:00', undefined, new Date(`${chosen}T00:00`), earliest);
    expect(field.value).toContain(week);
    expect(picked).toHaveLength(proposals);
  });

  it('lets an earlier week be picked on a Sunday than it proposes', async () => {
    const { fixture, field } = await start('2027-02-07T12:00');
    field.click();
    await fixture.whenStable();
    // The proposal is the 22nd. The 14th lies in the week of the 8th, too early, and its click
    // reports nothing; the 15th can be picked.
    for (const day of ['February 14', 'February 15'])
      document.querySelector<HTMLElement>(`[role=dialog] [aria-label*="${day}"]`)?.click();
    expect(picked).toEqual(['2027-02-22 00:00', '2027-02-15 00:00']);
  });

  // The proposed Mondays are 29 December 2025, 28 December 2026 and 4 January 2027. The first
  // already belongs to week 1 of 2026, as that week holds the year's first Thursday.
  it.each([
    ['2025-12-15T12:00', '01, 2026'],
    ['2026-12-14T12:00', '53, 2026'],
    ['2026-12-21T12:00', '01, 2027'],
  ])('from %s on names the week %s after the year that it belongs to', async (now, label) => {
    const { field } = await start(now);
    expect(field.value).toContain(label);
  });
});
