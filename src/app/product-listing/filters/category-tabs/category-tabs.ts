import { Component, inject, input, output, viewChild } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { ScreenDimensionService } from '#app/ui/screen/screen-dimension-service';
import { ScrollStrip } from '#app/ui/scroll-strip/scroll-strip';
import type { CategoryChoice } from '../types';

/** One tab for each category. The page marks another one when it has changed. */
@Component({
  selector: 'kav-theme-nx-tab',
  imports: [ScrollStrip, TranslatePipe],
  template: `
    <nav class="tabs" [attr.aria-label]="'shared.advanced-filters.product-category' | translate">
      <kav-scroll-strip>
        @for (item of navList(); track item.id) {
          @let isActive = item.id === activeItem().id;
          <button
            class="tabs__tab"
            type="button"
            [attr.aria-current]="isActive || null"
            [class.tabs__tab--active]="isActive"
            (click)="isActive || categoryClick.emit(item)"
          >
            {{ item.title | translate }}
          </button>
        }
      </kav-scroll-strip>
    </nav>
  `,
})
export class CategoryTabs {
  readonly navList = input.required<readonly CategoryChoice[]>();
  readonly activeItem = input.required<CategoryChoice>();
  readonly categoryClick = output<CategoryChoice>();
  /** Those that a wide row has no room for; none on narrow screens, where a finger moves the row. */
  readonly openCategoryModalEvent = output<readonly CategoryChoice[]>();

  private readonly strip = viewChild.required(ScrollStrip);
  private readonly isWide = inject(ScreenDimensionService).upLg;

  /** The way to a list of the categories. No control leads there yet. */
  openCategoryModal(): void {
    const isTooLong = this.isWide() && this.strip().isOverflowing();
    this.openCategoryModalEvent.emit(isTooLong ? this.navList() : []);
  }
}
