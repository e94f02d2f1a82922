import { computed, DestroyRef, inject, Injectable, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRoute, Router } from '@angular/router';
import { Store } from '@ngrx/store';
import { TranslateService } from '@ngx-translate/core';
import { catchError, distinctUntilKeyChanged, map, Observable, of, Subject } from 'rxjs';
import { KavApiCatalogService } from '#app/api/catalog/client';
import type { Category, FilterItem, ProductSearchCriteria } from '#app/api/catalog/types';
import { CatalogService } from '#app/catalog/index';
import { AnalyticService } from '#app/core/analytics/index';
import { selectFfcId } from '#app/core/settings/selectors';
import { criteriaOf } from './choice-criteria';
import { filterAttributes } from './filter-attributes';
import { noOffers, offersOf, selectOffers } from './filter-offers';
import { toggleOption } from './option-key';
import { toggleStaticFilter } from './static-filters';
import { readTerms, writeTerms } from './terms-param';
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

/** What the next results may change of what there is to choose from: a filter must not take away its own choices. */
type Renewal = 'all' | 'all but brands' | 'nothing';

interface ChangeOptions {
  renews?: Renewal;
  forgetsKeyword?: boolean;
  isInAddress?: boolean;
  isFromPanel?: boolean;
}

/** Holds what a customer has chosen with the advanced filters. The listing page provides it and searches when asked. */
@Injectable()
export class AdvanceFilterService {
  private readonly analyticService = inject(AnalyticService);
  private readonly catalogService = inject(CatalogService);
  private readonly destroyRef = inject(DestroyRef);
  private readonly kavApiCatalogService = inject(KavApiCatalogService);
  private readonly route = inject(ActivatedRoute);
  private readonly router = inject(Router);
  private readonly translateService = inject(TranslateService);

  private readonly currentChoice = signal(noChoice);
  private readonly currentOffers = signal(noOffers);
  private readonly tree = signal<readonly Category[] | null>(null);
  private readonly search = new Subject<{ forgetsKeyword: boolean }>();
  private renews: Renewal = 'all';
  /** A result has come since the last change. */
  private isAnswered = false;
  private isReported = false;
  private isFromPanel = false;

  readonly choice = this.currentChoice.asReadonly();
  readonly isNarrowing = computed(() => {
    const { category, brand, priceRange, packageTypes, brandOwners, staticFilters } = this.choice();
    return [category, brand, priceRange, ...packageTypes, ...brandOwners, ...staticFilters].some(Boolean);
  });
  readonly offers = this.currentOffers.asReadonly();
  /** Null until they are known. One category alone is no choice. */
  readonly categories = computed(() => {
    const tree = this.tree();
    return tree && [allProducts, ...(tree.length > 1 ? tree : [])];
  });
  /** Asks the page to search anew from its first page. */
  readonly searches$ = this.search.asObservable();

  constructor() {
    // Every result brings new lists; clearing the products in between leaves them as they are.
    const store = inject(Store);
    store
      .select(selectOffers)
      .pipe(distinctUntilKeyChanged('packageTypes'), takeUntilDestroyed())
      .subscribe((offers) => this.renewOffers(offers));
    // Another centre sells other products.
    store
      .select(selectFfcId)
      .pipe(takeUntilDestroyed())
      .subscribe(() => (this.renews = 'all'));
  }

  /** Asks for the first search once the categories are known. */
  start(): void {
    this.catalogService
      .getCategoryTree()
      .pipe(
        catchError(() => of([])),
        takeUntilDestroyed(this.destroyRef),
      )
      .subscribe((tree) => {
        this.tree.set(tree);
        this.followAddress();
      });
  }

