/*
 * Draws a button for each category and emits the category that a click asks for. The row does not
 * change its own mark: it waits for the parent to send the new id through `selectedCategoryId`.
 */
import { Component, input, output } from '@angular/core';
import type { Category } from '#app/api/catalog/types';
import { trackingData } from '#app/ui/bem';
import { ScrollStrip } from '#app/ui/scroll-strip/scroll-strip';
import { revealChosen } from './reveal-chosen';

/** One row of main categories. A click on the chosen one takes it back. */
@Component({
  selector: 'kav-category-carousel',
  imports: [ScrollStrip],
  template: `
    <kav-scroll-strip>
      @for (category of carouselTileItems(); track category.id) {
        @let isActive = category.id === selectedCategoryId();
        <button
          class="brand"
          type="button"
          [attr.aria-pressed]="isActive"
          [attr.category-carousel-item-index]="$index"
          [attr.data-brand-name]="category.name"
          [attr.data-tracking]="tracking(category.name)"
          [class.brand--active]="isActive"
          (click)="elOnClick.emit(isActive ? null : category)"
        >
          @if (category.imageUrl) {
            <img alt="" class="brand__picture" [src]="category.imageUrl" />
          }
          {{ category.title || category.name }}
        </button>
      }
    </kav-scroll-strip>
  `,
  styleUrl: '../filters/brand-strip/brand-strip.css',
})
export class CategoryCarousel {
  readonly carouselTileItems = input<readonly Category[]>([]);
  /**
   * Undefined while nothing is chosen; then no button is pressed.
   */
  readonly selectedCategoryId = input<string>();
  /**
   * Null takes the choice back. With "c1" chosen, a click on "c1" emits null and a click on "c2"
   * emits that category.
   */
  readonly elOnClick = output<Category | null>();

  protected readonly tracking = (name: string) => trackingData('logo_click', name, 'PLP');

  constructor() {
    // Called in the constructor with the signals unread, as the parent has not set the inputs yet.
    revealChosen(this.selectedCategoryId, this.carouselTileItems);
  }
}
