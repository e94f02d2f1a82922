import { computed, DestroyRef, inject, Injectable, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRoute, Router } from '@angular/router';
import { catchError, of, Subject } from 'rxjs';
import type { Category, FilterItem, ProductSearchCriteria } from '#app/api/catalog/types';
import { CatalogService } from '#app/catalog/index';
import { criteriaOf } from './choice-criteria';
import { readFilters, writeFilters } from './filter-address';
import { FilterReports } from './filter-reports';
import { FILTER_CHOICE, OfferedFilters, Renewal } from './offered-filters';
import { toggleOption } from './option-key';
import { toggleStaticFilter } from './static-filters';
import {
  allProducts,
  CategoryChoice,
  FilterChoice,
  FilterOffers,
  FilterOption,
  FilterSelection,
  noChoice,
  StaticFilter,
} from './types';

interface ChangeOptions {
  renews?: Renewal;
  forgetsKeyword?: boolean;
  isInAddress?: boolean;
  isFromPanel?: boolean;
}

/** Holds what a customer has chosen with the advanced filters. The listing page searches when asked. */
@Injectable()
export class AdvanceFilterService {
  private readonly catalogService = inject(CatalogService);
  private readonly destroyRef = inject(DestroyRef);
  private readonly offered = inject(OfferedFilters);
  private readonly reports = inject(FilterReports);
  private readonly route = inject(ActivatedRoute);
  private readonly router = inject(Router);

  private readonly currentChoice = inject(FILTER_CHOICE);
  private readonly tree = signal<readonly Category[] | null>(null);
  private readonly search = new Subject<{ forgetsKeyword: boolean }>();

  readonly choice = this.currentChoice.asReadonly();
  readonly isNarrowing = computed(() => {
    const { category, brand, priceRange, packageTypes, brandOwners, staticFilters } = this.choice();
    return [category, brand, priceRange, ...packageTypes, ...brandOwners, ...staticFilters].some(Boolean);
  });
  /** Null until they are known. One category alone is no choice. */
  readonly categories = computed(() => {
    const tree = this.tree();
    return tree && [allProducts, ...(tree.length > 1 ? tree : [])];
  });
  /** The listing page then searches anew from its first page. */
  readonly searches$ = this.search.asObservable();

  /** Asks for the first search once the categories are known. */
  start(left?: FilterChoice): void {
    this.catalogService
      .getCategoryTree()
      .pipe(
        catchError(() => of([])),
        takeUntilDestroyed(this.destroyRef),
      )
      .subscribe((tree) => {
        this.tree.set(tree);
        this.followAddress(left);
      });
  }

  /** Takes up what was left here and what the address says, and asks for a search. */
  followAddress(left?: FilterChoice): void {
    const { snapshot } = this.route;
    const named = readFilters(snapshot, this.tree() ?? []);
    // A search takes the category out of the address, not out of the list.
    const choice = { ...named, ...left, category: named.category ?? left?.category ?? null };
    this.currentChoice.set(choice);
    this.offered.await('all');
    this.reports.begin(choice.category || choice.brand ? 'panel' : null);
    this.search.next({ forgetsKeyword: false });
  }

  criteria() {
    return criteriaOf(this.choice());
  }

  /** The page searches with the filters as they are. */
  report(criteria: ProductSearchCriteria): void {
    this.reports.search(criteria, this.choice().category);
  }

  /** For a search through all brands; the page starts it itself. */
  forgetBrand(): void {
    this.currentChoice.update((choice) => ({ ...choice, brand: null }));
  }

  /** The way out of a search that finds nothing; the page starts the next one itself. */
  clear(): void {
    this.currentChoice.set(noChoice);
    this.offered.await('all');
  }

  chooseCategory(category: CategoryChoice): void {
    const choice = { ...noChoice, category: category === allProducts ? null : category };
    this.change(choice, { renews: 'all', isInAddress: true });
  }

  chooseBrand(brand: string | null): void {
    const { category } = this.choice();
    this.change({ ...noChoice, category, brand }, { renews: 'all but brands', isInAddress: true });
  }

  togglePackageType(option: FilterItem): void {
    this.choosePackageTypes(toggleOption(this.choice().packageTypes, option));
  }

  toggleBrandOwner(option: FilterItem): void {
    this.chooseBrandOwners(toggleOption(this.choice().brandOwners, option));
  }

  toggleStaticFilter(filter: StaticFilter): void {
    this.change({ staticFilters: toggleStaticFilter(this.choice().staticFilters, filter) });
  }

  choosePriceRange(priceRange: FilterChoice['priceRange']): void {
    this.change({ priceRange });
  }

  /** What was chosen in a dialog. */
  select({ filterName, selectedFilter }: FilterSelection): void {
    const chosen = <Option extends FilterOption>() => selectedFilter as readonly Option[];
    switch (filterName) {
      case 'Package type':
        return this.choosePackageTypes(chosen());
      case 'Brand owner':
        return this.chooseBrandOwners(chosen());
      case 'Price range':
        return this.choosePriceRange(chosen<NonNullable<FilterChoice['priceRange']>>()[0] ?? null);
      case 'Product Category':
        return this.chooseCategory(chosen<CategoryChoice>()[0] ?? allProducts);
      case 'Sort by':
        return this.change({ sortOrder: chosen<NonNullable<FilterChoice['sortOrder']>>()[0] ?? null });
    }
  }

  /** What was chosen in the panel, and what there was to choose from; null leaves that to the next result. */
  apply(choice: FilterChoice, offers: FilterOffers | null): void {
    if (offers) this.offered.replace(offers);
    this.change(choice, { renews: offers ? 'nothing' : 'all', isInAddress: true, isFromPanel: true });
  }

  private choosePackageTypes(packageTypes: readonly FilterItem[]): void {
    this.change({ packageTypes }, { forgetsKeyword: true, isInAddress: true });
  }

  private chooseBrandOwners(brandOwners: readonly FilterItem[]): void {
    this.change({ brandOwners }, { forgetsKeyword: true });
  }

  private change(change: Partial<FilterChoice>, options: ChangeOptions = {}): void {
    const { renews = 'nothing', forgetsKeyword = false, isInAddress, isFromPanel } = options;
    const choice = { ...this.choice(), ...change };
    // The address goes first: the way back needs to know what was chosen before.
    if (isInAddress) {
      const queryParams = writeFilters(choice, this.route.snapshot);
      void this.router.navigate([], { relativeTo: this.route, queryParams });
    }
    this.currentChoice.set(choice);
    this.offered.await(renews);
    this.reports.begin(isFromPanel ? 'panel' : 'list');
    this.search.next({ forgetsKeyword });
  }
}

export const advancedFilters = [
  AdvanceFilterService,
  FilterReports,
  OfferedFilters,
  { provide: FILTER_CHOICE, useFactory: () => signal(noChoice) },
];
