import {
  computed,
  DestroyRef,
  inject,
  Injectable,
  InjectionToken,
  signal,
  WritableSignal,
} from '@angular/core';
import { selectDepotId } from '#app/depots/index';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Store } from '@ngrx/store';
import {
  catchError,
  distinctUntilKeyChanged,
  EMPTY,
  forkJoin,
  map,
  Observable,
  of,
  Subscription,
} from 'rxjs';
import { KavApiCatalogService } from '#app/api/catalog/client';
import { noOffers, offersOf, selectOffers, withChosen } from './filter-offers';
import type { FilterChoice, FilterOffers } from './types';

/** What `AdvanceFilterService` changes and everybody else reads there. */
export const FILTER_CHOICE = new InjectionToken<WritableSignal<FilterChoice>>('filter choice');

/** What the next results may change of what there is to choose from: a filter must not take away its own choices. */
export type Renewal = 'all' | 'all but brands' | 'nothing';

/** What there is to choose from with the advanced filters. */
@Injectable()
export class OfferedFilters {
  private readonly destroyRef = inject(DestroyRef);
  private readonly kavApiCatalogService = inject(KavApiCatalogService);

  private readonly choice = inject(FILTER_CHOICE);
  private readonly offers = signal(noOffers);
  private renewal: Renewal = 'all';
  /** A result has come since the last search. */
  private isAnswered = false;

  private completion?: Subscription;

  readonly current = computed(() => withChosen(this.offers(), this.choice()));

  constructor() {
    const store = inject(Store);
    // Every result brings new lists; clearing the products in between leaves them as they are.
    store
      .select(selectOffers)
      .pipe(distinctUntilKeyChanged('packageTypes'), takeUntilDestroyed())
      .subscribe((offers) => this.takeOver(offers));
    // Another depot sells other products.
    store
      .select(selectDepotId)
      .pipe(takeUntilDestroyed())
      .subscribe(() => this.await('all'));
  }

  /** For a search that begins. What an unanswered one was to renew is still to be renewed. */
  await(renewal: Renewal): void {
    const isWider = renewal === 'all' || this.renewal === 'nothing';
    if (this.isAnswered || isWider) this.renewal = renewal;
    this.isAnswered = false;
    this.completion?.unsubscribe();
  }

  replace(offers: FilterOffers): void {
    this.offers.set(offers);
  }

  /** What a category and a brand leave to choose from, without choosing them yet. */
  find({ category, brand }: FilterChoice, pageSize = 500): Observable<FilterOffers> {
    const criteria = {
      keyword: '',
      categoryId: category?.id,
      brandGroup: brand,
      terms: [],
      pageNumber: 1,
      pageSize,
      withAggregations: true,
      withBrandGroups: true,
      withPackageTypes: true,
      withPriceRanges: true,
    };
    return this.kavApiCatalogService.searchProductsV2(criteria).pipe(map(offersOf));
  }

  private takeOver(offers: FilterOffers): void {
    this.isAnswered = true;
    if (this.renewal === 'nothing') return;
    this.offers.update(({ brands }) => (this.renewal === 'all' ? offers : { ...offers, brands }));
    const { brand, brandOwners, packageTypes, priceRange, staticFilters } = this.choice();
    const filters = [priceRange, ...packageTypes, ...brandOwners, ...staticFilters];
    if (filters.some(Boolean) || (brand && this.renewal === 'all')) this.complete(this.renewal);
  }

  /** Results tell what the found products have. After a reload that is only what the address has chosen. */
  private complete(renewal: Renewal): void {
    this.isAnswered = false;
    const choice = this.choice();
    const ofAllBrands =
      choice.brand && renewal === 'all' ? this.find({ ...choice, brand: null }, 0) : of(null);
    this.completion?.unsubscribe();
    this.completion = forkJoin([this.find(choice, 0), ofAllBrands])
      .pipe(
        takeUntilDestroyed(this.destroyRef),
        catchError(() => EMPTY),
      )
      .subscribe(([offers, ofAll]) => {
        const { brands } = renewal === 'all' ? (ofAll ?? offers) : this.offers();
        this.offers.set({ ...offers, brands });
        this.renewal = 'nothing';
        this.isAnswered = true;
      });
  }
}
