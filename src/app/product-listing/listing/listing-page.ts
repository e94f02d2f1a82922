import { Component, computed, inject, OnDestroy, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import type { Product } from '#app/api/catalog/types';
import { CartSidebar } from '#app/cart-pages/index';
import { catalogClearMultiFilter, CatalogService, ProductService } from '#app/catalog/index';
import { FeaturesService } from '#app/core/features/features-service';
import { WarehouseService } from '#app/depots/index';
import { BasePage, PageContent, PageSidebar } from '#app/layout/index';
import { BackButton } from '#app/ui/back-button/back-button';
import { AdvanceFilterService } from '../filters/advance-filter-service';
import { AdvancedFilters } from '../filters/advanced-filters/advanced-filters';
import { SearchBox } from '../search-box/search-box';
import { BrandFilters } from '../strips/brand-filters';
import { CategoryFilters } from '../strips/category-filters';
import { ListingAddress } from './listing-address';
import { ListingCategories } from './listing-categories';
import { everyBrand } from './listing-choice';
import { ListingFilters } from './listing-filters';
import { ListingResults } from './listing-results';
import { ListingSearch } from './listing-search';
import { ListingProductDetails } from './product-details';

/** The catalogue, or what a brand, a search or a filter leaves of it, with the cart beside it. */
@Component({
  selector: 'app-brand',
  imports: [
    AdvancedFilters,
    BackButton,
    BasePage,
    BrandFilters,
    CartSidebar,
    CategoryFilters,
    ListingProductDetails,
    ListingResults,
    PageContent,
    PageSidebar,
    SearchBox,
    TranslatePipe,
  ],
  templateUrl: './listing-page.html',
  providers: [AdvanceFilterService, ListingAddress, ListingCategories, ListingFilters, ListingSearch],
})
export class ListingPage implements OnDestroy {
  private readonly advanceFilterService = inject(AdvanceFilterService);
  private readonly productService = inject(ProductService);
  private readonly store = inject(Store);
  protected readonly features = inject(FeaturesService);
  protected readonly filters = inject(ListingFilters);
  protected readonly search = inject(ListingSearch);

  protected readonly hasCategories = inject(CatalogService).categoriesAsPrimaryCatalogFilter();
  protected readonly backLink = this.features.BrandsPage ? '/brands' : '/';
  protected readonly selectedProduct = signal<Product | null>(null);
  protected readonly title = computed(() => {
    const { brand } = this.search.choice();
    return brand === everyBrand ? 'product-listing.title' : brand;
  });

  constructor() {
    const choice = inject(ListingAddress).read();
    if (this.features.EnableAdvancedFilters) {
      this.advanceFilterService.searches$
        .pipe(takeUntilDestroyed())
        .subscribe(({ forgetsKeyword }) => this.search.change(forgetsKeyword ? { keyword: '' } : {}));
      this.search.prepare({ keyword: choice.keyword });
      this.advanceFilterService.start();
    } else {
      this.search.change(choice);
    }
    inject(WarehouseService)
      .reloadWarehouseFromCatalogEvent$.pipe(takeUntilDestroyed())
      .subscribe(() => this.filters.showAll());
  }

  ngOnDestroy(): void {
    this.store.dispatch(catalogClearMultiFilter());
    this.productService.clearAutoAddEmptiesRemovedFromCartTracker();
  }
}
