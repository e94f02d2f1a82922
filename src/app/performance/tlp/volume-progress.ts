import { Component, computed, input } from '@angular/core';
import { minimumPosition, volumePosition } from './volume-position';

/** A volume against its two targets. */
@Component({
  selector: 'kav-volume-progress',
  template: `
    <p class="title" [innerHTML]="mainTitle()"></p>
    <div class="track">
      <span class="bar" [style.inline-size.%]="position()"></span>
      <span class="mark" [class.mark--reached]="value() >= min()" [style.inset-inline-start.%]="minimum">
        {{ min() }}<small>Min</small>
      </span>
      <span class="mark mark--end" [class.mark--reached]="position() === 100"
        >{{ max() }}<small>Max</small></span
      >
    </div>
    <p class="subtitle" [innerHTML]="subTitle()"></p>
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
      margin-block: var(--space-2) var(--space-8);
      border-radius: var(--radius-full);
      background: var(--color-sunken);
    }
    .bar {
      display: block;
      block-size: 100%;
      border-radius: inherit;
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
    small {
      margin-inline-start: var(--space-1);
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
  readonly value = input(0);
  readonly min = input(200);
  readonly max = input(250);
  /** The month or phase that runs now. */
  readonly highlight = input(false);

  protected readonly position = computed(() => volumePosition(this.value(), this.min(), this.max()));
  protected readonly minimum = minimumPosition;
}