  /** Takes up what the address says, and asks for a search. */
  followAddress(): void {
    const { paramMap, queryParamMap } = this.route.snapshot;
    const named = queryParamMap.get('category');
    const isNamed = ({ name, title }: Category) => named && (title === named || name === named);
    const category = this.tree()?.find(isNamed) ?? null;
    const brand = queryParamMap.get('brand') ?? (category ? null : paramMap.get('name'));
    this.currentChoice.set({
      ...noChoice,
      category,
      brand: brand === 'all' ? null : brand,
      packageTypes: readTerms(queryParamMap.get('terms')).map((term) => ({ ...term, count: 0 })),
    });
    this.renews = 'all';
    this.isReported = this.isFromPanel = Boolean(category ?? brand);
    this.search.next({ forgetsKeyword: false });
  }

  criteria() {
    return criteriaOf(this.choice());
  }

  /** Tells the analytics of a search, once a filter has been used. */
  report(criteria: ProductSearchCriteria): void {
    if (!this.isReported) return;
    const attributes = filterAttributes(criteria, this.categoryTitle(), false);
    this.analyticService.sendFilterInteractionEventInfo(this.isFromPanel, attributes);
  }

  /** The panel has cleared its filters. */
  reportReset(): void {
    const attributes = filterAttributes(this.criteria(), this.categoryTitle(), true);
    this.analyticService.sendFilterInteractionResetEventInfo(attributes);
  }

  /** For a search through all brands; the page starts it itself. */
  forgetBrand(): void {
    this.currentChoice.update((choice) => ({ ...choice, brand: null }));
  }

  /** The way out of a search that finds nothing; the page starts the next one itself. */
  clear(): void {
    this.currentChoice.set(noChoice);
    this.renews = 'all';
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
    if (offers) this.currentOffers.set(offers);
    this.change(choice, { renews: offers ? 'nothing' : 'all', isInAddress: true, isFromPanel: true });
  }

  /** What a category and a brand leave to choose from, without choosing them yet. */
  findOffers({ category, brand }: FilterChoice): Observable<FilterOffers> {
    const criteria = {
      keyword: '',
      categoryId: category?.id,
      brandGroup: brand,
      terms: [],
      pageNumber: 1,
      pageSize: 500,
      withAggregations: true,
      withBrandGroups: true,
      withPackageTypes: true,
      withPriceRanges: true,
    };
    return this.kavApiCatalogService.searchProductsV2(criteria).pipe(map(offersOf));
  }

  private categoryTitle(): string {
    return this.translateService.instant((this.choice().category ?? allProducts).title);
  }

  private choosePackageTypes(packageTypes: readonly FilterItem[]): void {
    this.change({ packageTypes }, { forgetsKeyword: true, isInAddress: true });
  }

  private chooseBrandOwners(brandOwners: readonly FilterItem[]): void {
    this.change({ brandOwners }, { forgetsKeyword: true });
  }

  private change(
    change: Partial<FilterChoice>,
    {
      renews = 'nothing',
      forgetsKeyword = false,
      isInAddress = false,
      isFromPanel = false,
    }: ChangeOptions = {},
  ): void {
    this.currentChoice.update((choice) => ({ ...choice, ...change }));
    const isWider = renews === 'all' || this.renews === 'nothing';
    if (this.isAnswered || isWider) this.renews = renews;
    this.isAnswered = false;
    this.isReported = true;
    this.isFromPanel = isFromPanel;
    if (isInAddress) this.writeAddress();
    this.search.next({ forgetsKeyword });
  }

  private writeAddress(): void {
    const { category, brand, packageTypes } = this.choice();
    // The path may still name the brand that somebody came for.
    const isBrandInPath = this.route.snapshot.paramMap.get('name') !== 'all';
    const queryParams = {
      terms: writeTerms(packageTypes) || undefined,
      category: category?.name,
      brand: brand ?? (isBrandInPath ? 'all' : undefined),
    };
    void this.router.navigate([], { relativeTo: this.route, queryParams });
  }

  private renewOffers(offers: FilterOffers): void {
    this.isAnswered = true;
    if (this.renews === 'nothing') return;
    this.currentOffers.update(({ brands }) => (this.renews === 'all' ? offers : { ...offers, brands }));
  }
}
