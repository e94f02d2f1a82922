import { inject, Injectable, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Store } from '@ngrx/store';
import { distinctUntilKeyChanged, map, Observable } from 'rxjs';
import { KavApiCatalogService } from '#app/api/catalog/client';
import { selectFfcId } from '#app/core/settings/selectors';
import { noOffers, offersOf, selectOffers } from './filter-offers';
import type { FilterChoice, FilterOffers } from './types';

/** What the next results may change of what there is to choose from: a filter must not take away its own choices. */
export type Renewal = 'all' | 'all but brands' | 'nothing';

/** What there is to choose from with the advanced filters. */
@Injectable()
export class OfferedFilters {
  private readonly kavApiCatalogService = inject(KavApiCatalogService);

  private readonly offers = signal(noOffers);
  private renewal: Renewal = 'all';
  /** A result has come since the last search. */
  private isAnswered = false;

  readonly current = this.offers.asReadonly();

  constructor() {
    const store = inject(Store);
    // Every result brings new lists; clearing the products in between leaves them as they are.
    store
      .select(selectOffers)
      .pipe(distinctUntilKeyChanged('packageTypes'), takeUntilDestroyed())
      .subscribe((offers) => this.takeOver(offers));
    // Another centre sells other products.
    store
      .select(selectFfcId)
      .pipe(takeUntilDestroyed())
      .subscribe(() => this.await('all'));
  }

  /** For a search that begins. What an unanswered one was to renew is still to be renewed. */
  await(renewal: Renewal): void {
    const isWider = renewal === 'all' || this.renewal === 'nothing';
    if (this.isAnswered || isWider) this.renewal = renewal;
    this.isAnswered = false;
  }

  replace(offers: FilterOffers): void {
    this.offers.set(offers);
  }

  /** What a category and a brand leave to choose from, without choosing them yet. */
  find({ category, brand }: FilterChoice): Observable<FilterOffers> {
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

  private takeOver(offers: FilterOffers): void {
    this.isAnswered = true;
    if (this.renewal === 'nothing') return;
    this.offers.update(({ brands }) => (this.renewal === 'all' ? offers : { ...offers, brands }));
  }
}
