/*
 * Switches between the months and the lists of months or years, and keeps the keyboard focus on
 * the right element while it does. Arrow keys in a table of days become a new active day in the
 * shared navigation; after the next render the focus follows to the element that then has tabindex
 * 0. A change of view moves the focus in the same way.
 */
import { Directionality } from '@angular/cdk/bidi';
import {
  afterNextRender,
  Component,
  computed,
  effect,
  ElementRef,
  inject,
  Injector,
  input,
  output,
  untracked,
} from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { CalendarFormat } from '../calendar-format';
import { CalendarNavigation } from '../calendar-navigation';
import { dayAfterKey } from '../day-keys';
import { CalendarHeader } from './calendar-header';
import { CalendarList } from './calendar-list';
import { DayGrid } from './day-grid';

/** The months, or a list to jump by, and the keyboard's way through them. */
@Component({
  selector: 'kav-calendar-panel',
  imports: [CalendarHeader, CalendarList, DayGrid, TranslatePipe],
  templateUrl: './calendar-panel.html',
  host: { '(keydown)': 'moveDay($event)' },
})
export class CalendarPanel {
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly directionality = inject(Directionality);
  private readonly injector = inject(Injector);
  private readonly locale = inject(CalendarFormat).locale;
  protected readonly navigation = inject(CalendarNavigation);

  /** The panel takes the keyboard as soon as it shows. */
  readonly takesFocus = input(false);
  readonly pick = output<Date>();

  protected readonly view = this.navigation.currentView;
  /**
   * The view of days may show several months side by side; a list needs just the one in the title.
   */
  protected readonly months = computed(() =>
    this.view() === 'date' ? this.navigation.months() : [this.navigation.titleMonth()],
  );
  /**
   * Values count from 0, as the months of `Date` do.
   */
  protected readonly monthOptions = computed(() =>
    this.locale().monthNames.map((name, value) => ({ name, value })),
  );
  protected readonly yearOptions = computed(() =>
    this.navigation.yearOptions().map((year) => ({ name: year, value: year })),
  );

  constructor() {
    // The first run belongs to the panel's appearance and takes the focus only if `takesFocus`
    // asks for it. Later runs follow a change of view, where the element that had the focus may be
    // gone.
    let isFirst = true;
    effect(() => {
      // Read only to make the effect depend on the view. `takesFocus` is read untracked, so a
      // change of it alone doesn't move the focus.
      this.view();
      if (!isFirst || untracked(this.takesFocus)) this.focusContent();
      isFirst = false;
    });
  }

  protected moveDay(event: KeyboardEvent): void {
    // Keys from outside a table of days are left alone; the lists move their own focus.
    if (!(event.target as HTMLElement).closest('table')) return;
    const isRightToLeft = this.directionality.value === 'rtl';
    const day = dayAfterKey(event, this.navigation.activeDay(), this.locale().firstDayOfWeek, isRightToLeft);
    if (!day) return;
    // Keeps arrows, Home, End and the page keys from scrolling the page as well. Keys that lead to
    // no day have returned above.
    event.preventDefault();
    this.navigation.goTo(day);
    this.focusContent();
  }

  private focusContent(): void {
    // The tabindex moves to the new day only when the template has rendered, so an immediate
    // search would find the old one. The injector is passed because key events run outside an
    // injection context.
    afterNextRender(
      () =>
        this.element
          .querySelector<HTMLElement>('.nx-calendar__content [tabindex="0"]')
          ?.focus({ preventScroll: true }),
      { injector: this.injector },
    );
  }
}
