/*
 * Supplies the template with the data for both pairs of rows: brands and types from the store,
 * categories from `ListingCategories`. The marks follow `search.choice()`, and choices go back
 * through `ListingFilters`. The one list with a memory is `types`, which outlasts new results as
 * long as a type is chosen.
 */
import { NgTemplateOutlet } from '@angular/common';
import { Component, computed, inject, linkedSignal } from '@angular/core';
import { Store } from '@ngrx/store';
import type { Category, FilterItem as FoundType } from '#app/api/catalog/types';
import { selectCatalogBrandGroups, selectCatalogBrandTypes } from '#app/catalog/index';
import { FeaturesService } from '#app/core/features/features-service';
import type { FilterItem } from '#app/ui/filters/filter-item';
import { FiltersCarouselComponent } from '#app/ui/filters/filters-carousel';
import { ListingCategories } from '../listing/listing-categories';
import { ListingFilters } from '../listing/listing-filters';
import { ListingSearch } from '../listing/listing-search';
import { BrandCarousel } from './brand-carousel';
import { CategoryCarousel } from './category-carousel';
import { SubCategoryCarousel } from './sub-category-carousel';

/**
 * The two things that `types` depends on, gathered so that a change of either one computes it
 * anew.
 */
interface ShownTypes {
  found: readonly FoundType[];
  chosen: FilterItem[];
}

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
  /**
   * A choice is mapped without a label of its own, so its value serves as the text if it has to be
   * added to `types`.
   */
  protected readonly chosenTypes = computed(() =>
    this.search.choice().types.map(({ groupLabel, value }) => ({ name: groupLabel, label: value, value })),
  );
  /** Results name the types of the found products. A choice among them must not take the others away. */
  protected readonly types = linkedSignal<ShownTypes, FilterItem[]>({
    source: () => ({ found: this.foundTypes(), chosen: this.chosenTypes() }),
    computation: ({ found, chosen }, previous) => {
      // With nothing chosen the found types replace the list, and whatever was kept before is
      // forgotten.
      if (!chosen.length)
        return found.map(({ groupLabel, label, value }) => ({ name: groupLabel, label, value }));
      // There is no earlier value on the first run; the list then consists of the chosen types
      // alone.
      const known = previous?.value ?? [];
      const isMissing = ({ value }: FilterItem) => !known.some((type) => type.value === value);
      // With A, B and C known and B chosen, results that name only B still leave A, B and C. If D
      // is chosen too, it is added at the end. Types are compared by value alone, and the new
      // results are not read while a choice stands.
      return [...known, ...chosen.filter(isMissing)];
    },
  });

  protected chooseSubCategory(subCategory: Category | null): void {
    const { category, subCategory: chosen } = this.search.choice();
    // Lets only a real change through: choosing the current sub-category again, or "all" when
    // there is none, calls nothing. The category goes along unchanged.
    if (subCategory?.id !== chosen?.id) this.filters.chooseCategory(category, subCategory);
  }
}
