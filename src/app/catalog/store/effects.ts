/*
 * Turns catalogue actions into requests and their replies into the actions that the reducer
 * stores. There are separate paths for the catalogue kept on the device, for the searched listing,
 * for the empties and for the first read of the cart. Loads and renewals of the kept catalogue
 * share the time of the last read, which decides whether a renewal is due. Clearing the listing
 * stops searches and reloads that are under way. Failures are handled inside each request's own
 * stream, so that the effect goes on listening.
 */
import { inject, Service } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { createSelector, Store } from '@ngrx/store';
import {
  catchError,
  distinctUntilChanged,
  EMPTY,
  filter,
  identity,
  map,
  Observable,
  of,
  switchMap,
  takeUntil,
  tap,
} from 'rxjs';
import { KavApiCatalogService } from '#app/api/catalog/client';
import type { Catalog } from '#app/api/catalog/types';
import {
  cartFetched,
  cartOfflineSynchronized,
  cartOrderPlacementError,
  cartPending,
  CartService,
} from '#app/cart/index';
import { AppInsightsService, TelemetryEventName } from '#app/core/analytics/index';
import { selectUserType } from '#app/core/auth-state/selectors';
import { selectReturnsEmpties } from '#app/core/features/feature-selector';
import { FeaturesService } from '#app/core/features/features-service';
import { isOutletUser } from '#app/core/session/sides';
import { settingsToggleOnline } from '#app/core/settings/actions';
import { isAppOnline } from '#app/core/settings/app-mode';
import { selectStoreSettings } from '#app/core/settings/selectors';
import { depotChosen, selectDepotId } from '#app/depots/index';
import { onAction } from '#app/core/store/on-action';
import { failureTo, payload, retryWithPauses } from '#app/core/store/operators';
import { AlertService } from '#app/core/messages/alert-service';
import { tellFailure } from '#app/core/messages/tell-failure';
import { CatalogService } from '../catalog-service';
import { OfflineCartLines } from '../offline-cart-lines';
import * as catalog from './actions';

/** Null where the user adds the empties. */
const selectDepotOfAddedEmpties = createSelector(
  selectReturnsEmpties,
  selectStoreSettings,
  selectDepotId,
  (returnsEmpties, settings, depotId) => (returnsEmpties && settings?.autoAddEmpties ? depotId : null),
);

/** So long, in milliseconds, prices and stock of the catalogue on this device are new enough to go on with. */
const freshFor = 60_000;

/**
 * Both start a full load. The renewal listens for the same pair in order to give way to it.
 */
const loads = [catalog.offlineCatalogPending, catalog.offlineCatalogPendingFromDepot] as const;

/** The loads of the catalogue. */
@Service()
export class CatalogEffects {
  /**
   * The order of these fields counts, because initialisers run from top to bottom: userType reads
   * the store, and createEffect calls its function at once, which already needs the actions.
   */
  private readonly actions$ = inject(Actions);
  private readonly appInsightsService = inject(AppInsightsService);
  private readonly alertService = inject(AlertService);
  private readonly cartService = inject(CartService);
  private readonly catalogService = inject(CatalogService);
  private readonly featuresService = inject(FeaturesService);
  private readonly kavApiCatalogService = inject(KavApiCatalogService);
  private readonly offlineCartLines = inject(OfflineCartLines);
  private readonly store = inject(Store);
  private readonly userType = this.store.selectSignal(selectUserType);

  /**
   * The time of the last successful read of the kept catalogue, in milliseconds. 0 means that
   * nothing was read yet or that a refused order has made the data stale; the age check then
   * passes at once.
   */
  private readAt = 0;

  /** What is still on its way belongs to the list of before. */
  private readonly newSearch$ = this.actions$.pipe(ofType(catalog.catalogProductsClear));

