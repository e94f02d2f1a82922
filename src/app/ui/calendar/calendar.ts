/*
 * Joins a date field, its popup panel and the form control around one shared selection that the
 * host directives hold. Values from the form enter through `writeValue`, which reads texts into
 * days and puts them in the selection. Picked and typed days are first moved into the bounds, then
 * go through `updateModel`, which fills the same selection before it sets the form value in the
 * shape the mode asks for. Hiding the overlay marks the control as touched and, for a range,
 * completes and emits the period, so the days must be stored before the overlay hides.
 */
import { CdkTrapFocus } from '@angular/cdk/a11y';
import { CdkConnectedOverlay, CdkOverlayOrigin } from '@angular/cdk/overlay';
import { NgTemplateOutlet } from '@angular/common';
import { booleanAttribute, Component, computed, DestroyRef, inject, input, output } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { TranslatePipe } from '@ngx-translate/core';
import { set } from 'date-fns';
import { timer } from 'rxjs';
import { trackingData, withModifiers } from '#app/ui/bem';
import { ControlValueAccessorBase, provideValueAccessor } from '#app/ui/forms/control-value-accessor';
import { Icon } from '#app/ui/icon/icon';
import { CalendarFormat } from './calendar-format';
import { CalendarNavigation } from './calendar-navigation';
import { CalendarOverlay } from './calendar-overlay';
import { CalendarSelection, RangeEnd } from './calendar-selection';
import { DateRange } from './date-range';
import { DayRules } from './day-rules';
import { CalendarPanel } from './panel/calendar-panel';
import { RangeEnds } from './range-ends';
import { TypedDays } from './typed-days';

/** So long the picked day can be seen before the panel closes. */
const closingDelay = 150;

type FormEntry = Date | string | null | undefined;
type FormValue = FormEntry | readonly FormEntry[];

/**
 * The date picker: one day, several days, or with `selectionMode` "range" a period. Its `locale` comes from
 * `CalendarHelperService`. Screens take a day from `onSelect` and a period from `onClose`; forms bind it like
 * any control.
 */
@Component({
  selector: 'kav-nx-calendar',
  imports: [
    CalendarPanel,
    CdkConnectedOverlay,
    CdkOverlayOrigin,
    CdkTrapFocus,
    Icon,
    NgTemplateOutlet,
    RangeEnds,
    TranslatePipe,
    TypedDays,
  ],
  templateUrl: './calendar.html',
  hostDirectives: [
    {
      directive: CalendarFormat,
      inputs: [
        'locale',
        'dateFormat',
        'multipleSeparator',
        'rangeSeparator',
        'shortYearCutoff',
        'showTime',
        'timeOnly',
        'hourFormat',
        'showSeconds',
        'textOf',
      ],
    },
    {
      directive: CalendarSelection,
      inputs: ['selectionMode', 'selectedDate', 'dateRange', 'unit', 'maxDateCount'],
    },
    {
      directive: DayRules,
      inputs: [
        'minDate',
        'maxDate',
        'disabledDates',
        'disabledDays',
        'availableDates',
        'isDayDisabledCallback',
        'showOtherMonths',
        'selectOtherMonths',
      ],
    },
    {
      directive: CalendarNavigation,
      inputs: ['defaultDate', 'view', 'numberOfMonths', 'yearRange', 'monthNavigator'],
      outputs: ['onMonthChange'],
    },
    {
      directive: CalendarOverlay,
      inputs: ['inline', 'touchUI', 'appendTo', 'position', 'pageName', 'isPopPilotUser'],
      outputs: ['onShow', 'onClickOutside'],
    },
  ],
  providers: [provideValueAccessor(() => NxCalendarComponent)],
})
export class NxCalendarComponent extends ControlValueAccessorBase<FormValue> {
  private readonly destroyRef = inject(DestroyRef);
  protected readonly format = inject(CalendarFormat);
  private readonly rules = inject(DayRules);
  private readonly navigation = inject(CalendarNavigation);
  protected readonly selection = inject(CalendarSelection);
  protected readonly overlay = inject(CalendarOverlay);

  /** "string" hands the form texts instead of dates. */
  readonly dataType = input<'date' | 'string'>('date');
  /**
   * Counts only in single mode. A range closes once it is complete, and picking several days
   * leaves the panel open.
   */
  readonly hideOnDateTimeSelect = input(true);
  readonly required = input(false, { transform: booleanAttribute });
  readonly readonlyInput = input(false, { transform: booleanAttribute });
  readonly keepInvalid = input(false, { transform: booleanAttribute });
  readonly placeholder = input<string>();
  readonly inputId = input<string>();
  readonly name = input<string>();
  readonly tabindex = input<string | number>();
  readonly ariaLabelledBy = input<string>();
  /** The looks "reward", "performance" and "financeview". */
  readonly modifier = input('');

  /** A day was picked; only where one day is asked for. */
  readonly onSelect = output<Date>();
  /** The panel closes over a period; one without an end gets it now. */
  readonly onClose = output<DateRange>();

