import { computed, inject, Injectable, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Store } from '@ngrx/store';
import { filter, first, map, switchMap } from 'rxjs';
import {
  catalogCategoriesSearch,
  selectCatalogCategories,
  selectCatalogProductBrandGroups,
  selectOfflineCatalogFetched,
} from '#app/catalog/index';
import type { BrandGroup } from '#app/api/catalog/types';
import { FeaturesService } from '#app/core/features/features-service';
import { selectFfcId, selectSettingsData } from '#app/core/settings/selectors';
import { ListingAddress } from './listing-address';
import { ListingFilters } from './listing-filters';
import { ListingSearch } from './listing-search';

/** The categories of the listing where they are the first thing to choose. */
@Injectable()
export class ListingCategories {
  private readonly address = inject(ListingAddress);
  private readonly features = inject(FeaturesService);
  private readonly filters = inject(ListingFilters);
  private readonly search = inject(ListingSearch);
  private readonly store = inject(Store);
  private readonly centerId = this.store.selectSignal(selectFfcId);
  private readonly settings = this.store.selectSignal(selectSettingsData);

  readonly all = this.store.selectSignal(selectCatalogCategories);
  readonly subCategories = computed(() => {
    const chosen = this.search.choice().category;
    return this.all().find(({ id }) => id === chosen?.id)?.childCategories ?? [];
  });
  /** The brands of the category. A choice among them must not take the others away. */
  readonly brands = signal<readonly BrandGroup[]>([]);

  constructor() {
    this.store
      .select(selectCatalogProductBrandGroups)
      .pipe(
        filter((brands) => brands.length > 0 && this.search.choice().brandNames === null),
        takeUntilDestroyed(),
      )
      .subscribe((brands) => this.brands.set(brands));
    const arrivals = this.store.select(selectOfflineCatalogFetched).pipe(filter(Boolean));
    // Each centre has categories of its own.
    arrivals.pipe(takeUntilDestroyed()).subscribe(() => this.load());
    arrivals
      .pipe(
        switchMap(() => this.store.select(selectCatalogCategories)),
        first((categories) => categories.length > 0),
        map(() => this.address.categoryCodes),
        takeUntilDestroyed(),
      )
      .subscribe(({ category, subCategory }) => this.open(category, subCategory));
  }

  private load(): void {
    if (!this.features.Pwa) return;
    const criteria = { pageNumber: 1, pageSize: 0, withAggregations: true, withCategories: true };
    this.store.dispatch(catalogCategoriesSearch({ criteria, ffcId: this.centerId() }));
  }

  private open(code: string | null, subCode: string | null): void {
    const { defaultCategoryCode } = this.settings();
    const category = this.all().find((one) => one.code === (defaultCategoryCode || code));
    if (category) {
      const subCategory = category.childCategories.find((one) => one.code === subCode);
      this.filters.chooseCategory(category, subCategory);
    } else if (defaultCategoryCode) {
      this.address.forgetCategory();
    }
  }
}
