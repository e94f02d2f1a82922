import { Component, computed, input, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { PricelistRow } from '#app/api/prices/types';
import { Icon } from '#app/ui/icon/icon';
import { nextSort, OutletField, outletFields, PriceSort, sortRows } from './price-sort';

/** In pixels, as the stylesheet has them. */
const cell = { width: 112, height: 40 };
/** So many cells beside those in sight are drawn too. */
const margin = 6;

const texts = 'shared.modals.d-price-table-modal.';

/** The cells of one direction that are in sight, with a margin. */
function windowOf(scrolled: number, size: number, room: number, count: number) {
  const start = Math.max(0, Math.min(Math.floor(scrolled / size), count) - margin);
  return { start, end: Math.min(count, Math.ceil((scrolled + room) / size) + margin) };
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
  private readonly place = signal({ left: 0, top: 0 });

  private readonly rows = computed(() => sortRows(this.pricelistRows(), this.sort()));
  protected readonly products = computed(() => this.pricelistRows()[0]?.prices ?? []);
  private readonly across = computed(() =>
    windowOf(this.place().left, cell.width, this.room().width, this.products().length),
  );
  private readonly down = computed(() =>
    windowOf(this.place().top, cell.height, this.room().height, this.rows().length),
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
    this.place.set({ left: Math.abs(scrollLeft), top: scrollTop });
  }
}
