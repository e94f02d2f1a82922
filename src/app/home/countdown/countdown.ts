/*
 * Counts down to the end date of a promotion. A clock signal moves on each second, the remaining
 * seconds derive from it and from the input, and the displayed parts derive from those. The
 * interval starts on init, once the required input can be read, and ends with the offer or with
 * the component.
 */
import { Component, computed, DestroyRef, inject, input, OnInit, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';

/**
 * Pads but never cuts: 5 becomes "05", while 120 hours stay "120".
 */
const twoDigits = (value: number): string => String(value).padStart(2, '0');

/** How long an offer still runs, to the second. It shows nothing once the offer is over. */
@Component({
  selector: 'kav-countdown',
  imports: [TranslatePipe],
  template: `
    @if (remaining() > 0) {
      <span class="countdown__caption">{{ 'marketing.promotions.countdown.ends-in' | translate }}</span>
      @for (part of parts(); track part.unit) {
        <span class="countdown__part">
          <b>{{ part.value }}</b>
          {{ 'marketing.promotions.countdown.' + part.unit | translate }}
        </span>
      }
    }
  `,
  styleUrl: './countdown.css',
  host: { class: 'countdown', role: 'timer' },
})
export class Countdown implements OnInit {
  readonly promoItem = input.required<{ showTimer?: boolean; endDate?: string }>();

  private readonly now = signal(Date.now());
  private readonly destroyRef = inject(DestroyRef);
  /** Whole seconds. */
  protected readonly remaining = computed(() => {
    const { endDate, showTimer } = this.promoItem();
    // Without a timer flag or an end date this is NaN, as it is for a date that cannot be parsed;
    // the "|| 0" below turns that into zero, which hides the countdown.
    const end = showTimer && endDate ? new Date(endDate).getTime() : NaN;
    return Math.max(0, Math.floor((end - this.now()) / 1000) || 0);
  });
  protected readonly parts = computed(() => {
    // Hours are not wrapped into days: 90061 seconds give "25", "01" and "01".
    const seconds = this.remaining();
    return [
      { unit: 'hours', value: twoDigits(Math.floor(seconds / 3600)) },
      { unit: 'minutes', value: twoDigits(Math.floor(seconds / 60) % 60) },
      { unit: 'seconds', value: twoDigits(seconds % 60) },
    ];
  });

  ngOnInit(): void {
    if (!this.remaining()) return;
    const timer = setInterval(() => {
      // Reads the clock anew instead of subtracting a second, so late or skipped ticks add up to
      // no error.
      this.now.set(Date.now());
      if (!this.remaining()) clearInterval(timer);
    }, 1000);
    // Covers leaving the page while the offer still runs; clearing an interval that has already
    // ended does nothing.
    this.destroyRef.onDestroy(() => clearInterval(timer));
  }
}
