import { inject, Service } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import { map, merge } from 'rxjs';
import type { FulfillmentCenter } from '#app/api/fulfillment-centers/types';
import { selectChosenLines } from '#app/cart/index';
import { StorageKey } from '#app/core/config/storage-key';
import { FeaturesService } from '#app/core/features/features-service';
import { selectFfcId } from '#app/core/settings/selectors';
import type { ChosenLine } from '#app/core/quantity/merge-cart-lines';
import { readJson } from '#app/core/storage/storage-service';
import { StoreService } from '#app/core/store/store-service';
import { productsSynchronizedSuccess } from './products/actions';
import * as catalog from './store/actions';

/** Keeps the quantities that products show in step with the cart. */
@Service()
export class CartSyncEffects {
  private readonly actions$ = inject(Actions);
  private readonly featuresService = inject(FeaturesService);
  private readonly store = inject(Store);
  private readonly storeService = inject(StoreService);

  readonly synchronizedCatalog$ = createEffect(() =>
    merge(
      this.store.select(selectChosenLines),
      this.actions$.pipe(
        ofType(
          catalog.offlineCatalogFetched,
          catalog.offlineCatalogRenewed,
          catalog.catalogProductsSearchSuccess,
          catalog.catalogProductsReloadSuccess,
          catalog.offlineCatalogProductsSearch,
        ),
      ),
    ).pipe(
      map(() =>
        catalog.catalogSynchronizedSuccess({
          ffc: this.currentCenterId(),
          cartItems: this.ofCurrentStore(this.storeService.getSelector(selectChosenLines)),
        }),
      ),
    ),
  );

  readonly synchronizedEmptiesCatalog$ = createEffect(() =>
    merge(
      this.store.select(selectChosenLines),
      this.actions$.pipe(ofType(catalog.emptiesCatalogFetched)),
    ).pipe(
      map(() =>
        catalog.emptiesCatalogSynchronizedSuccess({
          ffc: this.currentCenterId(),
          cartItems: this.storeService.getSelector(selectChosenLines),
        }),
      ),
    ),
  );

  readonly synchronizedProducts$ = createEffect(() =>
    this.store
      .select(selectChosenLines)
      .pipe(
        map(() =>
          productsSynchronizedSuccess(this.ofCurrentStore(this.storeService.getSelector(selectChosenLines))),
        ),
      ),
  );

  /** Where a cart holds lines of several stores, one product may be among them more than once. */
  private ofCurrentStore(lines: ChosenLine[]): ChosenLine[] {
    if (!this.featuresService.SplitOrdersBySuppliersWhenCheckout) return lines;
    const center = readJson<FulfillmentCenter>(StorageKey.fulfillmentCenter);
    return lines.filter(({ storeId }) => storeId === center?.storeId);
  }

  private currentCenterId(): string {
    return this.storeService.getSelector(selectFfcId);
  }
}
