/*
 * Lays out one phase, running or past, in tabs that depend on which parts its content has. It
 * provides a view of its own and copies its inputs into it, and the lists below take months,
 * amounts and the running state from there instead of from inputs. The tabs follow from the
 * content, and the open tab follows from the tabs, so new content can't leave a tab open that is
 * gone.
 */
import { Component, computed, effect, inject, input, linkedSignal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { TlpStatistics } from '#app/api/tlp/types';
import { writeLocal } from '#app/core/dates/date-reading';
import { countryDayInNumbers } from '#app/core/settings/date-pattern';
import { Tabs } from '#app/ui/tabs/tabs';
import { BrandFocusList } from './brand-focus-list';
import { BrandSales } from './brand-sales';
import { Displays } from './displays';
import { Incentives } from './incentives';
import { SalesProgress } from './sales-progress';
import { TlpView } from './tlp-view';

/** One phase of the programme in up to three tabs: sales, display and incentive. */
@Component({
  selector: 'kav-tlp-content',
  imports: [BrandFocusList, BrandSales, Displays, Incentives, SalesProgress, Tabs, TranslatePipe],
  providers: [TlpView],
  template: `
    <kav-tabs [label]="'account.tlp.title' | translate" [tabs]="tabs()" [(selected)]="tab" />
    @if (content().lastUpdateTime) {
      <p class="updated">{{ 'account.tlp.updated' | translate: updated() }}</p>
    }
    @if (tab() === 'sales' && content().sales; as sales) {
      <div class="columns">
        <div>
          <kav-tlp-volume-progress [items]="sales.tracking?.items ?? []" />
          <kav-tlp-brand-focus-list
            title="account.tlp.brand-focus-sales"
            [data]="sales.brandFocusSales?.items ?? []"
            [hasMonths]="!view.isPhaseDisplay()"
          />
        </div>
        <!-- Another phase begins with its first month and brand, which outlast new figures of the same one. -->
        @for (phase of [pastPhase()]; track phase) {
          <kav-tlp-brand-sales-by-month
            [data]="sales.productSales ?? {}"
            [showMonthSelector]="!view.isPhaseDisplay()"
          />
        }
      </div>
    } @else if (tab() === 'display') {
      <kav-tlp-display [items]="content().display?.items ?? []" />
    } @else if (tab() === 'incentive' && content().incentive; as incentive) {
      <kav-tlp-incentives [incentive]="incentive" />
    }
  `,
  styles: `
    kav-tabs {
      display: block;
      margin-block-end: var(--space-3);
    }
    .updated {
      margin-block-end: var(--space-3);
      font-size: var(--text-s);
      color: var(--color-text-quiet);
    }
    .columns > div {
      margin-block-end: var(--space-4);
    }
    @media (min-width: 991px) {
      .columns {
        display: grid;
        grid-template-columns: 3fr 2fr;
        gap: var(--space-8);
      }
    }
  `,
})
export class TlpContent {
  /**
   * A signal that is called where the date is written, so the date follows a change of the
   * pattern.
   */
  private readonly dayPattern = countryDayInNumbers();
  protected readonly view = inject(TlpView);

  readonly content = input.required<TlpStatistics>();
  /** Its id. None for the phase that runs now. */
  readonly pastPhase = input<string>();

  protected readonly tabs = computed(() => {
    const { display, incentive, sales } = this.content();
    // What a phase brings is known when it is over.
    const showsIncentive = incentive && (this.pastPhase() !== undefined || !this.view.isPhaseDisplay());
    // The order here is the order of the tabs, and the first is the one to fall back on. With all
    // three parts present, a running programme shown by phases gets sales and display only, and
    // the same one in the past gets incentive too.
    return [
      ...(sales ? [{ id: 'sales', title: 'account.tlp.sales' }] : []),
      ...(display ? [{ id: 'display', title: 'account.tlp.display' }] : []),
      ...(showsIncentive ? [{ id: 'incentive', title: 'account.tlp.incentive' }] : []),
    ];
  });
  /** Another phase may lack the tab that is open. */
  protected readonly tab = linkedSignal<readonly { id: string }[], string>({
    source: this.tabs,
    // New content builds a new array and so runs this each time, but an open 'display' stays open
    // as long as that id is still there. If it is gone the first tab opens, and without tabs the
    // id is empty and no part shows.
    computation: (tabs, previous) => (tabs.find(({ id }) => id === previous?.value) ?? tabs[0])?.id ?? '',
  });
  /**
   * The template asks for this only when there is an update time, and a computed signal does no
   * work until it is read, so a missing time is never written.
   */
  protected readonly updated = computed(() => {
    const { lastUpdateTime } = this.content();
    return { date: writeLocal(lastUpdateTime, this.dayPattern()), time: writeLocal(lastUpdateTime, 'HH:mm') };
  });

  constructor() {
    // The inputs have no values yet while the constructor runs, and reading a required one then
    // would throw. The effect runs once they are set and again whenever one changes, which keeps
    // the shared view in step with the phase on show.
    effect(() => {
      this.view.content.set(this.content());
      this.view.isHistory.set(this.pastPhase() !== undefined);
    });
  }
}
