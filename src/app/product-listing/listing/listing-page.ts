import { Component, computed, inject, signal } from '@angular/core';
import { ActivatedRoute, Router } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import type { Product } from '#app/api/catalog/types';
import { CartSidebar } from '#app/cart-pages/index';
import { FeaturesService } from '#app/core/features/features-service';
import { BasePage, PageContent, PageSidebar } from '#app/layout/index';
import { BackButton } from '#app/ui/back-button/back-button';
import { AdvanceFilterService } from '../filters/advance-filter-service';
import { AdvancedFilters } from '../filters/advanced-filters/advanced-filters';
import { SearchBox } from '../search-box/search-box';
import { ListingResults } from './listing-results';
import { everyBrand, ListingSearch } from './listing-search';
import { ListingProductDetails } from './product-details';

/** The catalogue, or what a brand, a search or a filter leaves of it, with the cart beside it. */
@Component({
  selector: 'app-brand',
  imports: [
    AdvancedFilters,
    BackButton,
    BasePage,
    CartSidebar,
    ListingProductDetails,
    ListingResults,
    PageContent,
    PageSidebar,
    SearchBox,
    TranslatePipe,
  ],
  templateUrl: './listing-page.html',
  providers: [AdvanceFilterService, ListingSearch],
})
export class ListingPage {
  private readonly features = inject(FeaturesService);
  private readonly filters = inject(AdvanceFilterService);
  private readonly router = inject(Router);
  protected readonly search = inject(ListingSearch);
  protected readonly isAdvanced = this.features.EnableAdvancedFilters;
  protected readonly backLink = this.features.BrandsPage ? '/brands' : '/';

  protected readonly selectedProduct = signal<Product | null>(null);
  protected readonly title = computed(() =>
    this.search.brand() === everyBrand ? 'product-listing.title' : this.search.brand(),
  );

  constructor() {
    const { paramMap, queryParamMap } = inject(ActivatedRoute).snapshot;
    this.search.brand.set(paramMap.get('name') ?? everyBrand);
    this.search.keyword.set(queryParamMap.get('search') ?? '');
    if (this.isAdvanced) this.filters.start();
    else this.search.reloadProducts();
  }

  protected showAll(): void {
    this.filters.clear();
    this.searchFor('');
  }

  protected searchFor(text: string): void {
    this.search.brand.set(everyBrand);
    this.filters.forgetBrand();
    this.search.keyword.set(text);
    void this.router.navigate(['/brands', everyBrand], { queryParams: text ? { search: text } : {} });
    this.search.reloadProducts();
  }
}
