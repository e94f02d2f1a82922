import { inject, Service } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { defer, map, mergeMap, of, switchMap, tap } from 'rxjs';
import type { Cart } from '#app/api/carts/types';
import { catalogSynchronized, emptiesCatalogSynchronized, productsSynchronized } from '#app/catalog/index';
import { selectUserType } from '#app/core/auth-state/selectors';
import { FeaturesService } from '#app/core/features/features-service';
import { settingsStorePending } from '#app/core/settings/actions';
import { failureTo, payload } from '#app/core/store/operators';
import { StoreService } from '#app/core/store/store-service';
import { popularProductsSynchronized } from '#app/home/index';
import { isOutletUser } from '#app/core/session/sides';
import { WarehouseService } from '#app/outlet-and-depot/index';
import { AlertService } from '#app/ui/alert/alert-service';
import { tellFailure } from '#app/ui/alert/tell-failure';
import { CartService } from '../cart-service';
import { RecommendedProductService } from '../recommended-product-service';
import * as cart from './actions';
import { cartOrderPlacementError } from './checkout-actions';
import { selectCart, selectCartItems } from './selectors';

/** Reads the cart, and what is recommended with it. */
@Service()
export class CartReadEffects {
  private readonly actions$ = inject(Actions);
  private readonly alertService = inject(AlertService);
  private readonly cartService = inject(CartService);
  private readonly featuresService = inject(FeaturesService);
  private readonly recommendedProductService = inject(RecommendedProductService);
  private readonly storeService = inject(StoreService);
  private readonly warehouseService = inject(WarehouseService);

  readonly CartGet$ = createEffect(() =>
    this.actions$.pipe(
      ofType(cart.cartPending),
      switchMap(({ payload: keepsTheRest }) =>
        this.cartService.getCart().pipe(
          map((answer) => answer ?? this.storeService.getSelector(selectCart)),
          tap((answer) => this.takeCenterOf(answer)),
          mergeMap((answer) => [
            keepsTheRest ? cart.cartDataUpdated(answer) : cart.cartFetched(answer),
            catalogSynchronized(),
            emptiesCatalogSynchronized(),
            productsSynchronized(),
            popularProductsSynchronized(),
            cart.cartRecommendedProducts(),
          ]),
          tellFailure(this.alertService),
          failureTo(() => cart.cartError(true)),
        ),
      ),
    ),
  );

  readonly CartRestored$ = createEffect(() =>
    this.actions$.pipe(
      ofType(cart.cartRestored),
      payload(),
      tap(({ items, storeId }) => items.length && this.warehouseService.setWarehouseFromCart({ storeId })),
      mergeMap((restored) => [cart.cartFetched(restored), catalogSynchronized(), productsSynchronized()]),
    ),
  );

  readonly cartOrderPlacementError$ = createEffect(() =>
    this.actions$.pipe(
      ofType(cartOrderPlacementError),
      mergeMap(() => [cart.cartPending(), settingsStorePending()]),
    ),
  );

  readonly CartGetRecommendedProducts$ = createEffect(() =>
    this.actions$.pipe(
      ofType(cart.cartRecommendedProducts),
      payload(),
      switchMap((lines) =>
        defer(() => this.recommendations(lines)).pipe(
          map((products) => cart.cartRecommendedProductsSuccess(products)),
          // Nobody misses them, but a screen may be waiting.
          failureTo(() => cart.cartRecommendedProductsLoadingStatus(false)),
        ),
      ),
    ),
  );

  /** A cart that holds something says who delivers, unless it holds the goods of several. */
  private takeCenterOf({ items, storeId }: Cart): void {
    const isOneStore = !this.featuresService.SplitOrdersBySuppliersWhenCheckout;
    if (items.length && isOneStore && isOutletUser(this.storeService.getSelector(selectUserType))) {
      this.warehouseService.setWarehouseFromCart({ storeId });
    }
  }

  private recommendations(lines: { productId: string }[] = []) {
    const { EnableCrossSelling, EnableProductRecommendation } = this.featuresService;
    if (!EnableCrossSelling && !EnableProductRecommendation) return of([]);
    return this.recommendedProductService.SearchRecommendedProducts(
      lines.length ? lines : this.storeService.getSelector(selectCartItems),
      EnableProductRecommendation,
    );
  }
}
