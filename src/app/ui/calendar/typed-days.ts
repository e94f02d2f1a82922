import { computed, Directive, ElementRef, inject, input, output, signal } from '@angular/core';
import { CalendarFormat } from './calendar-format';
import { CalendarSelection } from './calendar-selection';
import { DayRules } from './day-rules';

/** Lets people type days into a date picker's field instead of picking them. */
@Directive({
  selector: 'input[kavTypedDays]',
  exportAs: 'typedDays',
  host: {
    '[value]': 'text()',
    '[class.nx-calendar__input--typing]': 'isTyping()',
    '(input)': 'typed.set(element.value)',
    '(blur)': 'finish()',
    '(focus)': 'selectAll()',
    '(click)': 'selectAll()',
  },
})
export class TypedDays {
  protected readonly element = inject<ElementRef<HTMLInputElement>>(ElementRef).nativeElement;
  private readonly format = inject(CalendarFormat);
  private readonly rules = inject(DayRules);
  private readonly selection = inject(CalendarSelection);

  /** A text that names no day on offer stays in the field, to be mended there. */
  readonly keepInvalid = input(false);
  readonly typedDays = output<readonly Date[]>();

  protected readonly typed = signal<string | null>(null);
  readonly isTyping = computed(() => this.typed() !== null);
  protected readonly text = computed(
    () => this.typed() ?? this.format.join(this.selection.days(), this.selection.selectionMode()),
  );

  /** What is typed takes the place of the old date. */
  protected selectAll(): void {
    if (!this.isTyping()) this.element.select();
  }

  finish(): void {
    const text = this.typed();
    if (text === null) return;
    const days = this.format.read(text, this.selection.selectionMode());
    const isGood = days.length > 0 && days.every((day) => this.rules.isSelectable(day));
    if (isGood || !this.keepInvalid()) this.typed.set(null);
    if (isGood) this.typedDays.emit(days);
    // The binding may not have seen the typed text, and would leave it.
    this.element.value = this.text();
  }
}
