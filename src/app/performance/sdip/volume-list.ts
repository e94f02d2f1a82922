/*
 * Shows volumes as a table, one row for each month or product group, with a given total at the
 * foot. Both kinds of row share one list, and the group key decides a row's name and whether it
 * has a details button. The button only emits its group; opening something is up to the parent. A
 * row without a target above 0 shows just its actual volume, with no percentage or bar.
 */
import { Component, input, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { SdipStatisticsByGroup, SdipStatisticsByVolume } from '#app/api/sales-incentive/types';
import { writeLocal } from '#app/core/dates/date-reading';
import { injectPercent } from '#app/ui/pipes/percent';
import { injectQuantities } from '#app/ui/pipes/quantity-format';
import { percentOf } from './incentive-texts';

/**
 * The two kinds are told apart by the presence of the group key, so a month's entry must not carry
 * one, not even with an undefined value.
 */
type Entry = SdipStatisticsByGroup | SdipStatisticsByVolume;

/** The volumes of a quarter, by month or by group of products, each against its target. */
@Component({
  selector: 'kav-perf-volumes',
  imports: [TranslatePipe],
  template: `
    <table>
      <thead>
        <tr>
          <th scope="col">{{ 'account.performance.sdip.month-percentage' | translate }}</th>
          <th scope="col">{{ 'account.performance.sdip.qty' | translate }}</th>
        </tr>
      </thead>
      <tbody>
        @for (entry of list(); track $index) {
          <tr [class.reached]="entry.target > 0 && entry.actual > entry.target">
            <th scope="row">
              {{ nameOf(entry) }}
              @if (entry.target > 0) {
                | <b>{{ percentText(percentOf(entry.pecentage)) }}</b>
                <span class="track">
                  <span class="bar" [style.inline-size.%]="percentOf(entry.pecentage)"></span>
                </span>
              }
              @if (groupIn(entry); as group) {
                <button class="button button--link" type="button" (click)="toggleModal.emit(group)">
                  {{ 'account.performance.sdip.group-details' | translate }}
                </button>
              }
            </th>
            <td>
              @if (entry.target > 0) {
                <b>{{ write(entry.actual) }}</b> /
              }
              {{
                'account.performance.sdip.cases'
                  | translate: { count: entry.target > 0 ? entry.target : entry.actual }
              }}
            </td>
          </tr>
        }
      </tbody>
      <tfoot>
        <tr>
          <th scope="row">{{ 'account.performance.sdip.total-cases' | translate }}</th>
          <td>{{ write(totalValue()) }}</td>
        </tr>
      </tfoot>
    </table>
  `,
  styles: `
    table {
      inline-size: 100%;
      border-collapse: collapse;
    }
    th,
    td {
      padding: var(--space-2) 0;
      font-weight: var(--weight-text);
      text-align: start;
      vertical-align: top;
    }
    thead th {
      font-size: var(--text-xs);
      color: var(--color-text-quiet);
    }
    td,
    th:last-child {
      padding-inline-start: var(--space-3);
      text-align: end;
      white-space: nowrap;
    }
    tbody th {
      inline-size: 65%;
    }
    .reached > *,
    .reached b,
    tfoot > tr > * {
      font-weight: var(--weight-heavy);
    }
    tfoot > tr > * {
      border-block-start: 1px solid var(--color-line);
    }
    .track {
      display: block;
      margin-block: var(--space-1);
      border-radius: var(--radius-full);
      background: var(--color-sunken);
      overflow: hidden;
    }
    .bar {
      display: block;
      max-inline-size: 100%;
      block-size: 0.5rem;
      border-radius: inherit;
      background: var(--color-accent);
    }
  `,
})
export class VolumeList {
  readonly list = input.required<readonly Entry[]>();
  /**
   * Shown as given and not summed from the list, so the parent has to keep the two in step.
   */
  readonly totalValue = input.required<number>();
  /** The user asks for the products of a group. */
  readonly toggleModal = output<SdipStatisticsByGroup>();

  /**
   * A template sees only the members of its component, so the imported function is made one. A
   * fraction of 1.5 gives 150, which the text writes in full while the styles hold the bar at
   * 100%.
   */
  protected readonly percentOf = percentOf;
  protected readonly write = injectQuantities();
  protected readonly percentText = injectPercent();

  /**
   * Returns the entry itself, narrowed to a group, so the template can test it and hand it to the
   * click in one go.
   */
  protected groupIn(entry: Entry): SdipStatisticsByGroup | null {
    return 'group' in entry ? entry : null;
  }

  protected nameOf(entry: Entry): string {
    // Months count from 1 here and from 0 in Date: a month of 3 becomes new Date(2000, 2), the
    // first of March. The year doesn't matter, as the pattern asks for the month alone.
    return 'group' in entry ? entry.group : writeLocal(new Date(2000, entry.month - 1), 'MMM');
  }
}
