/*
 * Places the main categories above the sub-categories of the chosen one and passes clicks to
 * `ListingFilters`. Both rows take their marks from `search.choice()`. The second row needs a
 * chosen category that has sub-categories, so it goes away when the category is taken back.
 */
import { Component, inject } from '@angular/core';
import type { Category } from '#app/api/catalog/types';
import { ListingCategories } from '../listing/listing-categories';
import { ListingFilters } from '../listing/listing-filters';
import { ListingSearch } from '../listing/listing-search';
import { CategoryCarousel } from './category-carousel';
import { SubCategoryCarousel } from './sub-category-carousel';

/** The categories, and those of the chosen one. */
@Component({
  selector: 'kav-category-filters',
  imports: [CategoryCarousel, SubCategoryCarousel],
  template: `
    @let choice = search.choice();
    <kav-category-carousel
      [carouselTileItems]="categories.all()"
      [selectedCategoryId]="choice.category?.id"
      (elOnClick)="filters.chooseCategory($event)"
    />
    @if (choice.category && categories.subCategories().length) {
      <kav-sub-category-carousel
        [carouselTileItems]="categories.subCategories()"
        [selectedTile]="choice.subCategory"
        (filterSelect)="chooseSubCategory($event)"
        (filterSelectAll)="chooseSubCategory(null)"
      />
    }
  `,
  styles: `
    :host {
      display: grid;
      gap: var(--space-2);
      min-inline-size: 0;
    }
  `,
})
export class CategoryFilters {
  protected readonly categories = inject(ListingCategories);
  protected readonly filters = inject(ListingFilters);
  protected readonly search = inject(ListingSearch);

  protected chooseSubCategory(subCategory: Category | null): void {
    const { category, subCategory: chosen } = this.search.choice();
    // Compares ids, where null and undefined come out alike: "all" without a chosen sub-category
    // does nothing, nor does a click on the chosen one. A real change hands over the current
    // category as well, since `chooseCategory` takes the pair.
    if (subCategory?.id !== chosen?.id) this.filters.chooseCategory(category, subCategory);
  }
}
