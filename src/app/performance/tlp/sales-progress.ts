/*
 * Turns tracking items into progress bars, each with its volume between a minimum and a maximum
 * target. A number that is missing counts as 0, in the title as well as in the bar. An empty list
 * shows nothing, not even the overall progress.
 */
import { Component, inject, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { TlpTrackingItem } from '#app/api/tlp/types';
import { TlpView } from './tlp-view';
import { VolumeProgress } from './volume-progress';

/** The sales of each month or phase against their targets. */
@Component({
  selector: 'kav-tlp-volume-progress',
  imports: [TranslatePipe, VolumeProgress],
  template: `
    @if (items().length) {
      @if (view.progress() !== undefined) {
        <p>{{ 'account.tlp.tracking-progress' | translate: { percent: view.progress() } }}</p>
      }
      @for (item of items(); track $index) {
        <kav-volume-progress
          [highlight]="view.isRunning(item)"
          [mainTitle]="
            'account.tlp.volume-progress.main-title' | translate: { count: item.totalSalesVolume ?? 0 }
          "
          [max]="item.maxTarget ?? 0"
          [min]="item.minTarget ?? 0"
          [subTitle]="subTitleOf(item, $index)"
          [value]="item.totalSalesVolume ?? 0"
        />
      }
    }
  `,
  host: { class: 'stack stack--close' },
})
export class SalesProgress {
  protected readonly view = inject(TlpView);

  readonly items = input.required<readonly TlpTrackingItem[]>();

  protected subTitleOf(item: TlpTrackingItem, index: number): string {
    // Phases come first because their name leaves out the running state. For months that state
    // picks the text, and either text gets the month of toDate as its date.
    if (this.view.isPhaseDisplay()) return this.view.phase(index, item);
    const key = this.view.isRunning(item) ? 'sub-title-on-going' : 'sub-title';
    return this.view.textOf(`account.tlp.volume-progress.${key}`, { date: this.view.month(item.toDate) });
  }
}
