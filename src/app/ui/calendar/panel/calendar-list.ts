/*
 * Shows options as a group of buttons and emits the value of the one clicked. One button can be
 * reached by Tab, the current option or else the first, and arrow keys move the focus from there.
 * The number of columns is read from the rendered grid, so the stylesheet alone decides how far up
 * and down go. Moving the focus picks nothing.
 */
import { Component, computed, ElementRef, inject, input, output } from '@angular/core';
import { withModifiers } from '#app/ui/bem';

interface CalendarOption {
  value: number;
  name: string | number;
}

/** The months of a year, or some years, to jump to. Arrow keys walk through them. */
@Component({
  selector: 'kav-calendar-list',
  template: `@for (option of options(); track option.value) {
    <button
      type="button"
      [attr.aria-current]="option.value === current()"
      [class]="classesOf(option)"
      [tabindex]="option === entry() ? 0 : -1"
      (click)="pick.emit(option.value)"
    >
      {{ option.name }}
    </button>
  }`,
  host: {
    role: 'group',
    '[attr.aria-label]': 'label()',
    '[class]': '"nx-calendar__list nx-calendar__list--" + kind()',
    '(keydown)': 'moveFocus($event)',
  },
})
export class CalendarList {
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  readonly kind = input.required<'month' | 'year'>();
  readonly label = input.required<string>();
  readonly options = input.required<readonly CalendarOption[]>();
  readonly current = input.required<number>();
  readonly pick = output<number>();

  /** Where the Tab key enters. */
  protected readonly entry = computed(
    () => this.options().find(({ value }) => value === this.current()) ?? this.options()[0],
  );

  /**
   * Highlights the current option; the kind gives months and years their own class.
   */
  protected classesOf({ value }: CalendarOption): string {
    return withModifiers(`nx-calendar__${this.kind()}-elem`, { highlight: value === this.current() });
  }

  protected moveFocus(event: KeyboardEvent): void {
    const { direction, gridTemplateColumns } = getComputedStyle(this.element);
    // The computed style lists one width per column, so "80px 80px 80px" means 3 and ArrowDown
    // goes three buttons on.
    const columns = gridTemplateColumns.split(' ').length;
    // In right-to-left text the next option stands on the left, so the two horizontal arrows swap.
    const onward = direction === 'rtl' ? -1 : 1;
    const steps: Partial<Record<string, number>> = {
      ArrowRight: onward,
      ArrowLeft: -onward,
      ArrowDown: columns,
      ArrowUp: -columns,
    };
    const step = steps[event.key];
    // Other keys, Tab and Enter among them, keep what the browser does with them.
    if (!step) return;
    event.preventDefault();
    const buttons = [...this.element.querySelectorAll('button')];
    // Beyond either end there is no button and the focus stays: from the first one, ArrowUp with 3
    // columns asks for index -3 and finds nothing.
    buttons[buttons.indexOf(event.target as HTMLButtonElement) + step]?.focus();
  }
}
