/*
 * Shows a section for each display item with its tier, its cases and, where there is an image, the
 * reference planogram. The view decides on the heading: a phase is named with the help of its
 * place in the list, a month by the item's toDate. A running item gets the stronger border either
 * way, but the tag for the ongoing month is left out for phases.
 */
import { Component, inject, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { TlpDisplayItem } from '#app/api/tlp/types';
import { TlpView } from './tlp-view';

/** How the products should stand in the outlet, month by month. */
@Component({
  selector: 'kav-tlp-display',
  imports: [TranslatePipe],
  template: `
    @if (view.progress() !== undefined && items().length) {
      <p>{{ 'account.tlp.tracking-progress' | translate: { percent: view.progress() } }}</p>
    }
    @for (item of items(); track $index) {
      <section class="display" [class.display--running]="view.isRunning(item)">
        @if (view.isRunning(item) && !view.isPhaseDisplay()) {
          <span class="tag">{{ 'account.tlp.ongoing-month' | translate }}</span>
        }
        <h3>{{ view.isPhaseDisplay() ? view.phase($index, item) : view.month(item.toDate) }}</h3>
        <p>
          {{ 'account.tlp.tier-display' | translate }} <b>{{ item.displayTier }}</b>
        </p>
        <p>
          {{ 'account.tlp.cases-to-display' | translate }} <b>{{ item.displayTarget }}</b>
        </p>
        @if (item.imageUrl) {
          <p>{{ 'account.tlp.reference-planogram' | translate }}</p>
          <img [alt]="'account.tlp.reference-planogram' | translate" [src]="item.imageUrl" />
        }
      </section>
    }
  `,
  styles: `
    .display {
      padding: var(--space-4);
      border: 1px solid var(--color-line);
      border-radius: var(--radius-l);
    }
    .display--running {
      border: 2px solid var(--color-chosen);
    }
    img {
      max-inline-size: min(100%, 24rem);
    }
  `,
  host: { class: 'stack stack--close' },
})
export class Displays {
  protected readonly view = inject(TlpView);

  /**
   * The order matters for phases, whose index goes into the name. An empty list shows nothing, not
   * even the progress line.
   */
  readonly items = input.required<readonly TlpDisplayItem[]>();
}
