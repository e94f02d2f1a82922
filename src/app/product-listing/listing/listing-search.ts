import { computed, inject, Injectable, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Store } from '@ngrx/store';
import { filter, skip } from 'rxjs';
import type { ProductSearchCriteria } from '#app/api/catalog/types';
import { selectCartFetched } from '#app/cart/index';
import {
  catalogProductsClear,
  catalogProductsReload,
  catalogProductsSearch,
  offlineCatalogPending,
  offlineCatalogProductsSearch,
  offlineCatalogRenew,
  selectCatalogHasFailed,
  selectCatalogPending,
  selectCatalogProducts,
  selectCatalogProductsCount,
  selectHasSearchFailed,
  selectIsCatalogMissing,
  selectIsSearching,
  selectOfflineCatalogFetched,
} from '#app/catalog/index';
import { injectCountryRules } from '#app/core/country/inject-country-rules';
import { FeaturesService } from '#app/core/features/features-service';
import { selectOnline, selectStoreSettings } from '#app/core/settings/selectors';
import { selectDepotId } from '#app/depots/index';
import { keepFresh } from '#app/ui/keep-fresh';
import { AdvanceFilterService } from '../filters/advance-filter-service';
import { timeFirstProducts } from './first-products';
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
  private readonly alwaysAsksServer = injectCountryRules().searchesOnServer;
  private readonly depotId = this.store.selectSignal(selectDepotId);
  private readonly hasCatalog = this.store.selectSignal(selectOfflineCatalogFetched);
  private readonly isOnline = this.store.selectSignal(selectOnline);
  private readonly isCatalogPending = this.store.selectSignal(selectCatalogPending);
  private readonly hasCatalogFailed = this.store.selectSignal(selectCatalogHasFailed);
  private readonly isSearching = this.store.selectSignal(selectIsSearching);
  private readonly hasSearchFailed = this.store.selectSignal(selectHasSearchFailed);
  private readonly storeSettings = this.store.selectSignal(selectStoreSettings);

  private readonly currentChoice = signal(noChoice);
  readonly choice = this.currentChoice.asReadonly();
  readonly isNarrowed = computed(() => isNarrowed(this.choice()) || this.advanceFilterService.isNarrowing());

  readonly totalCount = this.store.selectSignal(selectCatalogProductsCount);
  private readonly isAskedFor = signal(false);
  private readonly known = this.store.selectSignal(selectCatalogProducts);
  /** Until the first search, those of the last list are still there. */
  readonly products = computed(() => (this.isAskedFor() ? this.known() : []));
  /** Nothing of the depot is on this device. */
  readonly isMissing = this.store.selectSignal(selectIsCatalogMissing);
  readonly hasFailed = computed(
    () => this.isMissing() || this.hasSearchFailed() || (this.hasCatalogFailed() && !this.hasCatalog()),
  );
  /** Nothing can be shown yet. */
  readonly isLoading = computed(() => {
    const isAwaited = this.isSearching() || this.isCatalogPending();
    return !this.hasFailed() && (!this.isAskedFor() || (isAwaited && this.products().length === 0));
  });
  readonly isLoadingMore = computed(() => this.isSearching() && this.products().length > 0);
  readonly hasMore = computed(() => this.products().length < this.totalCount());

  private readonly pageSize = computed(() => this.storeSettings()?.productsPerPage || usualPageSize);
  private firstPages = 1;
  /** The last page that was asked for. Pages may hold fewer products than were asked for. */
  lastPage = 1;
  private readonly hasShownProducts = timeFirstProducts(
    () => this.products().length > 0 && !this.isLoading(),
  );

  constructor() {
    if (!this.hasCatalog()) this.load();
    else this.renewDevice();
    keepFresh(() => (this.features.Pwa ? this.renewDevice() : this.refresh()));

    this.store
      .select(selectOfflineCatalogFetched)
      .pipe(skip(1), filter(Boolean), takeUntilDestroyed())
      .subscribe(() => this.takeUpCatalog());
    if (this.features.RefreshCatalogsAfterCartChanges) {
      this.store
        .select(selectCartFetched)
        .pipe(filter(Boolean), skip(1), takeUntilDestroyed())
        .subscribe(() => this.refresh());
    }
  }

  /** So many pages come with the next search, for somebody who has read them before. */
  beginWith(pages: number): void {
    this.firstPages = pages;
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
    this.startOver(false);
  }

  loadNextPage(): void {
    if (this.isLoadingMore()) return;
    // One that has failed is asked for again.
    if (!this.hasSearchFailed()) this.lastPage++;
    this.search(this.buildProductSearchCriteria(this.lastPage), this.isOnDevice(this.lastPage));
  }

  /** After a failure. */
  tryAgain(): void {
    if (this.hasCatalog() && !this.isMissing()) this.reloadProducts();
    else this.load();
  }

  buildProductSearchCriteria(pageNumber: number): ProductSearchCriteria {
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

  private load(): void {
    for (const action of [catalogProductsClear(), offlineCatalogPending()]) this.store.dispatch(action);
  }

  /** A catalogue that arrives brings products of its own, whatever the user looks for by now. */
  private takeUpCatalog(): void {
    const { EnableAdvancedFilters, Pwa } = this.features;
    const hasFirstPage = !Pwa && !EnableAdvancedFilters && !this.isNarrowed();
    if (hasFirstPage && this.firstPages === 1) this.forgetPages();
    else if (this.isAskedFor()) this.startOver(this.isOnDevice(this.firstPages));
  }

  private startOver(isOnDevice: boolean): void {
    this.isAskedFor.set(true);
    this.forgetPages();
    this.store.dispatch(catalogProductsClear());
    if (this.hasCatalog()) this.search(this.criteriaOfAllPages(), isOnDevice);
  }

  private forgetPages(): void {
    this.lastPage = this.firstPages;
  }

  private criteriaOfAllPages(): ProductSearchCriteria {
    return { ...this.buildProductSearchCriteria(1), pageSize: this.lastPage * this.pageSize() };
  }

  private search(criteria: ProductSearchCriteria, isOnDevice: boolean): void {
    const search = { criteria, ffcId: this.depotId() };
    const isOnline = this.isOnline();
    this.store.dispatch(
      isOnline && !isOnDevice
        ? catalogProductsSearch(search, !this.hasShownProducts())
        : offlineCatalogProductsSearch({ ...search, loadOfflineDataForOnline: isOnline }),
    );
  }

  /** What the device keeps for work without the network is as old as the last visit. What is listed follows it. */
  private renewDevice(): void {
    if (this.features.Pwa && this.isOnline()) this.store.dispatch(offlineCatalogRenew());
  }

  /** Prices and stock change overnight, and may depend on what else is ordered. */
  private refresh(): void {
    if (!this.products().length || !this.isOnline()) return;
    this.store.dispatch(
      catalogProductsReload({ criteria: this.criteriaOfAllPages(), ffcId: this.depotId() }),
    );
  }

  /** The device knows neither categories nor every other filter. */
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