  /**
   * A newer load cancels the one under way, so the last depot asked for wins. The action without a
   * payload hands on no depot, and readOfflineCatalogs then decides what to read.
   */
  readonly offlineCatalogGet$ = createEffect(() =>
    this.actions$.pipe(
      ofType(...loads),
      tap(() => this.appInsightsService.startTrackingEvent(TelemetryEventName.CatalogLoadingTime)),
      switchMap((action) =>
        this.offlineCatalogs('payload' in action ? action.payload : undefined).pipe(
          tap(() => this.appInsightsService.endTrackingEvent(TelemetryEventName.CatalogLoadingTime)),
          map((data) =>
            catalog.offlineCatalogFetched({
              data,
              withProducts: !this.featuresService.EnableAdvancedFilters,
            }),
          ),
          failureTo((error) => catalog.offlineCatalogError(error)),
        ),
      ),
    ),
  );

  /** The whole of it is needed now, in every tab. */
  readonly wentOffline$ = createEffect(() =>
    this.actions$.pipe(
      ofType(settingsToggleOnline),
      filter(({ payload: isOnline }) => !isOnline && isOutletUser(this.userType())),
      map(() => catalog.offlineCatalogPending()),
    ),
  );

  readonly offlineCatalogArrived$ = onAction([catalog.offlineCatalogFetched], () => {
    if (!isAppOnline()) this.offlineCartLines.keepOfflineCartLineItems();
  });

  /** What the server refuses to deliver must not look as if it could be had. */
  readonly orderRefused$ = createEffect(() =>
    this.actions$.pipe(
      ofType(cartOrderPlacementError),
      filter(() => isAppOnline() && this.readAt > 0),
      tap(() => (this.readAt = 0)),
      map(() => catalog.offlineCatalogRenew()),
    ),
  );

  /**
   * Skipped while the last read is at most 60 seconds old. A regular load that starts meanwhile
   * ends the renewal, whose older reply could otherwise overwrite the newer catalogues.
   */
  readonly renewOfflineCatalog$ = createEffect(() =>
    this.actions$.pipe(
      ofType(catalog.offlineCatalogRenew),
      filter(() => Date.now() - this.readAt > freshFor),
      switchMap(() =>
        this.offlineCatalogs().pipe(
          map((data) => catalog.offlineCatalogRenewed(data)),
          takeUntil(this.actions$.pipe(ofType(...loads))),
          // Nobody has asked for it, and the last one still serves.
          catchError(() => EMPTY),
        ),
      ),
    ),
  );

  readonly depotChosen$ = createEffect(() =>
    this.actions$.pipe(
      ofType(depotChosen),
      map(({ payload: id }) => catalog.offlineCatalogPendingFromDepot(id)),
    ),
  );

  /**
   * The depot id travels with the request, so that the reducer can match the reply to its
   * catalogue. A clear ends the request without any reply action; the pending flag is then reset
   * by the reducer's own handling of the clear.
   */
  readonly searchProducts$ = createEffect(() =>
    this.actions$.pipe(
      ofType(catalog.catalogProductsSearch),
      tap(({ isInitialLoad }) => {
        if (isInitialLoad) this.appInsightsService.startTrackingEvent(TelemetryEventName.CatalogLoadingTime);
      }),
      switchMap(({ payload: { criteria, ffcId }, isInitialLoad }) =>
        this.kavApiCatalogService.searchProductsV2(criteria).pipe(
          tap(() => {
            if (isInitialLoad)
              this.appInsightsService.endTrackingEvent(TelemetryEventName.CatalogLoadingTime);
          }),
          map((data) => catalog.catalogProductsSearchSuccess({ data, ffcId })),
          takeUntil(this.newSearch$),
          // In place of the first products the listing says it itself.
          criteria.pageNumber > 1 ? tellFailure(this.alertService) : identity,
          failureTo((error) => catalog.catalogError(error)),
        ),
      ),
    ),
  );

