/*
 * Shows the brands of the catalogue, narrowed by the types of product that are chosen. Catalogue
 * data comes from the store as signals, while the choice lives in filtersChecked, from which the
 * shown brands are computed. The choice is read from the address once, at construction; from then
 * on each change goes the other way, first into the signal and then into the address. A search
 * leaves this page for the list of all products.
 */
import { Component, computed, effect, inject, signal } from '@angular/core';
import { ActivatedRoute, Router } from '@angular/router';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { CartSidebar } from '#app/cart-pages/index';
import {
  offlineCatalogPending,
  selectCatalogBrandGroups,
  selectCatalogFetched,
  selectCatalogHasFailed,
  selectCurrentCatalogIsReady,
  selectWholeCatalogTypes,
} from '#app/catalog/index';
import { FeaturesService } from '#app/core/features/features-service';
import { toggleFilterOption } from '#app/core/filters/filter-selection-helpers';
import { LoaderService } from '#app/core/loader/loader-service';
import { BasePage, PageContent, PageSidebar } from '#app/layout/index';
import { BackButton } from '#app/ui/back-button/back-button';
import type { FilterItem } from '#app/ui/filters/filter-item';
import { FiltersCarouselComponent } from '#app/ui/filters/filters-carousel';
import { FailedLoad } from '#app/ui/empty-state/failed-load';
import { SearchBox } from '../search-box/search-box';
import { filterBrands, readTypes, writeTypes } from './brand-filter';
import { BrandList } from './brand-list';

/** Where the catalogue begins: its brands. */
@Component({
  selector: 'app-brands-page',
  imports: [
    BackButton,
    BasePage,
    BrandList,
    CartSidebar,
    FiltersCarouselComponent,
    FailedLoad,
    PageContent,
    PageSidebar,
    SearchBox,
    TranslatePipe,
  ],
  template: `
    <kav-base-page>
      <kav-back-button />
      <kav-content>
        <div class="page__title-row">
          <h1>{{ 'catalog.brands-page.title' | translate }}</h1>
          <kav-search class="search" (setSearchValue)="setSearchValue($event)" />
        </div>
        @if (types().length || isLoading()) {
          <kav-filters-carousel
            [carouselTileItems]="types()"
            [filtersChecked]="filtersChecked()"
            (filterSelect)="setFilter($event)"
            (filterSelectAll)="setFilterAll()"
          />
        }
        @if (hasFailed() && !brands().length) {
          <kav-failed-load
            text="product-listing.failed.text"
            title="product-listing.failed.title"
            (tryAgain)="load()"
          />
        } @else {
          <kav-brand-list [brands]="shownBrands()" />
        }
      </kav-content>
      <ng-template kav-sidebar><kav-cart-sidebar /></ng-template>
    </kav-base-page>
  `,
  styles: `
    .search {
      flex: 1;
      padding-inline-start: var(--space-2);
    }
  `,
})
export class BrandsPage {
  private readonly route = inject(ActivatedRoute);
  private readonly router = inject(Router);
  private readonly store = inject(Store);

  protected readonly brands = this.store.selectSignal(selectCatalogBrandGroups);
  /**
   * The failure message appears only while there are no brands at all; brands that are already in
   * the store stay on show after a failed load.
   */
  protected readonly hasFailed = this.store.selectSignal(selectCatalogHasFailed);
  private readonly isFetched = this.store.selectSignal(selectCatalogFetched);
  /** The row of types keeps its place meanwhile. */
  protected readonly isLoading = computed(() => !this.isFetched() && !this.hasFailed());
  private readonly foundTypes = this.store.selectSignal(selectWholeCatalogTypes);
  /**
   * The carousel items have their group under name, where the store has it under groupLabel.
   */
  protected readonly types = computed(() =>
    this.foundTypes().map(({ groupLabel, value }) => ({ name: groupLabel, value })),
  );
  protected readonly filtersChecked = signal<readonly FilterItem[]>([]);
  /**
   * Follows both the store and the choice. With nothing chosen it holds all the brands; with Cider
   * and Lager chosen, a brand needs just one of the two.
   */
  protected readonly shownBrands = computed(() => filterBrands(this.brands(), this.filtersChecked()));

  constructor() {
    // Without this feature the page begins with no type chosen, whatever the address says. The
    // snapshot is read only here, so a later change of the address does not reach filtersChecked.
    if (inject(FeaturesService).BrandsPage) {
      this.filtersChecked.set(readTypes(this.route.snapshot.queryParamMap.get('terms')));
    }
    // Read once, not followed: a catalogue that is ready at this moment is not asked for again.
    // Another load comes only from the button of the failure message.
    if (!this.store.selectSignal(selectCurrentCatalogIsReady)()) this.load();
    const loaderService = inject(LoaderService);
    // Runs again when isFetched changes. The cleanup runs before each new run and when the page is
    // destroyed, so a cover never outlasts the page, and at most one of them is held at a time.
    effect((onCleanup) => {
      if (this.isFetched()) return;
      const cover = loaderService.cover({ mayGoOn: true });
      onCleanup(() => cover.unsubscribe());
    });
  }

  protected load(): void {
    this.store.dispatch(offlineCatalogPending());
  }

  /**
   * The signal has to change first, since setQueryParams writes what it then holds.
   */
  protected setFilter(type: FilterItem): void {
    this.filtersChecked.update((types) => toggleFilterOption(types, type));
    this.setQueryParams();
  }

  protected setFilterAll(): void {
    // With nothing chosen there is nothing to take back, and this spares a needless navigation.
    if (!this.filtersChecked().length) return;
    this.filtersChecked.set([]);
    this.setQueryParams();
  }

  /**
   * An empty text still opens the list, just without a search parameter. The chosen types are not
   * taken along.
   */
  protected setSearchValue(text: string): void {
    void this.router.navigate(['/brands/all'], { queryParams: text ? { search: text } : {} });
  }

  private setQueryParams(): void {
    const terms = writeTypes(this.filtersChecked());
    // Empty commands relative to this route keep the path and change only the query. Since no
    // handling of the old parameters is asked for, the new ones replace them all. replaceUrl keeps
    // each click out of the history, so the back button leaves the page instead of undoing the
    // types one by one.
    void this.router.navigate([], {
      relativeTo: this.route,
      queryParams: terms ? { terms } : {},
      replaceUrl: true,
    });
  }
}
