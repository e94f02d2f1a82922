import { computed, inject, Injectable, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Actions, ofType } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import { filter, first, map, Observable, of, switchMap } from 'rxjs';
import type { BrandGroup } from '#app/api/catalog/types';
import {
  catalogCategoriesSearch,
  catalogCategoriesSearchSuccess,
  catalogError,
  CatalogService,
  selectCatalogCategories,
  selectCatalogProductBrandGroups,
  selectOfflineCatalogFetched,
} from '#app/catalog/index';
import { FeaturesService } from '#app/core/features/features-service';
import { selectFfcId, selectOnline, selectSettingsData } from '#app/core/settings/selectors';
import { ListingAddress } from './listing-address';
import { ListingFilters } from './listing-filters';
import { ListingSearch } from './listing-search';

/** The categories of the listing where they are the first thing to choose. */
@Injectable()
export class ListingCategories {
  private readonly actions$ = inject(Actions);
  private readonly address = inject(ListingAddress);
  private readonly features = inject(FeaturesService);
  private readonly filters = inject(ListingFilters);
  private readonly search = inject(ListingSearch);
  private readonly store = inject(Store);
  private readonly centerId = this.store.selectSignal(selectFfcId);
  private readonly isOnline = this.store.selectSignal(selectOnline);
  private readonly settings = this.store.selectSignal(selectSettingsData);

  readonly areFirst = inject(CatalogService).categoriesAsPrimaryCatalogFilter();
  readonly all = this.store.selectSignal(selectCatalogCategories);
  readonly subCategories = computed(() => {
    const chosen = this.search.choice().category;
    return this.all().find(({ id }) => id === chosen?.id)?.childCategories ?? [];
  });
  /** The brands of the category. A choice among them must not take the others away. */
  readonly brands = signal<readonly BrandGroup[]>([]);

  constructor() {
    if (!this.areFirst) return;
    this.store
      .select(selectCatalogProductBrandGroups)
      .pipe(
        filter((brands) => brands.length > 0 && this.search.choice().brandNames === null),
        takeUntilDestroyed(),
      )
      .subscribe((brands) => this.brands.set(brands));
    // Each centre has categories of its own.
    this.store
      .select(selectOfflineCatalogFetched)
      .pipe(
        filter(Boolean),
        switchMap((_, visit) => this.load().pipe(map(() => visit === 0))),
        takeUntilDestroyed(),
      )
      .subscribe((isFirst) => this.open(isFirst));
  }

  /** The first search would find everything, and the next one what was meant. */
  isAwaited(): boolean {
    const code = this.settings().defaultCategoryCode || this.address.categoryCodes.category;
    return this.areFirst && Boolean(code);
  }

  private load(): Observable<unknown> {
    if (!this.features.Pwa || !this.isOnline()) return of(null);
    const criteria = { pageNumber: 1, pageSize: 0, withAggregations: true, withCategories: true };
    this.store.dispatch(catalogCategoriesSearch({ criteria, ffcId: this.centerId() }));
    if (this.all().length) return of(null);
    return this.actions$.pipe(ofType(catalogCategoriesSearchSuccess, catalogError), first());
  }

  private open(isFirst: boolean): void {
    const { defaultCategoryCode } = this.settings();
    const codes = isFirst ? this.address.categoryCodes : { category: null, subCategory: null };
    const category = this.all().find(({ code }) => code === (defaultCategoryCode || codes.category));
    if (category) {
      const subCategory = category.childCategories.find(({ code }) => code === codes.subCategory);
      return this.filters.chooseCategory(category, subCategory);
    }
    if (defaultCategoryCode) this.address.forgetCategory();
    if (isFirst && this.isAwaited()) this.search.reloadProducts();
  }
}
