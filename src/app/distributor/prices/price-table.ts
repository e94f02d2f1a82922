import { Component, computed, input, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { PricelistRow } from '#app/api/prices/types';
import { Icon } from '#app/ui/icon/icon';
import { nextSort, OutletField, outletFields, PriceSort, sortRows } from './price-sort';

/** In pixels, as the stylesheet has them. */
const cell = { width: 112, height: 40 };
/** So many cells beside those in sight are drawn too, and only so often anew. */
const margin = 6;

const texts = 'shared.modals.d-price-table-modal.';

/** The first cell in sight, or one a little before it. */
const firstOf = (scrolled: number, size: number) => Math.floor(scrolled / size / margin) * margin;

/** The cells of one direction that are in sight, with a margin. */
function windowOf(first: number, size: number, room: number, count: number) {
  const start = Math.max(0, Math.min(first, count) - margin);
  return { start, end: Math.min(count, first + Math.ceil(room / size) + 2 * margin) };
}

/**
 * A price list, outlet by outlet. It may have thousands of products, so only those cells are in the page that can be
 * seen.
 */
@Component({
  selector: 'kav-theme-distributor-prices-table-modal',
  imports: [Icon, TranslatePipe],
  templateUrl: './price-table.html',
  styleUrl: './price-table.css',
  host: { '(window:resize)': 'room.set(size())' },
})
export class PriceTable {
  readonly pricelistRows = input.required<readonly PricelistRow[]>();

  protected readonly texts = texts;
  protected readonly fields: readonly { field: OutletField; title: string }[] = outletFields.map((field) => ({
    field,
    title: texts + field.replace(/[A-Z]/g, (letter) => `-${letter.toLowerCase()}`).replace('-outer', ''),
  }));
  protected readonly sort = signal<PriceSort | null>(null);
  protected readonly cell = cell;

  protected readonly size = () => ({ width: window.innerWidth, height: window.innerHeight });
  protected readonly room = signal(this.size());
  private readonly firstColumn = signal(0);
  private readonly firstLine = signal(0);

  private readonly rows = computed(() => sortRows(this.pricelistRows(), this.sort()));
  protected readonly products = computed(() => this.pricelistRows()[0]?.prices ?? []);
  private readonly across = computed(() =>
    windowOf(this.firstColumn(), cell.width, this.room().width, this.products().length),
  );
  private readonly down = computed(() =>
    windowOf(this.firstLine(), cell.height, this.room().height, this.rows().length),
  );

  /** What is drawn, and how much room the rest takes on each side. */
  protected readonly drawn = computed(() => {
    const [columns, lines] = [this.across(), this.down()];
    return {
      products: this.products().slice(columns.start, columns.end),
      rows: this.rows()
        .slice(lines.start, lines.end)
        .map((row) => ({ row, prices: row.prices.slice(columns.start, columns.end) })),
      before: columns.start * cell.width,
      after: (this.products().length - columns.end) * cell.width,
      above: lines.start * cell.height,
      below: (this.rows().length - lines.end) * cell.height,
    };
  });

  protected sortBy(field: OutletField): void {
    this.sort.update((sort) => nextSort(sort, field));
  }

  /** From right to left the browser counts downwards. */
  protected follow({ scrollLeft, scrollTop }: HTMLElement): void {
    this.firstColumn.set(firstOf(Math.abs(scrollLeft), cell.width));
    this.firstLine.set(firstOf(scrollTop, cell.height));
  }
}
