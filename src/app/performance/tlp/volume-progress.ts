/*
 * Draws a volume as a bar with one mark for the minimum and one for the maximum, between a title
 * and a subtitle. The inputs feed volumePosition, whose percentage sets the width of the bar and
 * also decides whether it counts as full. A full bar marks the maximum as reached, and a short
 * piece behind the track is filled once the value exceeds the maximum.
 */
import { Component, computed, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { minimumPosition, volumePosition } from './volume-position';

/** A volume against its two targets. */
@Component({
  selector: 'kav-volume-progress',
  imports: [TranslatePipe],
  template: `
    <p class="title">{{ mainTitle() }}</p>
    <div class="track">
      <span class="bar" [class.bar--full]="isFull()" [style.inline-size.%]="position()"></span>
      <span class="over" [class.over--filled]="isFull() && value() > max()"></span>
      <span class="mark" [class.mark--reached]="value() >= min()" [style.inset-inline-start.%]="minimum">
        {{ min() }}<small>{{ 'account.tlp.min' | translate }}</small>
      </span>
      <span class="mark mark--end" [class.mark--reached]="isFull()"
        >{{ max() }}<small>{{ 'account.tlp.max' | translate }}</small></span
      >
    </div>
    <p class="subtitle">{{ subTitle() }}</p>
  `,
  styles: `
    :host {
      display: block;
      padding: var(--space-3) var(--space-4);
      border: 1px solid var(--color-line);
      border-radius: var(--radius-l);
    }
    :host(.highlight) {
      border: 2px solid var(--color-chosen);
    }
    .title {
      font-weight: var(--weight-strong);
    }
    .track {
      position: relative;
      block-size: 0.75rem;
      margin-block: var(--space-2) calc(2 * var(--line-xs) + var(--space-2));
      margin-inline-end: 1.25rem;
      border-start-start-radius: var(--radius-full);
      border-end-start-radius: var(--radius-full);
      background: var(--color-sunken);
    }
    .bar {
      display: block;
      block-size: 100%;
      border-radius: var(--radius-full);
      background: var(--color-accent);
    }
    .bar--full {
      border-radius: inherit;
    }
    /* What is sold above the maximum. */
    .over {
      position: absolute;
      inset-block: 0;
      inset-inline-start: calc(100% + 2px);
      inline-size: 1.125rem;
      border-start-end-radius: var(--radius-full);
      border-end-end-radius: var(--radius-full);
      background: var(--color-sunken);
    }
    .over--filled {
      background: var(--color-accent);
    }
    .mark {
      position: absolute;
      inset-block-start: 0;
      padding-block-start: 0.875rem;
      border-inline-end: 2px solid var(--color-control-line);
      padding-inline-end: var(--space-1);
      font-size: var(--text-xs);
      line-height: var(--line-xs);
      text-align: end;
      transform: translateX(-100%);
    }
    :host-context([dir='rtl']) .mark {
      transform: translateX(100%);
    }
    .mark--end,
    :host-context([dir='rtl']) .mark--end {
      inset-inline-end: 0;
      transform: none;
    }
    .mark--reached {
      border-color: var(--color-good);
      font-weight: var(--weight-heavy);
    }
    /* Under the number: side by side the two marks meet on phones. */
    small {
      display: block;
    }
    .subtitle {
      font-size: var(--text-s);
      color: var(--color-text-quiet);
    }
  `,
  host: { '[class.highlight]': 'highlight()' },
})
export class VolumeProgress {
  /** Markup, which the framework cleans. */
  readonly mainTitle = input.required<string>();
  readonly subTitle = input.required<string>();
  /**
   * Without a value the bar stays empty, since volumePosition gives 0 for anything that is not
   * above 0.
   */
  readonly value = input(0);
  /**
   * The number is written at the mark but does not move it: the mark stands at 80 per cent for a
   * minimum of 200 as for one of 20.
   */
  readonly min = input(200);
  readonly max = input(250);
  /** The month or phase that runs now. */
  readonly highlight = input(false);

  /**
   * Has two scales, one on each side of the minimum. With the default targets 100 fills 80 * 100 /
   * 200 = 40 per cent, and 225 fills 80 + 20 * 25 / 50 = 90.
   */
  protected readonly position = computed(() => volumePosition(this.value(), this.min(), this.max()));
  /**
   * Taken from the position and not from the value, so that a maximum of 0 does not count as
   * reached: 10 against 0 and 0 gives position 0. The template therefore asks for this as well
   * before it fills the piece above the maximum.
   */
  protected readonly isFull = computed(() => this.position() === 100);
  /**
   * Hands the constant to the template, which can only reach members of the class.
   */
  protected readonly minimum = minimumPosition;
}
