import { computed, DestroyRef, inject, Injectable, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Actions, ofType } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import { filter, first, map, Observable, of, switchMap } from 'rxjs';
import type { BrandGroup } from '#app/api/catalog/types';
import {
  catalogCategoriesError,
  catalogCategoriesSearch,
  catalogCategoriesSearchSuccess,
  CatalogService,
  selectCatalogCategories,
  selectCatalogProductBrandGroups,
  selectOfflineCatalogFetched,
} from '#app/catalog/index';
import { FeaturesService } from '#app/core/features/features-service';
import { selectOnline, selectSettingsData } from '#app/core/settings/selectors';
import { selectDepotId } from '#app/depots/index';
import { ListingAddress } from './listing-address';
import { everyBrand, type ListingChoice } from './listing-choice';
import { ListingFilters } from './listing-filters';
import { ListingSearch } from './listing-search';

/** The categories of the listing where they are the first thing to choose. */
@Injectable()
export class ListingCategories {
  private readonly actions$ = inject(Actions);
  private readonly address = inject(ListingAddress);
  private readonly destroyRef = inject(DestroyRef);
  private readonly features = inject(FeaturesService);
  private readonly filters = inject(ListingFilters);
  private readonly search = inject(ListingSearch);
  private readonly store = inject(Store);
  private readonly depotId = this.store.selectSignal(selectDepotId);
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
  }

  /** Begins the list, with the category that the address or the country names once it is known. */
  start(): void {
    // Without it the first search would find everything, and the next one what was meant.
    if (!this.isAwaited()) this.search.reloadProducts();
    if (!this.areFirst) return;
    // Each depot has categories of its own.
    this.store
      .select(selectOfflineCatalogFetched)
      .pipe(
        filter(Boolean),
        switchMap((_, visit) => this.load().pipe(map(() => visit === 0))),
        takeUntilDestroyed(this.destroyRef),
      )
      .subscribe((isFirst) => this.open(isFirst));
  }

  /** Shows what was left here, or else what the address says by now. */
  followAddress(left?: ListingChoice): void {
    const { category, subCategory } = this.address.categoryCodes;
    const named = () => ({
      ...this.address.read(),
      ...(this.areFirst && this.find(category, subCategory)),
    });
    this.filters.change(left ?? named());
  }

  private isAwaited(): boolean {
    return this.areFirst && Boolean(this.defaultCode() || this.address.categoryCodes.category);
  }

  /** What somebody looks for, or a brand, may stand outside the category that the country begins with. */
  private defaultCode(): string | undefined {
    const { brand, keyword } = this.search.choice();
    return brand === everyBrand && !keyword ? this.settings().defaultCategoryCode : undefined;
  }

  private load(): Observable<unknown> {
    if (!this.features.Pwa || !this.isOnline()) return of(null);
    const criteria = { pageNumber: 1, pageSize: 0, withAggregations: true, withCategories: true };
    this.store.dispatch(catalogCategoriesSearch({ criteria, ffcId: this.depotId() }));
    if (this.all().length) return of(null);
    return this.actions$.pipe(ofType(catalogCategoriesSearchSuccess, catalogCategoriesError), first());
  }

  private open(isFirst: boolean): void {
    // Whoever comes back may have left the category that the country begins with.
    const isChosen = isFirst && this.search.choice().category !== null;
    const defaultCode = isChosen ? undefined : this.defaultCode();
    const codes = isFirst ? this.address.categoryCodes : { category: null, subCategory: null };
    const found = this.find(defaultCode || codes.category, codes.subCategory);
    if (found.category) {
      if (isFirst) this.search.change(found);
      else this.filters.change(found);
      // Nobody has chosen it here, so the way back leads past it.
      return this.address.write(this.search.choice(), { replaceUrl: true });
    }
    if (defaultCode) this.address.forgetCategory();
    if (isFirst && this.isAwaited()) this.search.reloadProducts();
  }

  private find(categoryCode: string | null, subCategoryCode: string | null) {
    const category = this.all().find(({ code }) => code === categoryCode) ?? null;
    const subCategory = category?.childCategories.find(({ code }) => code === subCategoryCode) ?? null;
    return { category, subCategory };
  }
}
