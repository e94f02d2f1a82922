import { computed, inject, Injectable, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Store } from '@ngrx/store';
import { filter } from 'rxjs';
import type { ProductSearchCriteria } from '#app/api/catalog/types';
import {
  catalogProductsClear,
  catalogProductsSearch,
  offlineCatalogPending,
  offlineCatalogProductsSearch,
  selectCatalogPending,
  selectCatalogProducts,
  selectCatalogProductsCount,
  selectOfflineCatalogFetched,
} from '#app/catalog/index';
import { ConfigurationService } from '#app/core/config/configuration-service';
import { FeaturesService } from '#app/core/features/features-service';
import { selectFfcId, selectOnline, selectStoreSettings } from '#app/core/settings/selectors';
import { AdvanceFilterService } from '../filters/advance-filter-service';
import { criteriaOf, isNarrowed, ListingChoice, noChoice } from './listing-choice';

const usualPageSize = 30;
/** The first pages come from the catalogue on this device, as long as they hold fewer products than this. */
const mostFromDevice = 100;

/** What the listing looks for, and the pages of the answer that are on the screen. */
@Injectable()
export class ListingSearch {
  private readonly advanceFilterService = inject(AdvanceFilterService);
  private readonly features = inject(FeaturesService);
  private readonly store = inject(Store);
  private readonly alwaysAsksServer = ['VN', 'KH'].includes(
    inject(ConfigurationService).getCurrentConfiguration(),
  );
  private readonly centerId = this.store.selectSignal(selectFfcId);
  private readonly hasCatalog = this.store.selectSignal(selectOfflineCatalogFetched);
  private readonly isOnline = this.store.selectSignal(selectOnline);
  private readonly isPending = this.store.selectSignal(selectCatalogPending);
  private readonly storeSettings = this.store.selectSignal(selectStoreSettings);

  private readonly currentChoice = signal(noChoice);
  readonly choice = this.currentChoice.asReadonly();
  /** The device knows neither categories nor every other filter. */
  readonly isNarrowed = computed(() => isNarrowed(this.choice()));

  readonly products = this.store.selectSignal(selectCatalogProducts);
  readonly totalCount = this.store.selectSignal(selectCatalogProductsCount);
  private readonly isAskedFor = signal(false);
  private readonly wantsMore = signal(false);
  /** Nothing can be shown yet. */
  readonly isLoading = computed(
    () => !this.isAskedFor() || (this.isPending() && this.products().length === 0),
  );
  readonly isLoadingMore = computed(() => this.wantsMore() && this.isPending());
  readonly hasMore = computed(() => this.products().length < this.totalCount());
  /** There is no catalogue to search in. */
  readonly hasFailed = computed(() => !this.hasCatalog() && !this.isPending());

  private readonly pageSize = computed(() => this.storeSettings()?.productsPerPage || usualPageSize);
  /** Counted from what is listed, so that a page that has failed is asked for again. */
  private readonly pagesShown = computed(() => Math.ceil(this.products().length / this.pageSize()));

  constructor() {
    this.load();
    // A catalogue that arrives brings its own first products, whatever the user looks for by now.
    this.store
      .select(selectOfflineCatalogFetched)
      .pipe(filter(Boolean), takeUntilDestroyed())
      .subscribe(() => {
        if (this.isAskedFor()) this.reloadProducts();
      });
  }

  load(): void {
    for (const action of [catalogProductsClear(), offlineCatalogPending()]) this.store.dispatch(action);
  }

  /** For what is known before the first search can be made. */
  prepare(change: Partial<ListingChoice>): void {
    this.currentChoice.update((choice) => ({ ...choice, ...change }));
  }

  change(change: Partial<ListingChoice>): void {
    this.prepare(change);
    this.reloadProducts();
  }

  /** Starts over with what is chosen now; before the catalogue is here, as soon as it is. */
  reloadProducts(): void {
    this.isAskedFor.set(true);
    this.wantsMore.set(false);
    this.store.dispatch(catalogProductsClear());
    if (this.hasCatalog()) this.search(1);
  }

  loadNextPage(): void {
    if (this.isPending()) return;
    this.wantsMore.set(true);
    this.search(this.pagesShown() + 1);
  }

  buildProductSearchCriteria(pageNumber = Math.max(this.pagesShown(), 1)): ProductSearchCriteria {
    const criteria = {
      pageNumber,
      pageSize: this.pageSize(),
      withAggregations: true,
      withCategories: false,
      withBrandGroups: this.features.UseCategoriesAsPrimaryCatalogFilter && pageNumber === 1,
      ...criteriaOf(this.choice()),
    };
    if (!this.features.EnableAdvancedFilters) return criteria;
    const all = { ...criteria, ...this.advanceFilterService.criteria() };
    this.advanceFilterService.report(all);
    return all;
  }

  private search(pageNumber: number): void {
    const search = { criteria: this.buildProductSearchCriteria(pageNumber), ffcId: this.centerId() };
    const isOnline = this.isOnline();
    this.store.dispatch(
      isOnline && !this.isOnDevice(pageNumber)
        ? catalogProductsSearch(search, pageNumber === 1)
        : offlineCatalogProductsSearch({ ...search, loadOfflineDataForOnline: isOnline }),
    );
  }

  private isOnDevice(pageNumber: number): boolean {
    const { DisplayUnitPrice, EnableAdvancedFilters, Pwa, ValidateProductLimitOrderQuantity } = this.features;
    return (
      Pwa &&
      !EnableAdvancedFilters &&
      !ValidateProductLimitOrderQuantity &&
      !DisplayUnitPrice &&
      !this.alwaysAsksServer &&
      !this.isNarrowed() &&
      pageNumber * this.pageSize() < mostFromDevice
    );
  }
}
