/*
 * Turns what the user chooses into two steps: the address is brought up to date, then
 * ListingSearch takes the change and searches anew. Choices within a list go through narrow, while
 * those that open another list go through openBrand, which also clears the keyword and the types.
 * Both end in change, which first sets or clears the multi-filter in the store. applyBrands goes
 * straight to the search and leaves address and multi-filter as they are.
 */
import { inject, Injectable } from '@angular/core';
import { Store } from '@ngrx/store';
import type { Category } from '#app/api/catalog/types';
import { catalogApplyMultiFilter, catalogClearMultiFilter, type MultiFilter } from '#app/catalog/index';
import { AppInsightsService, TelemetryEventName } from '#app/core/analytics/index';
import { type SelectionMode, toggleFilterOption } from '#app/core/filters/filter-selection-helpers';
import { selectStoreSettings } from '#app/core/settings/selectors';
import type { FilterItem } from '#app/ui/filters/filter-item';
import { AdvanceFilterService } from '../filters/advance-filter-service';
import { ListingAddress } from './listing-address';
import { everyBrand, ListingChoice } from './listing-choice';
import { ListingSearch } from './listing-search';

/** What a search, a brand, a chip or a category does to the list and to its address. */
@Injectable()
export class ListingFilters {
  private readonly address = inject(ListingAddress);
  private readonly advanceFilterService = inject(AdvanceFilterService);
  private readonly appInsightsService = inject(AppInsightsService);
  private readonly search = inject(ListingSearch);
  private readonly store = inject(Store);
  private readonly storeSettings = this.store.selectSignal(selectStoreSettings);

  /** Looks through everything, as the address then says. */
  searchFor(keyword: string): void {
    this.address.openSearch(keyword);
    this.advanceFilterService.forgetBrand();
    // Calls change and not narrow, which would write the address once more after openSearch.
    this.change({ brand: everyBrand, keyword, types: [], category: null, subCategory: null });
  }

  /** Gives up everything that narrows the list. */
  showAll(): void {
    this.advanceFilterService.clear();
    this.openBrand(everyBrand, { category: null, subCategory: null });
  }

  chooseBrand(name: string): void {
    // With canUnSelectBrandFilter on, choosing Marren while Marren is the brand leads back to
    // everyBrand. Without it, or before the settings are here, the same brand is opened again.
    const isTakenBack = this.storeSettings()?.canUnSelectBrandFilter && name === this.search.choice().brand;
    this.openBrand(isTakenBack ? everyBrand : name);
  }

  toggleType({ name, value }: FilterItem): void {
    const mode = (this.storeSettings()?.productTypeFilterType ?? '') as SelectionMode;
    // The helper works with name where the choice keeps groupLabel, so the types are converted
    // here and back again below.
    const chosen = this.search.choice().types.map((type) => ({ name: type.groupLabel, value: type.value }));
    const types = toggleFilterOption(chosen, { name, value }, mode);
    this.narrow({ keyword: '', types: types.map((type) => ({ groupLabel: type.name, value: type.value })) });
  }

  clearTypes(): void {
    // Going on without types would still drop the keyword and start a search.
    if (!this.search.choice().types.length) return;
    this.narrow({ keyword: '', types: [] });
  }

  chooseCategory(category: Category | null, subCategory: Category | null = null): void {
    this.narrow({ category, subCategory });
  }

  /** It names a category of its own. */
  applyMultiFilter(multiFilter: MultiFilter): void {
    this.openBrand(everyBrand, { multiFilter, category: null, subCategory: null });
  }

  applyBrands(brandNames: readonly string[]): void {
    this.search.change({ brandNames });
  }

  /** The address goes first: the way back needs to know which products were in view. */
  private narrow(change: Partial<ListingChoice>): void {
    this.address.write({ ...this.search.choice(), ...change });
    this.change(change);
  }

  private openBrand(brand: string, more: Partial<ListingChoice> = {}): void {
    this.address.openBrand(brand);
    // What more holds is spread last and wins. A category it does not name stays as it was, so
    // chooseBrand keeps the category.
    this.change({ brand, keyword: '', types: [], ...more });
    this.appInsightsService.trackEvent(TelemetryEventName.BrandItemClick, { brand });
  }

  /** What was chosen in the two dialogs holds until something else is chosen. */
  change(change: Partial<ListingChoice>): void {
    const { multiFilter } = change;
    this.store.dispatch(multiFilter ? catalogApplyMultiFilter(multiFilter) : catalogClearMultiFilter());
    // The nulls come first, so a multiFilter or brandNames in the change itself survives.
    this.search.change({ multiFilter: null, brandNames: null, ...change });
  }
}
