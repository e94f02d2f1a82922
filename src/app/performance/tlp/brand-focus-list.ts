/*
 * Lists focus brands under a translated heading, each with its volumes and incentive as far as it
 * has them. The sales tab and the incentive tab both use it: the first passes no total and turns
 * the months off for phases, the second passes a total. What an entry's month is, how money is
 * written and which entry is running are all asked of the injected view.
 */
import { Component, inject, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { TlpBrandFocusItem } from '#app/api/tlp/types';
import { NoTooltip } from '#app/ui/no-tooltip';
import { ThumbPipe } from '#app/ui/pipes/asset-paths';
import { TlpView } from './tlp-view';

/** The brands that count most, with what was sold of them and what that brings. */
@Component({
  selector: 'kav-tlp-brand-focus-list',
  hostDirectives: [NoTooltip],
  imports: [ThumbPipe, TranslatePipe],
  template: `
    <h3 class="head">
      {{ title() | translate }}
      @if (total() !== undefined) {
        <span>{{ view.money(total()) }}</span>
      }
    </h3>
    @for (item of data(); track $index) {
      <div class="entry" [class.entry--running]="view.isRunning(item)">
        @if (hasMonths()) {
          <b>{{ view.month(item.date) }}</b>
        }
        @if (view.isRunning(item)) {
          <span class="tag">{{ 'account.tlp.ongoing-month' | translate }}</span>
        }
        <span class="brand">
          @if (item.imageUrl) {
            <img alt="" [src]="item.imageUrl | thumb: '100x100'" />
          }
          {{ item.brandFocus }}
        </span>
        @for (volume of [item.brandFocusSalesVolumn, item.totalVolume]; track $index) {
          @if (volume) {
            <span>
              {{ 'account.tlp.total-volume' | translate }}
              <b>{{ 'account.tlp.cases' | translate: { count: volume } }}</b>
            </span>
          }
        }
        @if (item.incentive) {
          <span
            >{{ 'account.tlp.incentive' | translate }} <b>{{ view.money(item.incentive) }}</b></span
          >
        }
      </div>
    }
  `,
  styles: `
    .head {
      display: flex;
      justify-content: space-between;
      gap: var(--space-3);
      margin-block: var(--space-4) var(--space-2);
    }
    .entry {
      display: flex;
      flex-wrap: wrap;
      align-items: center;
      gap: var(--space-1) var(--space-4);
      padding: var(--space-3) var(--space-2);
      border-block-end: 1px solid var(--color-line);
    }
    .entry--running {
      background: var(--color-accent-soft);
    }
    .brand {
      display: flex;
      align-items: center;
      gap: var(--space-2);
    }
    img {
      inline-size: 2.5rem;
      block-size: 2.5rem;
      border-radius: var(--radius-full);
      object-fit: cover;
    }
  `,
})
export class BrandFocusList {
  /**
   * TlpContent provides this instance, so the list shares it with the other parts of the same
   * phase and reads the state that is set there.
   */
  protected readonly view = inject(TlpView);

  /** A translation key. */
  readonly title = input.required<string>();
  /**
   * Undefined leaves the amount out of the heading, while a total of 0 is written.
   */
  readonly total = input<number>();
  /**
   * An item may hold a brand volume, a total volume or both. Each one that is set and not 0 gets
   * its own line.
   */
  readonly data = input<readonly TlpBrandFocusItem[]>([]);
  /**
   * Hides only the month's name. The tag of a running entry doesn't depend on it.
   */
  readonly hasMonths = input(true);
}
