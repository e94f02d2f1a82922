/*
 * Shows the start and the end of the selected period as two buttons and passes on a click, with
 * the button that opened it, to the parent. It changes neither the selection nor the overlay
 * itself. Both buttons are drawn from one computed list.
 */
import { Component, computed, inject, input, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { CalendarFormat } from './calendar-format';
import { CalendarOverlay } from './calendar-overlay';
import { CalendarSelection, RangeEnd } from './calendar-selection';

/** Start and end of a period as two buttons, where each is changed on its own. */
@Component({
  selector: 'kav-range-ends',
  imports: [TranslatePipe],
  template: `@for (end of ends(); track end.type) {
    <button
      #opener
      aria-haspopup="dialog"
      class="nx-calendar__range-block"
      type="button"
      [attr.aria-expanded]="end.isOpen"
      [attr.data-tracking]="tracking()"
      [class.nx-calendar__range-block--open]="end.isOpen"
      [disabled]="disabled()"
      (click)="toggled.emit({ opener, end: end.type })"
    >
      <span class="nx-calendar__caption">{{ end.caption | translate }}</span>
      <span class="nx-calendar__range-mask">{{ end.text }}</span>
    </button>
  }`,
})
export class RangeEnds {
  private readonly format = inject(CalendarFormat);
  private readonly overlay = inject(CalendarOverlay);
  private readonly selection = inject(CalendarSelection);

  readonly disabled = input(false);
  readonly tracking = input.required<string>();
  readonly toggled = output<{ opener: HTMLElement; end: RangeEnd }>();

  protected readonly ends = computed(() => {
    // The default steps in only where the second day is undefined, so with one day chosen the
    // second button shows whatever missingEnd() returns.
    const [start, end = this.selection.missingEnd()] = this.selection.days();
    return [
      this.describe('From', 'shared.date-selector.from', start),
      this.describe('To', 'shared.date-selector.to', end),
    ];
  });

  private describe(type: RangeEnd, caption: string, day: Date | undefined) {
    // Both buttons share one overlay. Its visibility alone would mark both as open, so the end
    // being edited has to match too.
    const isOpen = this.overlay.overlayVisible() && this.selection.dateTypeSelected() === type;
    // Without a day the text stays undefined, and the button shows its caption alone.
    return { type, caption, isOpen, text: day && this.format.show(day, 'range') };
  }
}
