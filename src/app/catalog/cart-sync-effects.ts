import { inject, Service } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import { map, merge } from 'rxjs';
import { selectChosenLines, selectChosenQuantities } from '#app/cart/index';
import { selectDepotId } from '#app/depots/index';
import { productsSynchronizedSuccess } from './products/actions';
import * as catalog from './store/actions';

/** Keeps the quantities that products show in step with the cart. */
@Service()
export class CartSyncEffects {
  private readonly actions$ = inject(Actions);
  private readonly store = inject(Store);
  private readonly chosenLines = this.store.selectSignal(selectChosenLines);
  private readonly depotId = this.store.selectSignal(selectDepotId);

  readonly synchronizedCatalog$ = createEffect(() =>
    merge(
      this.store.select(selectChosenQuantities),
      this.actions$.pipe(
        ofType(
          catalog.offlineCatalogFetched,
          catalog.offlineCatalogRenewed,
          catalog.catalogProductsSearchSuccess,
          catalog.catalogProductsReloadSuccess,
          catalog.offlineCatalogProductsSearch,
        ),
      ),
    ).pipe(map(() => catalog.catalogSynchronizedSuccess(this.linesOfDepot()))),
  );

  readonly synchronizedEmptiesCatalog$ = createEffect(() =>
    merge(
      this.store.select(selectChosenQuantities),
      this.actions$.pipe(ofType(catalog.emptiesCatalogFetched)),
    ).pipe(map(() => catalog.emptiesCatalogSynchronizedSuccess(this.linesOfDepot()))),
  );

  readonly synchronizedProducts$ = createEffect(() =>
    this.store
      .select(selectChosenQuantities)
      .pipe(map(() => productsSynchronizedSuccess(this.chosenLines()))),
  );

  private linesOfDepot() {
    return { ffc: this.depotId(), cartItems: this.chosenLines() };
  }
}
