import { Component, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';

export interface FigureRow {
  name: string;
  /** As it is written. */
  value: string;
  /** Length of its bar, in per cent. */
  share: number;
  isNegative?: boolean;
}

/** Names with their figures, each a bar that is read at a glance, and the total below. */
@Component({
  selector: 'kav-figure-list',
  imports: [TranslatePipe],
  template: `
    <table class="list">
      <thead>
        <tr>
          <th scope="col">{{ nameTitle() | translate }}</th>
          <th class="list__value" scope="col">{{ valueTitle() | translate }}</th>
        </tr>
      </thead>
      <tbody>
        @for (row of rows(); track $index) {
          <tr>
            <th scope="row">
              {{ row.name }}
              <span class="list__track">
                <span
                  class="list__bar"
                  [class.list__bar--negative]="row.isNegative"
                  [style.inline-size.%]="row.share"
                ></span>
              </span>
            </th>
            <td class="list__value" [class.list__value--negative]="row.isNegative">{{ row.value }}</td>
          </tr>
        }
      </tbody>
      <tfoot>
        <tr>
          <th scope="row">{{ totalTitle() | translate }}</th>
          <td class="list__value" [class.list__value--negative]="isTotalNegative()">{{ total() }}</td>
        </tr>
      </tfoot>
    </table>
  `,
  styles: `
    .list {
      inline-size: 100%;
      border-collapse: collapse;
    }
    th,
    td {
      padding: var(--space-2) 0;
      font-weight: var(--weight-text);
      text-align: start;
      vertical-align: bottom;
    }
    tbody th {
      inline-size: 75%;
    }
    thead th {
      font-size: var(--text-xs);
      color: var(--color-text-quiet);
    }
    tfoot > tr > * {
      border-block-start: 1px solid var(--color-line);
      font-weight: var(--weight-heavy);
    }
    .list__value {
      padding-inline-start: var(--space-4);
      text-align: end;
      white-space: nowrap;
    }
    .list__value--negative {
      color: var(--color-wrong);
    }
    .list__track {
      display: block;
      margin-block-start: var(--space-1);
      border-radius: var(--radius-full);
      background: var(--color-sunken);
      overflow: hidden;
    }
    .list__bar {
      display: block;
      block-size: 0.5rem;
      border-radius: inherit;
      background: var(--color-accent);
    }
    .list__bar--negative {
      background: var(--color-wrong);
    }
  `,
})
export class FigureList {
  readonly rows = input.required<readonly FigureRow[]>();
  /** Translation keys. */
  readonly nameTitle = input.required<string>();
  readonly valueTitle = input.required<string>();
  readonly totalTitle = input.required<string>();
  readonly total = input.required<string>();
  readonly isTotalNegative = input(false);
}
