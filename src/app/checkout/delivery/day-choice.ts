/*
 * Shows the control for choosing the delivery date and passes each choice on to DeliveryDay, which
 * holds the state. A week calendar comes first if the store delivers by the week; otherwise the
 * page shows a loading note, a button to ask again after a failure, or the day calendar, in that
 * order. The button for any day appears below whichever of these is shown, as long as the choice
 * can be cleared.
 */
import { Component, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { CalendarHelperService } from '#app/core/language/calendar-helper-service';
import { ButtonComponent } from '#app/ui/button/button';
import { NxCalendarComponent } from '#app/ui/calendar/calendar';
import { WeekCalendarComponent } from '#app/ui/week-calendar/week-calendar';
import { DayCheck } from './day-check';
import { DeliveryDay } from './delivery-day';
import { FoldedText } from './folded-text';

/** Where the user says on which day, or in which week, he wants the delivery. */
@Component({
  selector: 'kav-day-choice',
  imports: [ButtonComponent, FoldedText, NxCalendarComponent, TranslatePipe, WeekCalendarComponent],
  template: `
    @if (day.message(); as message) {
      <kav-folded-text [text]="message" />
    }
    <span class="input__caption" id="delivery-day">{{
      (day.isWeek() ? 'checkout.delivery-week' : 'checkout.delivery-day') | translate
    }}</span>
    @if (day.isWeek()) {
      @for (offer of [dayCheck.gone()]; track offer) {
        <kav-week-calendar
          ariaLabelledBy="delivery-day"
          pageName="Summary"
          [isRequired]="day.isRequired()"
          [locale]="locale"
          [selectedDateOfWeek]="day.selected()"
          (onSelect)="day.choose($event)"
        />
      }
    } @else if (day.isLoading()) {
      <p role="status">{{ 'checkout.days-loading' | translate }}</p>
    } @else if (day.hasFailed()) {
      <kav-button
        buttonType="button"
        modifier="rounded bordered"
        [caption]="'checkout.days-again' | translate"
        (kavClick)="day.readAgain()"
      />
    } @else {
      <kav-nx-calendar
        ariaLabelledBy="delivery-day"
        pageName="Summary"
        [availableDates]="day.available() ?? []"
        [isDayDisabledCallback]="day.isDisabled"
        [locale]="locale"
        [readonlyInput]="true"
        [required]="day.isRequired()"
        [selectOtherMonths]="true"
        [selectedDate]="day.selected()"
        (onSelect)="day.choose($event)"
      />
    }
    @if (day.canBeCleared()) {
      <kav-button
        buttonType="button"
        modifier="rectangle-large light"
        icon="close"
        [caption]="'checkout.any-day' | translate"
        [iconLeft]="true"
        (kavClick)="day.clear()"
      />
    }
  `,
  host: { style: 'display: block' },
})
export class DayChoice {
  /**
   * Not provided by this component, so an ancestor has to provide it, and shares the same
   * instance.
   */
  protected readonly day = inject(DeliveryDay);
  /**
   * Its count is the tracked item of the loop around the week calendar: when it goes from 0 to 1,
   * Angular discards that calendar and builds a fresh one.
   */
  protected readonly dayCheck = inject(DayCheck);
  protected readonly locale = inject(CalendarHelperService).getLocale();
}
