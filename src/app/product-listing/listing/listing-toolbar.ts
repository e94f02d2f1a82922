/*
 * Derives what the toolbar shows from the feature flags, the store and the listing services, and
 * keeps no state of its own except whether the filter dialog is open. `furtherFilter` settles
 * which of two filters is on offer, if one is. `isFilterActive` then asks the source that belongs
 * to it: the store for types, the chosen brand names otherwise. Both are computed signals, so they
 * follow the network state, the store settings and the screen width.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { selectIsMultiFilterActive } from '#app/catalog/index';
import { FeaturesService } from '#app/core/features/features-service';
import { selectOnline, selectStoreSettings } from '#app/core/settings/selectors';
import { ViewSwitch } from '#app/layout/index';
import { trackingData } from '#app/ui/bem';
import { Icon } from '#app/ui/icon/icon';
import { ModalComponent } from '#app/ui/modals/modal/modal';
import { ScreenDimensionService } from '#app/ui/screen/screen-dimension-service';
import { MultiBrandsFilter } from '../filters/multi-brands/multi-brands-filter';
import { MultiFilters } from '../filters/multi-filters/multi-filters';
import { SearchBox } from '../search-box/search-box';
import { ListingCategories } from './listing-categories';
import { ListingFilters } from './listing-filters';
import { ListingSearch } from './listing-search';

/** Says what the list shows, searches it, and leads to its other filters and its other view. */
@Component({
  selector: 'kav-listing-toolbar',
  imports: [Icon, ModalComponent, MultiBrandsFilter, MultiFilters, SearchBox, TranslatePipe, ViewSwitch],
  templateUrl: './listing-toolbar.html',
  styles: ':host { display: block }',
})
export class ListingToolbar {
  private readonly features = inject(FeaturesService);
  private readonly store = inject(Store);
  private readonly isOnline = this.store.selectSignal(selectOnline);
  private readonly isMultiFilterActive = this.store.selectSignal(selectIsMultiFilterActive);
  private readonly storeSettings = this.store.selectSignal(selectStoreSettings);
  protected readonly categories = inject(ListingCategories);
  protected readonly filters = inject(ListingFilters);
  protected readonly search = inject(ListingSearch);

  private readonly isWide = inject(ScreenDimensionService).upLg;

  protected readonly isFilterOpen = signal(false);
  /** The further filter that this catalogue has; none without the network. */
  protected readonly furtherFilter = computed(() => {
    const { BrandsFilter, BrandsPage, EnableAdvancedFilters } = this.features;
    // Settings that are not there yet count as a no, so the filter appears once they have arrived.
    const isOffered = this.isOnline() && this.storeSettings()?.enableCategoryFiltersInCatalog;
    if (!isOffered || EnableAdvancedFilters) return null;
    // Narrow screens begin with the page of brands where wide ones have a strip of them.
    if (this.isWide() ? BrandsFilter : BrandsPage) return 'types';
    // On a wide screen with `BrandsFilter` off this line decides even if `BrandsPage` is on, since
    // only the flag for the current width was asked.
    return this.categories.areFirst ? 'brands' : null;
  });
  /**
   * Without a choice of names all brands count as chosen. An empty choice stays empty, because
   * `??` steps in for null and undefined only.
   */
  protected readonly chosenBrands = computed(
    () => this.search.choice().brandNames ?? this.categories.brands().map(({ name }) => name),
  );
  protected readonly isFilterActive = computed(() => {
    if (this.furtherFilter() === 'types') return this.isMultiFilterActive();
    // None and all narrow nothing: of 5 brands, 2 chosen ones give true, 0 or 5 give false.
    const { length } = this.chosenBrands();
    return length > 0 && length < this.categories.brands().length;
  });
  protected readonly tracking = trackingData('Button_click', 'More Filters', 'PLP');
}
