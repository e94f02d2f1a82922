/*
 * Shows one of two calendars for the delivery day: a week calendar where the store has its
 * customers ask for weeks, a day calendar otherwise. Both show the chosen day of the injected
 * HandledOrder and hand a selection straight to its pick, so the field keeps no choice of its own.
 * The day calendar is given both ends of the offered range, the week calendar only the first.
 */
import { Component, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { FeaturesService } from '#app/core/features/features-service';
import { CalendarHelperService } from '#app/core/language/calendar-helper-service';
import { NxCalendarComponent } from '#app/ui/calendar/calendar';
import { WeekCalendarComponent } from '#app/ui/week-calendar/week-calendar';
import { HandledOrder } from './handled-order';

/** Asks on which day, or in which week, a new order is delivered. */
@Component({
  selector: 'kav-day-field',
  imports: [NxCalendarComponent, TranslatePipe, WeekCalendarComponent],
  template: `
    <span class="input__caption" id="delivery-day">{{ caption | translate }}</span>
    @if (day.isWeek()) {
      <kav-week-calendar
        ariaLabelledBy="delivery-day"
        pageName="Order Modal"
        [from]="day.offered().first"
        [locale]="locale"
        [selectedDateOfWeek]="day.chosen()"
        (onSelect)="day.pick($event)"
      />
    } @else {
      <kav-nx-calendar
        ariaLabelledBy="delivery-day"
        pageName="Order Modal"
        [locale]="locale"
        [maxDate]="day.offered().last"
        [minDate]="day.offered().first"
        [readonlyInput]="true"
        [selectOtherMonths]="true"
        [selectedDate]="day.chosen()"
        (onSelect)="day.pick($event)"
      />
    }
  `,
  host: { style: 'display: block' },
})
export class DayField {
  /**
   * DistributorOrderModal provides itself as HandledOrder, so a field inside that dialog works on
   * the same day state from which the dialog takes the agreed day.
   */
  protected readonly day = inject(HandledOrder).day;
  protected readonly locale = inject(CalendarHelperService).getLocale();
  protected readonly caption = inject(FeaturesService).ShowAndCalculateExpectedDeliveryTime
    ? 'distributor.distributor-order-modal.estimated-delivery-date'
    : 'distributor.distributor-order-modal.choose-delivery-date';
}
