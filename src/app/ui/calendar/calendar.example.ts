/*
 * Shows the date picker for a single day, for a range and inline, with the week calendar among
 * them. All four share one locale, which is read once when the example is created, so a later
 * change of language does not reach them.
 */
import { Component, inject } from '@angular/core';
import { CalendarHelperService } from '#app/core/language/calendar-helper-service';
import { WeekCalendarComponent } from '#app/ui/week-calendar/week-calendar';
import { NxCalendarComponent } from './calendar';

@Component({
  selector: 'kav-calendar-example',
  imports: [NxCalendarComponent, WeekCalendarComponent],
  template: `
    <kav-nx-calendar placeholder="Delivery day" [locale]="locale" />
    <kav-nx-calendar placeholder="From, to" selectionMode="range" [locale]="locale" />
    <kav-week-calendar [locale]="locale" />
    <kav-nx-calendar inline [locale]="locale" />
  `,
  styles: `
    :host {
      display: flex;
      flex-wrap: wrap;
      align-items: center;
      gap: var(--space-4);
    }
  `,
})
export class CalendarExample {
  protected readonly locale = inject(CalendarHelperService).getLocale();
}