  /**
   * Several days are joined into one text, while a range keeps one text per day. Without days the
   * list stays empty instead of holding one blank text.
   */
  protected readonly texts = computed(() => {
    const mode = this.selection.selectionMode();
    const texts = this.selection.days().map((day) => this.format.show(day, mode));
    return mode === 'multiple' && texts.length ? [texts.join(', ')] : texts;
  });
  /**
   * The looks are found by substring, so a modifier of "reward performance" switches on both. The
   * error look needs no touch or blur: a required calendar without days has it from the start.
   */
  protected readonly classes = computed(() => {
    const looks = ['reward', 'performance', 'financeview'].filter((look) => this.modifier().includes(look));
    return withModifiers('nx-calendar', looks, {
      rangeSelection: this.selection.isRange(),
      error: this.required() && !this.selection.days().length,
      disabled: this.isDisabled(),
      advancedCalendar: this.overlay.isPilot(),
    });
  });
  protected readonly tracking = computed(() =>
    trackingData('icon_click', 'Date input', this.overlay.pageName()),
  );

  constructor() {
    super();
    // Hiding the panel counts as leaving the field. A range is finished here too, so one that has
    // just a start can still get its end.
    this.overlay.hidden.subscribe(() => {
      this.onTouched();
      if (this.selection.isRange()) this.finishRange();
    });
  }

  override writeValue(value: FormValue): void {
    super.writeValue(value);
    const mode = this.selection.selectionMode();
    // Wrapping and flattening lets one value and a list take the same path. Null and undefined
    // entries vanish, so `[date, null]`, the shape `updateModel` gives a half-chosen range, comes
    // back as one day.
    const days = [value]
      .flat()
      .flatMap((entry) => (typeof entry === 'string' ? this.format.read(entry, mode) : (entry ?? [])));
    // Goes straight to the selection and not through `updateModel`, so a value set by the form
    // raises no `onSelect`.
    this.selection.choose(days);
  }

  protected toggle(opener: HTMLElement, end: RangeEnd = 'From'): void {
    // Must be compared before the next line stores the new end; afterwards the two would be equal
    // and a switch between the ends would go unnoticed.
    const isOtherEnd = end !== this.selection.dateTypeSelected();
    this.selection.dateTypeSelected.set(end);
    // A closed panel opens. An open one stays when the other end is asked for, and closes when the
    // same end is asked for again.
    if (!this.overlay.overlayVisible()) this.overlay.showOverlay(opener);
    else if (isOtherEnd) this.navigation.open();
    else this.overlay.hideOverlay();
  }

  protected onDateSelect(date: Date): void {
    // The active day moves even to a day that can't be selected; the selection and the form value
    // then stay as they were.
    this.navigation.activeDay.set(date);
    if (!this.rules.isSelectable(date)) return;
    // The time is set before the bounds are applied, because it can carry a permitted day past
    // them. With `showTime`, a shown time of 15:00 and a `maxDate` of 10 March 12:00, picking 10
    // March passes `isSelectable`, becomes 15:00 and is then brought back to 12:00.
    const days = this.selection.after(this.rules.keepInBounds(this.withTime(date)));
    // A range is complete with its second day, or as soon as the "To" end was the one being
    // picked, even if the selection holds one day.
    const isComplete = days.length === 2 || this.selection.dateTypeSelected() === 'To';
    this.updateModel(days);
    // Comes after `updateModel`, since `finishRange` reads the selection once the overlay is
    // hidden.
    if (this.selection.isRange() && isComplete) this.overlay.hideOverlay();
    if (this.selection.selectionMode() === 'single' && this.hideOnDateTimeSelect()) {
      // The wait ends with the component, so a calendar destroyed within the delay doesn't touch
      // its overlay any more.
      timer(closingDelay)
        .pipe(takeUntilDestroyed(this.destroyRef))
        .subscribe(() => this.overlay.hideOverlay());
    }
  }

  /**
   * Typed days outside the bounds become the nearer bound. A typed range is finished at once,
   * without waiting for the overlay to hide.
   */
  protected onTyped(days: readonly Date[]): void {
    this.updateModel(days.map((day) => this.rules.keepInBounds(day)));
    if (this.selection.isRange()) this.finishRange();
  }

  /**
   * The selection keeps dates whatever `dataType` says; only the form value turns into texts.
   */
  private updateModel(days: readonly Date[]): void {
    const mode = this.selection.selectionMode();
    this.selection.choose(days);
    const values = this.dataType() === 'string' ? days.map((day) => this.format.formatDateTime(day)) : days;
    // Single mode gives the bare value, which is undefined when no day is left. A range gives a
    // pair whose second place is null until an end is chosen, and several days give the whole
    // list.
    if (mode === 'single') this.value = values[0];
    else this.value = mode === 'range' ? [values[0], values[1] ?? null] : values;
    // Emptying the field changes the form value but emits nothing here.
    if (mode === 'single' && days[0]) this.onSelect.emit(days[0]);
  }

  /**
   * Does nothing while the start is absent or no end can be found, so `onClose` carries two real
   * dates whenever it fires.
   */
  private finishRange(): void {
    const [fromDate, toDate = this.selection.missingEnd()] = this.selection.days();
    if (!fromDate || !toDate) return;
    // An end that was filled in goes to the model first, so the form and the listeners of
    // `onClose` get the same period.
    if (this.selection.missingEnd()) this.updateModel([fromDate, toDate]);
    this.onClose.emit({ fromDate, toDate });
  }

  /** A day keeps the time that was shown so far. */
  private withTime(day: Date): Date {
    if (!this.format.showTime()) return day;
    // The first chosen day gives the time, then the default date, then the present moment. If the
    // first day shows 14:30:15, a pick of 5 March becomes 5 March 14:30:15; in a range the second
    // day takes the time of the first as well.
    const shown = this.selection.days()[0] ?? this.navigation.defaultDate() ?? new Date();
    return set(day, { hours: shown.getHours(), minutes: shown.getMinutes(), seconds: shown.getSeconds() });
  }
}
