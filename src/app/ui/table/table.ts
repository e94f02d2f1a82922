import { NgTemplateOutlet } from '@angular/common';
import { Component, input, TemplateRef } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';

export interface Column<Row> {
  /** A translation key. */
  title: string;
  text?: (row: Row) => string;
  /** For links, buttons and signs: a template that gets the row. */
  cell?: TemplateRef<{ $implicit: Row }>;
  isNumber?: boolean;
}

/** One line a row; on narrow screens each row folds into a card. */
@Component({
  selector: 'kav-table',
  imports: [NgTemplateOutlet, TranslatePipe],
  template: `
    <table class="table table--folding" [attr.aria-label]="label()">
      <thead>
        <tr>
          @for (column of columns(); track $index) {
            <th class="table__head" scope="col" [class.table__head--number]="column.isNumber">
              {{ column.title | translate }}
            </th>
          }
        </tr>
      </thead>
      <tbody>
        @for (row of rows(); track $index) {
          <tr class="table__row" [class.table__row--link]="open()" (click)="open()?.(row)">
            @for (column of columns(); track $index) {
              <td
                class="table__cell"
                [attr.data-label]="column.title | translate"
                [class.table__cell--number]="column.isNumber"
              >
                @if (column.cell; as cell) {
                  <ng-container [ngTemplateOutlet]="cell" [ngTemplateOutletContext]="{ $implicit: row }" />
                } @else {
                  {{ column.text?.(row) }}
                }
              </td>
            }
          </tr>
        }
      </tbody>
    </table>
  `,
})
export class Table<Row> {
  readonly columns = input.required<readonly Column<Row>[]>();
  readonly rows = input.required<readonly Row[]>();
  /** Runs for a touch anywhere on a row, also for that on a button in it, which needs no handler of its own. */
  readonly open = input<(row: Row) => void>();
  /** Says to screen readers what it lists. */
  readonly label = input.required<string>();
}
