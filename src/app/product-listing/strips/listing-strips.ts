import { NgTemplateOutlet } from '@angular/common';
import { Component, computed, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import type { Category } from '#app/api/catalog/types';
import { selectCatalogBrandGroups, selectCatalogBrandTypes } from '#app/catalog/index';
import { FeaturesService } from '#app/core/features/features-service';
import { FiltersCarouselComponent } from '#app/ui/filters/filters-carousel';
import { ListingCategories } from '../listing/listing-categories';
import { ListingFilters } from '../listing/listing-filters';
import { ListingSearch } from '../listing/listing-search';
import { BrandCarousel } from './brand-carousel';
import { CategoryCarousel } from './category-carousel';
import { SubCategoryCarousel } from './sub-category-carousel';

/** Two rows to narrow the list by: brands and types of product, or categories and what they are made of. */
@Component({
  selector: 'kav-listing-strips',
  imports: [BrandCarousel, CategoryCarousel, FiltersCarouselComponent, NgTemplateOutlet, SubCategoryCarousel],
  templateUrl: './listing-strips.html',
  styles: `
    :host {
      display: grid;
      gap: var(--space-2);
      min-inline-size: 0;
    }
    .placeholder {
      display: flex;
      gap: var(--space-2);
    }
  `,
})
export class ListingStrips {
  private readonly features = inject(FeaturesService);
  private readonly store = inject(Store);
  protected readonly categories = inject(ListingCategories);
  protected readonly filters = inject(ListingFilters);
  protected readonly search = inject(ListingSearch);

  protected readonly hasBrands = this.features.BrandsFilter;
  protected readonly isClickable = this.features.BrandsCarouselClickable;
  protected readonly brands = this.store.selectSignal(selectCatalogBrandGroups);
  private readonly foundTypes = this.store.selectSignal(selectCatalogBrandTypes);
  protected readonly types = computed(() =>
    this.foundTypes().map(({ groupLabel, label, value }) => ({ name: groupLabel, label, value })),
  );
  protected readonly chosenTypes = computed(() =>
    this.search.choice().types.map(({ groupLabel, value }) => ({ name: groupLabel, value })),
  );

  protected chooseSubCategory(subCategory: Category | null): void {
    const { category, subCategory: chosen } = this.search.choice();
    if (subCategory?.id !== chosen?.id) this.filters.chooseCategory(category, subCategory);
  }
}
