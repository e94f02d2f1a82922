/*
 * Renders a pill for the whole of a category, then a scroll strip with one pill for each
 * sub-category. It keeps no choice of its own: a click only emits, and the pressed state follows
 * `selectedTile`, so the parent has to feed the choice back before another pill lights up.
 */
import { Component, input, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { Category } from '#app/api/catalog/types';
import { ScrollStrip } from '#app/ui/scroll-strip/scroll-strip';

/** What the chosen category is made of, with the whole of it in front. */
@Component({
  selector: 'kav-sub-category-carousel',
  imports: [ScrollStrip, TranslatePipe],
  template: `
    <button
      class="pill"
      type="button"
      [attr.aria-pressed]="!selectedTile()"
      [class.pill--active]="!selectedTile()"
      (click)="filterSelectAll.emit()"
    >
      {{ 'shared.filters.all' | translate }}
    </button>
    <kav-scroll-strip>
      @for (category of carouselTileItems(); track category.id) {
        @let isActive = category.id === selectedTile()?.id;
        <button
          class="pill"
          type="button"
          [attr.aria-pressed]="isActive"
          [attr.data-filter-name]="category.name"
          [class.pill--active]="isActive"
          [id]="category.id"
          (click)="filterSelect.emit(category)"
        >
          {{ category.title || category.name }}
        </button>
      }
    </kav-scroll-strip>
  `,
  styles: `
    :host {
      display: flex;
      align-items: center;
      gap: var(--space-2);
      min-inline-size: 0;
    }
  `,
})
export class SubCategoryCarousel {
  readonly carouselTileItems = input<readonly Category[]>([]);
  /**
   * `null` presses the pill for everything. Tiles are matched by id, so a chosen category that is
   * not among the tiles leaves no pill pressed.
   */
  readonly selectedTile = input<Category | null>(null);
  readonly filterSelect = output<Category>();
  readonly filterSelectAll = output();
}
