/*
 * Counts down to the end of an offer. The end is computed from the input, the remaining seconds
 * from that end and a clock signal, and the displayed parts from those seconds. An effect moves
 * the clock on once a second while the end lies ahead, and stops its timer at the end, on a new
 * end, or when the component goes.
 */
import { Component, computed, effect, input, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { readEnd } from '#app/core/dates/date-reading';

/**
 * Pads but never cuts: 5 becomes 05, and 123 stays 123.
 */
const twoDigits = (value: number): string => String(value).padStart(2, '0');

/** How long an offer still runs, to the second in its last hundred hours. It shows nothing once the offer is over. */
@Component({
  selector: 'kav-countdown',
  imports: [TranslatePipe],
  template: `
    @if (remaining() > 0) {
      <span>{{ 'marketing.promotions.countdown.ends-in' | translate }}</span>
      <span class="countdown__time">
        @for (part of parts(); track part.unit) {
          <span>
            <b>{{ part.value }}</b>
            {{ 'marketing.promotions.countdown.' + part.unit | translate }}
          </span>
        }
      </span>
    }
  `,
  styleUrl: './countdown.css',
  host: { class: 'countdown', role: 'timer', '[class.countdown--grid]': 'isGridViewActive()' },
})
export class Countdown {
  readonly promoItem = input.required<{ showTimer?: boolean; endDate?: string }>();
  /** On a card of the catalogue, which has no room for long figures and words. */
  readonly isGridViewActive = input(false);

  private readonly now = signal(Date.now());
  /**
   * Zero stands for no countdown: no timer wanted, or no readable end. The remaining time is then
   * 0 and the template stays empty.
   */
  private readonly end = computed(() => {
    const { endDate, showTimer } = this.promoItem();
    return (showTimer && readEnd(endDate)?.getTime()) || 0;
  });
  /** Whole seconds. */
  protected readonly remaining = computed(() =>
    Math.max(0, Math.floor((this.end() - this.now()) / 1000) || 0),
  );
  protected readonly parts = computed(() => {
    const seconds = this.remaining();
    const hours = Math.floor(seconds / 3600);
    const parts = [
      { unit: 'hours', value: twoDigits(hours) },
      { unit: 'minutes', value: twoDigits(Math.floor(seconds / 60) % 60) },
      { unit: 'seconds', value: twoDigits(seconds % 60) },
    ];
    // 442,802 seconds are 123 hours, 0 minutes and 2 seconds, shown as 123 and 00. Below 100 hours
    // the seconds join in.
    return hours < 100 ? parts : parts.slice(0, 2);
  });

  constructor() {
    effect((onCleanup) => {
      const end = this.end();
      // Asks the system clock and not the now signal. Reading the signal here would make the
      // effect depend on it and restart the timer at each tick.
      if (end <= Date.now()) return;
      const timer = setInterval(() => {
        // The clock moves before the timer may stop, so the last tick still brings the remaining
        // time to 0.
        this.now.set(Date.now());
        if (end <= Date.now()) clearInterval(timer);
      }, 1000);
      onCleanup(() => clearInterval(timer));
    });
  }
}
