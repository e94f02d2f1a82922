import { NgTemplateOutlet } from '@angular/common';
import { Component, computed, input, output, signal, TemplateRef } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { textOrder } from '#app/core/text/text-order';
import { Icon } from '#app/ui/icon/icon';
import { ListPart, LongList, partsOf, wholeParts } from '#app/ui/long-list/long-list';
import { opensRow } from './row-press';

export interface Column<Row> {
  /** A translation key. */
  title: string;
  text?: (row: Row) => string;
  /** For links, buttons and signs: a template that gets the row. */
  cell?: TemplateRef<{ $implicit: Row }>;
  isNumber?: boolean;
  /** Where it stands in a brief list on narrow screens: the first and the last column in the first line. */
  brief?: 'first-line' | 'named' | 'plain' | 'left-out';
  /** The user may put the rows in order by this. */
  sortBy?: (row: Row) => string | number;
}

interface Order {
  /** Title of the column. */
  by: string;
  isDescending: boolean;
}

/** One line a row. Narrow screens have no room for it. */
@Component({
  selector: 'kav-table',
  imports: [Icon, ListPart, LongList, NgTemplateOutlet, TranslatePipe],
  template: `
    <table
      kavLongList
      [attr.aria-label]="label()"
      [attr.aria-rowcount]="rows().length + 1"
      [class]="'table table--' + narrow()"
      [class.table--long]="parts().length > wholeParts"
    >
      <thead>
        <tr>
          @for (column of columns(); track $index) {
            @let order = column.title === this.order()?.by ? this.order() : null;
            <th
              class="table__head"
              scope="col"
              [attr.aria-sort]="order ? (order.isDescending ? 'descending' : 'ascending') : null"
              [class.table__head--number]="column.isNumber"
            >
              @if (column.sortBy) {
                <button class="table__sort" type="button" (click)="sort(column)">
                  {{ column.title | translate }}
                  @if (order) {
                    <kav-icon modifier="icon--s" [name]="order.isDescending ? 'arrow-down' : 'arrow-up'" />
                  }
                </button>
              } @else {
                {{ column.title | translate }}
              }
            </th>
          }
        </tr>
      </thead>
      @for (part of parts(); track part.start) {
        <tbody #near="kavListPart" [kavListPart]="part.rows">
          @for (row of near.drawn(); track $index) {
            <tr
              class="table__row"
              [attr.aria-rowindex]="part.start + $index + 2"
              [class.table__row--link]="open()"
              (click)="opensRow($event) && open()?.(row)"
            >
              @for (column of columns(); track $index) {
                <td
                  [class]="
                    'table__cell table__cell--' + (column.brief ?? ($first || $last ? 'first-line' : 'plain'))
                  "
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
      }
    </table>
  `,
})
export class Table<Row> {
  readonly columns = input.required<readonly Column<Row>[]>();
  readonly rows = input.required<readonly Row[]>();
  /** A touch anywhere on a row calls it, also one on a button in it, which needs no handler of its own. */
  readonly open = input<(row: Row) => void>();
  /** A card for each row, or two lines: the first and the last column above the others. */
  readonly narrow = input<'folding' | 'brief'>('folding');
  /** Says to screen readers what it lists. */
  readonly label = input.required<string>();
  /** How to put the rows in the order that the user wants. They stay as they are until their owner does it. */
  readonly sorted = output<(one: Row, other: Row) => number>();

  protected readonly opensRow = opensRow;
  protected readonly wholeParts = wholeParts;
  protected readonly parts = computed(() => partsOf(this.rows()));
  protected readonly order = signal<Order | null>(null);

  protected sort({ sortBy, title }: Column<Row>): void {
    if (!sortBy) return;
    const isDescending = this.order()?.by === title && !this.order()?.isDescending;
    this.order.set({ by: title, isDescending });
    const inOrder = textOrder();
    this.sorted.emit((one, other) => {
      const [a, b] = [sortBy(one), sortBy(other)];
      const order = typeof a === 'number' && typeof b === 'number' ? a - b : inOrder(String(a), String(b));
      return isDescending ? -order : order;
    });
  }
}
