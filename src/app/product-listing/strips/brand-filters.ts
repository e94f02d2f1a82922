/*
 * Connects two carousels with the listing. Brands and found types come from the store, the current
 * choice from `ListingSearch`, and clicks go to `ListingFilters`. The component holds no choice
 * itself, so a mark moves only when `search.choice()` changes. A row without entries is left out
 * altogether.
 */
import { Component, computed, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { selectCatalogBrandGroups, selectCatalogBrandTypes } from '#app/catalog/index';
import { FeaturesService } from '#app/core/features/features-service';
import { FiltersCarouselComponent } from '#app/ui/filters/filters-carousel';
import { ListingFilters } from '../listing/listing-filters';
import { ListingSearch } from '../listing/listing-search';
import { BrandCarousel } from './brand-carousel';

/** The brands, and the types of product that the last search found. */
@Component({
  selector: 'kav-brand-filters',
  imports: [BrandCarousel, FiltersCarouselComponent],
  template: `
    @if (brands().length) {
      <kav-brand-carousel
        [active]="search.choice().brand"
        [carouselTileItems]="brands()"
        [isClickable]="isClickable"
        (elOnClick)="filters.chooseBrand($event)"
      />
    }
    @if (types().length) {
      <kav-filters-carousel
        [carouselTileItems]="types()"
        [filtersChecked]="chosenTypes()"
        (filterSelect)="filters.toggleType($event)"
        (filterSelectAll)="filters.clearTypes()"
      />
    }
  `,
  styles: `
    :host {
      display: grid;
      gap: var(--space-2);
      min-inline-size: 0;
    }
  `,
})
export class BrandFilters {
  private readonly store = inject(Store);
  protected readonly filters = inject(ListingFilters);
  protected readonly search = inject(ListingSearch);
  /**
   * Read once when the component is created, unlike the signals below.
   */
  protected readonly isClickable = inject(FeaturesService).BrandsCarouselClickable;

  protected readonly brands = this.store.selectSignal(selectCatalogBrandGroups);
  private readonly found = this.store.selectSignal(selectCatalogBrandTypes);
  /**
   * The carousel knows the group of a type as `name`: a type with group label "Pack", label "Can"
   * and value "can" becomes name "Pack", label "Can" and value "can".
   */
  protected readonly types = computed(() =>
    this.found().map(({ groupLabel, label, value }) => ({ name: groupLabel, label, value })),
  );
  /**
   * Names the group in the same way as `types`, so that a chosen type and its tile agree in `name`
   * and `value`. A label is not needed for that.
   */
  protected readonly chosenTypes = computed(() =>
    this.search.choice().types.map(({ groupLabel, value }) => ({ name: groupLabel, value })),
  );
}
