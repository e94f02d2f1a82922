/*
 * Drives the date picker through a host component as a user would, by clicks, typed text and keys,
 * and checks what it hands over. The host shows one of three pickers: a single day with limits, a
 * range, or a form control with several days. Each test calls start first, which builds the
 * fixture that the other helpers rely on, and the clock stands at 3 February 2027, 10:00, unless a
 * test moves it.
 */
import { Component, signal } from '@angular/core';
import { ComponentFixture, TestBed } from '@angular/core/testing';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { format } from 'date-fns';
import { OPCO_CONFIGURATION, opcoConfiguration } from '#app/core/config/opco-configuration';
import { calendarLocales } from '#app/core/language/calendar-locale';
import { NxCalendarComponent } from './calendar';
import { DateRange } from './date-range';

/**
 * Months count from 0, so 1 is February.
 */
const february = (day: number, hours = 0) => new Date(2027, 1, day, hours);

@Component({
  imports: [NxCalendarComponent, ReactiveFormsModule],
  template: `
    @if (what() === 'day') {
      <kav-nx-calendar
        [isDayDisabledCallback]="isSunday"
        [locale]="locale"
        [minDate]="minDate"
        [selectOtherMonths]="true"
        [selectedDate]="chosen()"
        (onSelect)="log.push(write($event))"
      />
    } @else if (what() === 'range') {
      <kav-nx-calendar
        selectionMode="range"
        [dateRange]="range"
        [locale]="locale"
        (onClose)="log.push(write($event.fromDate) + ' to ' + write($event.toDate))"
      />
    } @else {
      <kav-nx-calendar
        dataType="string"
        selectionMode="multiple"
        [formControl]="control"
        [locale]="locale"
        [maxDateCount]="2"
      />
    }
  `,
})
class Host {
  readonly what = signal<'day' | 'range' | 'form'>('day');
  readonly locale = calendarLocales.EN;
  /**
   * The limit lies in the afternoon on purpose: 2 February itself stays on offer, but picking it
   * hands over 14:00 instead of midnight.
   */
  readonly minDate = february(2, 14);
  readonly chosen = signal<Date | null>(null);
  readonly control = new FormControl<unknown>(['05.02.2027']);
  readonly log: string[] = [];
  readonly isSunday = (day: Date) => day.getDay() === 0;
  readonly write = (date: Date) => format(date, 'd.M. H:mm');

  /** A new object at each look, as a page may write it. */
  get range(): DateRange {
    // The selection compares the days and not the objects, so these fresh objects do not undo a
    // pick in progress.
    return { fromDate: february(1), toDate: february(20) };
  }
}