  /**
   * Sends the same request as a search but leaves the search state alone: the listing shows no
   * pending state, and a failure leaves no error behind.
   */
  readonly reloadProductsCatalog$ = createEffect(() =>
    this.actions$.pipe(
      ofType(catalog.catalogProductsReload),
      payload(),
      switchMap(({ criteria, ffcId }) =>
        this.kavApiCatalogService.searchProductsV2(criteria).pipe(
          map((data) => catalog.catalogProductsReloadSuccess({ data, ffcId })),
          takeUntil(this.newSearch$),
          // Nobody has asked for it, and the last prices still serve.
          catchError(() => EMPTY),
        ),
      ),
    ),
  );

  /**
   * Takes only the categories from the search reply. It has an error action of its own and doesn't
   * stop on a clear, so it runs independently of the product listing.
   */
  readonly categoriesSearch$ = createEffect(() =>
    this.actions$.pipe(
      ofType(catalog.catalogCategoriesSearch),
      payload(),
      switchMap(({ criteria, ffcId }) =>
        this.kavApiCatalogService.searchProductsV2(criteria).pipe(
          map(({ categories }) => catalog.catalogCategoriesSearchSuccess({ ffcId, categories })),
          failureTo(() => catalog.catalogCategoriesError()),
        ),
      ),
    ),
  );

  /**
   * Up to three requests are made, with pauses of 500 and 1000 ms between them. Only after the
   * last failure is the user told, and the empties already in the store stay.
   */
  readonly getEmptiesCatalog$ = createEffect(() =>
    this.actions$.pipe(
      ofType(catalog.emptiesCatalogPending),
      switchMap(() =>
        this.emptiesCatalogs().pipe(
          retryWithPauses(2, 500),
          map((data) => catalog.emptiesCatalogFetched(data)),
          tellFailure(this.alertService),
          catchError(() => EMPTY),
        ),
      ),
    ),
  );

  /** Empties that are added on their own must be known before the first one is. */
  readonly emptiesToAdd$ = createEffect(() =>
    this.store.select(selectDepotOfAddedEmpties).pipe(
      distinctUntilChanged(),
      filter((depot) => depot !== null),
      map(() => catalog.emptiesCatalogPending()),
    ),
  );

  /**
   * A reply of null passes neither as a cart nor as a failure, so nothing is dispatched for it.
   * Offline no request is made at all.
   */
  readonly CartDataGet$ = createEffect(() =>
    this.actions$.pipe(
      ofType(catalog.cartDataGetPending),
      switchMap(() =>
        isAppOnline()
          ? this.cartService.getCart().pipe(
              retryWithPauses(3, 500),
              filter((cart) => cart !== null),
              map((cart) => cartFetched(cart)),
              // Which tells the user, and goes on until it is there.
              failureTo(() => cartPending()),
            )
          : of(cartOfflineSynchronized()),
      ),
    ),
  );

  /**
   * Loads and renewals both read through here, so either one restarts the 60 seconds. A failed
   * read leaves the time as it was.
   */
  private offlineCatalogs(depotId?: string): Observable<Catalog[]> {
    return this.readOfflineCatalogs(depotId).pipe(tap(() => (this.readAt = Date.now())));
  }

  /**
   * The feature is checked first and outranks the depot id: a single catalogue is then read even
   * if a depot was named. Single catalogues are wrapped so that callers can rely on a list in
   * every case.
   */
  private readOfflineCatalogs(depotId?: string): Observable<Catalog[]> {
    if (this.featuresService.StoreIsRequiredForOutlet) return asList(this.catalogService.getOfflineCatalog());
    return depotId
      ? asList(this.catalogService.getOfflineCatalogOf(depotId))
      : this.catalogService.getOfflineCatalogsFromCenters();
  }

  private emptiesCatalogs(): Observable<Catalog[]> {
    return this.featuresService.StoreIsRequiredForOutlet
      ? asList(this.kavApiCatalogService.getCatalog({ returnableEmpties: true }))
      : this.catalogService.getCatalogsFromCenters(true);
  }
}

/**
 * Being a const below the class, this is usable only once the module has been evaluated. That
 * holds as long as it is called from methods and not while the class itself is defined.
 */
const asList = <T>(one: Observable<T>): Observable<T[]> => one.pipe(map((value) => [value]));
