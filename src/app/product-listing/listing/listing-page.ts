/*
 * Sets up one visit to the listing and keeps it in step with the address and the warehouse. The
 * services in its providers live as long as the page and are shared with its child components, so
 * search, address and filters work on one state. At the start, and whenever the address reports a
 * return, the choice kept by ListingPlace goes before the one read from the address.
 * EnableAdvancedFilters then decides whether AdvanceFilterService or ListingCategories takes over
 * from there.
 */
import { NgComponentOutlet } from '@angular/common';
import { Component, computed, effect, ElementRef, inject, OnDestroy, signal, viewChild } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { createSelector, Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import type { Product } from '#app/api/catalog/types';
import { isMassOrder, selectCartItems } from '#app/cart/index';
import { CartPalletCounter, CartSidebar, palletCounterOffer } from '#app/cart-pages/index';
import { catalogApplyMultiFilter, catalogClearMultiFilter, ProductService } from '#app/catalog/index';
import { AppInsightsService, TelemetryEventName } from '#app/core/analytics/index';
import { FeaturesService } from '#app/core/features/features-service';
import { WarehouseService } from '#app/depots/index';
import { BasePage, CatalogView, PageContent, PageSidebar } from '#app/layout/index';
import { offerReadyOrder } from '#app/marketing/index';
import { DepotSelector } from '#app/outlet-and-depot/index';
import { BackButton } from '#app/ui/back-button/back-button';
import { lazyComponent } from '#app/ui/lazy-component';
import { ScreenDimensionService } from '#app/ui/screen/screen-dimension-service';
import { advancedFilters, AdvanceFilterService } from '../filters/advance-filter-service';
import { AdvancedFilters } from '../filters/advanced-filters/advanced-filters';
import { ListingStrips } from '../strips/listing-strips';
import { heightOf } from './element-height';
import { ListingAddress } from './listing-address';
import { ListingCategories } from './listing-categories';
import { everyBrand } from './listing-choice';
import { ListingFilters } from './listing-filters';
import { ListingPlace } from './listing-place';
import { ListingResults } from './listing-results';
import { ListingSearch } from './listing-search';
import { ListingToolbar } from './listing-toolbar';
import { MassOrderNotice } from './mass-order-notice';
import { ListingProductDetails } from './product-details';
import { StickyFilters } from './sticky-filters';

/**
 * Made once at module level, so its memo is kept between visits and isMassOrder runs again only
 * when the cart items change.
 */
const selectIsMassOrder = createSelector(selectCartItems, isMassOrder);

/** The catalogue, or what a brand, a search or a filter leaves of it, with the cart beside it. */
@Component({
  selector: 'app-brand',
  imports: [
    AdvancedFilters,
    BackButton,
    BasePage,
    CartPalletCounter,
    CartSidebar,
    ListingProductDetails,
    ListingResults,
    ListingStrips,
    ListingToolbar,
    MassOrderNotice,
    NgComponentOutlet,
    PageContent,
    PageSidebar,
    TranslatePipe,
    DepotSelector,
  ],
  templateUrl: './listing-page.html',
  styleUrl: './listing-page.css',
  providers: [
    advancedFilters,
    ListingAddress,
    ListingCategories,
    ListingFilters,
    ListingPlace,
    ListingSearch,
    StickyFilters,
  ],
})
export class ListingPage implements OnDestroy {
  private readonly address = inject(ListingAddress);
  private readonly advanceFilterService = inject(AdvanceFilterService);
  private readonly categories = inject(ListingCategories);
  private readonly filterBlock = viewChild<ElementRef<HTMLElement>>('filterBlock');
  private readonly place = inject(ListingPlace);
  private readonly productService = inject(ProductService);
  private readonly store = inject(Store);
  protected readonly features = inject(FeaturesService);
  protected readonly filters = inject(ListingFilters);
  protected readonly search = inject(ListingSearch);
  protected readonly sticky = inject(StickyFilters);
  protected readonly view = inject(CatalogView);
  protected readonly isWide = inject(ScreenDimensionService).upLg;

  protected readonly backLink = this.features.BrandsPage ? '/brands' : '/';
  protected readonly offersPalletCounter = palletCounterOffer();
  protected readonly isMassOrder = this.store.selectSignal(selectIsMassOrder);
  /** Beside a grid, the page frame keeps them there together with the cart. */
  protected readonly areFiltersInView = computed(
    () => this.sticky.areInView() && !this.view.isGrid() && !this.features.EnableAdvancedFilters,
  );
  protected readonly filtersHeight = heightOf(this.filterBlock);
  /** No country has switched it on yet. Not an input: the address sets those of a page. */
  readonly showsSuggestedInsight = signal(false);
  protected readonly insight = lazyComponent(this.showsSuggestedInsight, () =>
    import('../insight/suggested-insight').then((m) => m.SuggestedInsight),
  );
  protected readonly selectedProduct = signal<Product | null>(null);
  /**
   * A brand's own name is its title; with everyBrand a translation key takes its place.
   */
  protected readonly title = computed(() => {
    const { brand } = this.search.choice();
    return brand === everyBrand ? 'product-listing.title' : brand;
  });

  constructor() {
    // Must run in the constructor: begin calls inject, and takeUntilDestroyed without a
    // DestroyRef, and both throw outside an injection context.
    this.begin();
    this.address.returns$.pipe(takeUntilDestroyed()).subscribe(() => this.followAddress());
    offerReadyOrder('plp');
    // The filters stay in view, far below where the next list begins.
    effect(() => {
      // Runs again when isLoading changes. Loading a further page does not scroll, because
      // isLoading stays false while products are listed.
      if (this.search.isLoading()) window.scrollTo(0, 0);
    });
    inject(WarehouseService)
      .reloadWarehouseFromCatalogEvent$.pipe(takeUntilDestroyed())
      .subscribe(() => this.filters.showAll());
  }

  private begin(): void {
    const { left } = this.place;
    // left is undefined when no place is awaited, and then the address decides.
    const choice = left?.choice ?? this.address.read();
    inject(AppInsightsService).trackEvent(TelemetryEventName.BrandItemClick, { brand: choice.brand });
    if (this.features.EnableAdvancedFilters) {
      // Subscribed before start, so that nothing emitted while start runs is lost. Even the empty
      // change has an effect: it starts the list over with the filters of the service and keeps
      // the keyword.
      this.advanceFilterService.searches$
        .pipe(takeUntilDestroyed())
        .subscribe(({ forgetsKeyword }) => this.search.change(forgetsKeyword ? { keyword: '' } : {}));
      // Just the keyword comes from the choice here, as the criteria of AdvanceFilterService are
      // laid over the rest. prepare stores it without searching.
      this.search.prepare({ keyword: choice.keyword });
      this.advanceFilterService.start(left?.filters);
    } else {
      this.search.prepare(choice);
      // ngOnDestroy took the multi-filter out of the store, so a choice that is kept has to put it
      // back.
      if (choice.multiFilter) this.store.dispatch(catalogApplyMultiFilter(choice.multiFilter));
      this.categories.start();
    }
  }

  private followAddress(): void {
    // Goes first, because it looks for the place anew and tells the search how many pages to begin
    // with. Read earlier, left would still belong to the place before.
    this.place.comeBack();
    const { left } = this.place;
    const choice = left?.choice ?? this.address.read();
    if (this.features.EnableAdvancedFilters) {
      this.search.prepare({ keyword: choice.keyword });
      this.advanceFilterService.followAddress(left?.filters);
    } else {
      // Gets undefined when no place is awaited, not the choice read from the address.
      this.categories.followAddress(left?.choice);
    }
  }

  /**
   * The store outlives the page, so a multi-filter would otherwise still stand there after the
   * user has left.
   */
  ngOnDestroy(): void {
    this.store.dispatch(catalogClearMultiFilter());
    this.productService.forgetUnwantedEmpties();
  }
}