describe('NxCalendarComponent', () => {
  let fixture: ComponentFixture<Host>;

  async function start(
    what: 'day' | 'range' | 'form',
    currentConfigurationName = opcoConfiguration.currentConfigurationName,
  ) {
    // Has to come before the component is created, since the country rules are injected at that
    // point.
    TestBed.overrideProvider(OPCO_CONFIGURATION, {
      useValue: { ...opcoConfiguration, currentConfigurationName },
    });
    fixture = TestBed.createComponent(Host);
    fixture.componentInstance.what.set(what);
    await fixture.whenStable();
    return fixture.componentInstance;
  }
  const opener = (index = 0) =>
    fixture.nativeElement.querySelectorAll('[aria-haspopup]')[index] as HTMLInputElement;
  // Searches the whole document, because the panel need not lie inside the fixture's element.
  const panel = () => document.querySelector('[role=dialog]');
  const focused = () => document.activeElement?.getAttribute('aria-label');
  async function open(index?: number) {
    opener(index).click();
    await fixture.whenStable();
  }
  async function pick(day: string) {
    // The comma and year keep "February 1" from matching "February 10, 2027". A day that is not
    // there is passed over silently, so the tests must check the outcome.
    document.querySelector<HTMLElement>(`[role=dialog] button[aria-label*="${day}, 2027"]`)?.click();
    await fixture.whenStable();
  }
  async function press(...keys: string[]) {
    for (const key of keys) {
      // Looks up the focused element anew for each key, since the key before may have moved the
      // focus.
      document.activeElement?.dispatchEvent(new KeyboardEvent('keydown', { key, bubbles: true }));
      await fixture.whenStable();
    }
  }

  beforeEach(() => {
    // Only Date is faked; real timers keep running, which whenStable and waitFor depend on.
    vi.useFakeTimers({ toFake: ['Date'], now: february(3, 10) });
  });
  afterEach(() => void vi.useRealTimers());

  it('hands over the picked day, never one that is not on offer, and gives the keyboard back', async () => {
    const { log } = await start('day');
    await open();
    await pick('February 1');
    // The 1st lies before minDate and the 7th is a Sunday, so neither may reach the log.
    await pick('February 7');
    expect(log).toEqual([]);
    await pick('February 2');
    expect(log).toEqual(['2.2. 14:00']);
    await vi.waitFor(() => expect(panel()).toBeNull());
    expect(document.activeElement).toBe(opener());
  });

  it('opens in the month of the next day on offer, also where the present one has none left', async () => {
    // On 30 January the earliest day on offer is 2 February, so January has nothing left to pick.
    vi.setSystemTime(new Date(2027, 0, 30));
    await start('day');
    await open();
    expect(panel()?.textContent).toContain('February');
  });

  it('opens in the month of the chosen day, with those of its neighbours within reach', async () => {
    const { chosen, log } = await start('day');
    chosen.set(new Date(2027, 2, 31));
    await fixture.whenStable();
    await open();
    expect(focused()).toBe('Wednesday, March 31, 2027');
    await pick('April 1');
    expect(log).toEqual(['1.4. 0:00']);
  });

  it('reads typed days, and puts the old one back for what names none on offer', async () => {
    const { log } = await start('day');
    opener().value = 'old';
    opener().dispatchEvent(new Event('focus'));
    expect([opener().selectionStart, opener().selectionEnd]).toEqual([0, 3]);
    // A Friday and a Saturday are accepted, the second without leading zeros. Then come a Sunday,
    // a day that does not exist and a word, after each of which the field returns to the 6th.
    for (const text of ['05.02.2027', '6.2.2027', '07.02.2027', '31.02.2027', 'soon']) {
      opener().value = text;
      opener().dispatchEvent(new Event('input'));
      opener().dispatchEvent(new Event('blur'));
      await fixture.whenStable();
    }
    expect(log).toEqual(['5.2. 0:00', '6.2. 0:00']);
    expect(opener().value).toBe('06.02.2027');
  });

  it('is led by the keyboard across months, and Escape closes nothing else', async () => {
    await start('day');
    const hearOutside = vi.fn();
    window.addEventListener('keydown', hearOutside);
    opener().focus();
    await press('Enter');
    expect(focused()).toBe('Wednesday, February 3, 2027');
    // The three steps up are a week each, so Home has to land on Monday 15 March for the walk to
    // end on 22 February. It thus crosses the month's border in both directions.
    await press('ArrowDown', 'End', 'ArrowRight', 'PageDown', 'Home', 'ArrowUp', 'ArrowUp', 'ArrowUp');
    expect(focused()).toBe('Monday, February 22, 2027');
    // Forgets the keys pressed so far, so that the check below is about Escape alone.
    hearOutside.mockClear();
    await press('Escape');
    expect(panel()).toBeNull();
    expect(hearOutside).not.toHaveBeenCalled();
    expect(document.activeElement).toBe(opener());
    window.removeEventListener('keydown', hearOutside);
  });

  it('takes a period from two clicks, and one day when it closes after the first', async () => {
    const { log } = await start('range');
    await open();
    await pick('February 10');
    // Lies before the start just picked, so it begins the period anew instead of ending it; the
    // next click on the same day completes it as 5 to 5.
    await pick('February 5');
    expect(log).toEqual([]);
    await pick('February 5');
    expect(panel()).toBeNull();
    await open();
    await pick('February 9');
    // Closes the panel with only a start chosen, and the start then stands for the missing end
    // too.
    document.body.click();
    expect(log).toEqual(['5.2. 0:00 to 5.2. 0:00', '9.2. 0:00 to 9.2. 0:00']);
  });

  it('changes start and end on their own in "QEL", never to an end before the start', async () => {
    const { log } = await start('range', 'QEL');
    const [from, to] = [0, 1];
    await open(to);
    await pick('February 25');
    await open(from);
    await pick('February 5');
    // Only a new start was picked, so the end of before, the 25th, is kept.
    document.body.click();
    await fixture.whenStable();
    await open(to);
    // Lies before the start of the 5th, so it is not taken as an end: the start stays and the 25th
    // is logged again.
    await pick('February 4');
    await open(to);
    await pick('February 5');
    expect(log).toEqual([
      '1.2. 0:00 to 25.2. 0:00',
      '5.2. 0:00 to 25.2. 0:00',
      '5.2. 0:00 to 25.2. 0:00',
      '5.2. 0:00 to 5.2. 0:00',
    ]);
  });

  it('is a form control, which can hold several days as texts', async () => {
    const { control } = await start('form');
    expect(opener().value).toBe('05.02.2027');
    await open();
    // The 5th is already chosen, so its click removes it. The 9th and 8th fill both places in the
    // order they were picked, and the 10th is ignored because maxDateCount is 2.
    for (const day of [5, 9, 8, 10]) await pick(`February ${day}`);
    expect(control.value).toEqual(['09.02.2027', '08.02.2027']);
    control.disable();
    await fixture.whenStable();
    expect(opener().disabled).toBe(true);
  });
});
