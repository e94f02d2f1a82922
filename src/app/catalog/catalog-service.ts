import { inject, Service } from '@angular/core';
import { Store } from '@ngrx/store';
import { catchError, forkJoin, map, Observable, of, switchMap } from 'rxjs';
import { KavApiCatalogService } from '#app/api/catalog/client';
import type { Catalog, Category, LightSearchResult, ProductTypeCount } from '#app/api/catalog/types';
import type { FulfillmentCenter } from '#app/api/fulfillment-centers/types';
import { injectCountryRules } from '#app/core/country/inject-country-rules';
import { FeaturesService } from '#app/core/features/features-service';
import { isAppOnline } from '#app/core/settings/app-mode';
import { selectStoreSettings } from '#app/core/settings/selectors';
import { ofDepot } from '#app/core/store/of-depot';
import { KnownDepots } from '#app/depots/index';
import { selectOfflineCatalogs } from './store/selectors';

/** How the listing finds its products, and whether it begins with categories. */
export type CatalogSearchMode =
  | 'SearchV2Mode'
  | 'SearchV2CategoriesMode'
  | 'AdvancedFilterMode'
  | 'AdvancedFilterPWAMode'
  | 'PWAMode'
  | 'PWACategoriesMode';

const usualPageSize = 30;

@Service()
export class CatalogService {
  private readonly featuresService = inject(FeaturesService);
  private readonly kavApiCatalogService = inject(KavApiCatalogService);
  private readonly knownDepots = inject(KnownDepots);
  private readonly searchesByCategory = injectCountryRules().searchesByCategory;
  private readonly catalogs = inject(Store).selectSignal(selectOfflineCatalogs);
  private readonly settings = inject(Store).selectSignal(selectStoreSettings);

  plpFeatureCheck(): CatalogSearchMode {
    const { EnableAdvancedFilters, Pwa } = this.featuresService;
    if (EnableAdvancedFilters) return Pwa ? 'AdvancedFilterPWAMode' : 'AdvancedFilterMode';
    if (this.categoriesAsPrimaryCatalogFilter()) return Pwa ? 'PWACategoriesMode' : 'SearchV2CategoriesMode';
    return Pwa ? 'PWAMode' : 'SearchV2Mode';
  }

  categoriesAsPrimaryCatalogFilter(): boolean {
    const { BrandsFilter, EnableAdvancedFilters, UseCategoriesAsPrimaryCatalogFilter } = this.featuresService;
    return UseCategoriesAsPrimaryCatalogFilter && !BrandsFilter && !EnableAdvancedFilters;
  }

  /** What the listing begins with: the first page of a search, or the whole catalogue where it works offline. */
  getOfflineCatalog(depotId?: string): Observable<Catalog> {
    switch (this.plpFeatureCheck()) {
      case 'SearchV2Mode':
        return this.searchFirstPage(false);
      case 'SearchV2CategoriesMode':
        return this.searchFirstPage(true);
      case 'AdvancedFilterMode':
        return this.searchesByCategory ? this.searchFirstPage(true) : of({});
      default:
        return this.kavApiCatalogService.getOfflineCatalog(depotId);
    }
  }

  /** While offline the user may change the depot, so every depot's catalogue is needed. */
  getOfflineCatalogsFromCenters(): Observable<Catalog[]> {
    const depots = isAppOnline()
      ? this.knownDepots.forLoads().pipe(map((depot) => (depot ? [depot] : [])))
      : this.knownDepots.allAtHand();
    return depots.pipe(switchMap((chosen) => (chosen.length ? this.getOfflineCatalogsOf(chosen) : of([]))));
  }

  getOfflineCatalogOf(depotId: string): Observable<Catalog> {
    return this.getOfflineCatalog(depotId).pipe(map((catalog) => ({ ...catalog, id: depotId })));
  }

  getCatalogsFromCenters(returnableEmpties = false): Observable<Catalog[]> {
    return this.knownDepots
      .forLoads()
      .pipe(
        switchMap((depot) =>
          depot
            ? this.kavApiCatalogService
                .getCatalog({ returnableEmpties, fulfillmentCenterId: depot.id })
                .pipe(map((catalog) => [{ ...catalog, id: depot.id }]))
            : of([]),
        ),
      );
  }

  getCategoryTree(): Observable<Category[]> {
    return this.kavApiCatalogService.getCategoryTree();
  }

  getProductTypesByCategoryId(categoryId: string): Observable<ProductTypeCount[]> {
    return this.kavApiCatalogService.getProductTypesByCategoryId(categoryId);
  }

  /** Names and SKUs only, for dialogs in which somebody picks a product. */
  lightProductSearch(keyword: string, fulfillmentCenterId?: string): Observable<LightSearchResult> {
    return this.kavApiCatalogService.searchProductsLight({ keyword, fulfillmentCenterId });
  }

  /** Where one can't be read, the others serve all the same, and what the page has of it already. */
  private getOfflineCatalogsOf(depots: readonly FulfillmentCenter[]): Observable<Catalog[]> {
    const known = this.catalogs();
    const failures: unknown[] = [];
    const catalogs = depots.map(({ id }) =>
      this.getOfflineCatalogOf(id).pipe(
        catchError((error: unknown) => {
          failures.push(error);
          return of(ofDepot(known, id));
        }),
      ),
    );
    return forkJoin(catalogs).pipe(
      map((found) => {
        if (failures.length === depots.length) throw failures[0];
        return found.filter((catalog) => catalog !== undefined);
      }),
    );
  }

  private searchFirstPage(withCategories: boolean): Observable<Catalog> {
    const pageSize = this.settings()?.productsPerPage ?? usualPageSize;
    return this.kavApiCatalogService.searchProductsV2({
      keyword: '',
      terms: [],
      pageNumber: 1,
      pageSize,
      withAggregations: true,
      withBrandGroups: true,
      withPackageTypes: true,
      withPriceRanges: true,
      withCategories,
    });
  }
}
