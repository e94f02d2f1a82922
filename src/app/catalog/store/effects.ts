import { inject, Service } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { filter, map, Observable, of, switchMap } from 'rxjs';
import { KavApiCatalogService } from '#app/api/catalog/client';
import type { Catalog } from '#app/api/catalog/types';
import { cartError, cartFetched, cartOfflineSynchronized, CartService } from '#app/cart/index';
import { FeaturesService } from '#app/core/features/features-service';
import { isAppOnline } from '#app/core/settings/app-mode';
import { failureTo, payload, retryWithPauses } from '#app/core/store/operators';
import { AlertService } from '#app/ui/alert/alert-service';
import { tellFailure } from '#app/ui/alert/tell-failure';
import { CatalogService } from '../catalog-service';
import * as catalog from './actions';

/** The loads of the catalogue. */
@Service()
export class CatalogEffects {
  private readonly actions$ = inject(Actions);
  private readonly alertService = inject(AlertService);
  private readonly cartService = inject(CartService);
  private readonly catalogService = inject(CatalogService);
  private readonly featuresService = inject(FeaturesService);
  private readonly kavApiCatalogService = inject(KavApiCatalogService);

  readonly offlineCatalogGet$ = createEffect(() =>
    this.actions$.pipe(
      ofType(catalog.offlineCatalogPending, catalog.offlineCatalogPendingFromCenter),
      switchMap((action) =>
        this.offlineCatalogs('payload' in action ? action.payload : undefined).pipe(
          map((data) =>
            catalog.offlineCatalogFetched({
              data,
              withProducts: !this.featuresService.EnableAdvancedFilters,
            }),
          ),
          tellFailure(this.alertService),
          failureTo((error) => catalog.catalogError(error)),
        ),
      ),
    ),
  );

  readonly searchProducts$ = createEffect(() =>
    this.actions$.pipe(
      ofType(catalog.catalogProductsSearch),
      payload(),
      switchMap(({ criteria, ffcId }) =>
        this.kavApiCatalogService.searchProductsV2(criteria).pipe(
          map((data) => catalog.catalogProductsSearchSuccess({ data, ffcId })),
          tellFailure(this.alertService),
          failureTo((error) => catalog.catalogError(error)),
        ),
      ),
    ),
  );

  readonly reloadProductsCatalog$ = createEffect(() =>
    this.actions$.pipe(
      ofType(catalog.catalogProductsReload),
      payload(),
      switchMap(({ criteria, ffcId }) =>
        this.kavApiCatalogService.searchProductsV2(criteria).pipe(
          map((data) => catalog.catalogProductsReloadSuccess({ data, ffcId })),
          failureTo((error) => catalog.catalogError(error)),
        ),
      ),
    ),
  );

  readonly categoriesSearch$ = createEffect(() =>
    this.actions$.pipe(
      ofType(catalog.catalogCategoriesSearch),
      payload(),
      switchMap(({ criteria, ffcId }) =>
        this.kavApiCatalogService.searchProductsV2(criteria).pipe(
          map(({ categories }) => catalog.catalogCategoriesSearchSuccess({ ffcId, categories })),
          failureTo((error) => catalog.catalogError(error)),
        ),
      ),
    ),
  );

  readonly getEmptiesCatalog$ = createEffect(() =>
    this.actions$.pipe(
      ofType(catalog.emptiesCatalogPending),
      switchMap(() =>
        this.emptiesCatalogs().pipe(
          retryWithPauses(2, 500),
          map((data) => catalog.emptiesCatalogFetched(data)),
          tellFailure(this.alertService),
          failureTo((error) => catalog.catalogError(error)),
        ),
      ),
    ),
  );

  readonly CartDataGet$ = createEffect(() =>
    this.actions$.pipe(
      ofType(catalog.cartDataGetPending),
      switchMap(() =>
        isAppOnline()
          ? this.cartService.getCart().pipe(
              retryWithPauses(3, 500),
              filter((cart) => cart !== null),
              map((cart) => cartFetched(cart)),
              tellFailure(this.alertService),
              failureTo(() => cartError(true)),
            )
          : of(cartOfflineSynchronized()),
      ),
    ),
  );

  private offlineCatalogs(centerId?: string): Observable<Catalog[]> {
    if (this.featuresService.StoreIsRequiredForOutlet) return asList(this.catalogService.getOfflineCatalog());
    return centerId
      ? asList(this.catalogService.getOfflineCatalogOf(centerId))
      : this.catalogService.getOfflineCatalogsFromCenters();
  }

  private emptiesCatalogs(): Observable<Catalog[]> {
    return this.featuresService.StoreIsRequiredForOutlet
      ? asList(this.kavApiCatalogService.getCatalog({ returnableEmpties: true }))
      : this.catalogService.getCatalogsFromCenters(true);
  }
}

const asList = <T>(one: Observable<T>): Observable<T[]> => one.pipe(map((value) => [value]));
