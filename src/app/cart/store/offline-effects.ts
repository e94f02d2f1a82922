import { inject, Service } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { Action } from '@ngrx/store';
import { mergeMap, tap } from 'rxjs';
import type { Cart } from '#app/api/carts/types';
import { catalogSynchronized, emptiesCatalogSynchronized, productsSynchronized } from '#app/catalog/index';
import { StorageKey } from '#app/core/config/storage-key';
import { selectCountsPackages } from '#app/core/features/feature-selector';
import { selectStoreSettings } from '#app/core/settings/selectors';
import { readJson } from '#app/core/storage/storage-service';
import { payload } from '#app/core/store/operators';
import { StoreService } from '#app/core/store/store-service';
import { popularProductsSynchronized } from '#app/home/index';
import { CartCopy } from '../cart-copy';
import * as offlineCart from '../offline/offline-cart';
import { ProductsBuffer } from '../products-buffer/products-buffer';
import { cartClearWithApiRequest, cartOutletChanged } from './actions';
import * as cart from './offline-actions';
import { cartCreateReorder } from './order-actions';
import { selectCart } from './selectors';
import { initialCartState } from './state';

/** Keeps the cart on this device while there is no network. */
@Service()
export class OfflineCartEffects {
  private readonly actions$ = inject(Actions);
  private readonly cartCopy = inject(CartCopy);
  private readonly productsBuffer = inject(ProductsBuffer);
  private readonly storeService = inject(StoreService);

  /** Stores nothing: a cart that nobody has touched must not replace the server's later. */
  readonly cartOfflineSynchronized$ = createEffect(() =>
    this.actions$.pipe(
      ofType(cart.cartOfflineSynchronized),
      mergeMap(() => this.show(readOfflineCart() ?? initialCartState.data.cart)),
    ),
  );

  readonly cartOfflineChangeItem$ = createEffect(() =>
    this.actions$.pipe(
      ofType(cart.cartOfflineAddItem, cart.cartOfflineChangeItem),
      payload(),
      tap(({ id, productId = id }) => this.productsBuffer.replace(productId)),
      mergeMap((product) => this.keep(offlineCart.setQuantity(this.current(), product))),
    ),
  );

  readonly cartOfflineRemoveItem$ = createEffect(() =>
    this.actions$.pipe(
      ofType(cart.cartOfflineRemoveItem),
      payload(),
      tap(({ id }) => this.noteRemoval(id)),
      mergeMap(({ id }) => this.keep(offlineCart.removeLine(this.current(), id))),
    ),
  );

  readonly cartAddPreviousOrderOffline$ = createEffect(() =>
    this.actions$.pipe(
      ofType(cart.cartAddPreviousOrderOffline, cart.cartOfflineCreateReorder),
      payload(),
      mergeMap((lines) => this.keep(offlineCart.addOrderLines(this.current(), lines))),
    ),
  );

  readonly cartOfflineClear$ = createEffect(() =>
    this.actions$.pipe(
      ofType(cart.cartOfflineClear),
      mergeMap(() => this.keep(this.storeService.getSelector(selectCart))),
    ),
  );

  readonly cartItemsRemoveGifts$ = createEffect(() =>
    this.actions$.pipe(
      ofType(cart.cartItemsRemoveGifts),
      mergeMap(() => {
        const served = offlineCart.removeGifts(
          this.cartCopy.cart ?? this.storeService.getSelector(selectCart),
        );
        return this.keep({ ...served, items: this.productsBuffer.applyTo(served.items) });
      }),
    ),
  );

  /** The server's cart is empty or another one, and this one must not come back. */
  readonly cartGone$ = createEffect(
    () =>
      this.actions$.pipe(
        ofType(cartClearWithApiRequest, cartCreateReorder, cartOutletChanged),
        tap(() => localStorage.removeItem(StorageKey.offlineCart)),
      ),
    { dispatch: false },
  );

  /** The slice comes late while another action is being handled; what is stored is always up to date. */
  private current(): Cart {
    return readOfflineCart() ?? this.storeService.getSelector(selectCart);
  }

  /** No line will tell of it if the cart cannot be brought to the server as a whole. */
  private noteRemoval(id: string): void {
    const line = this.current().items.find((other) => other.id === id);
    const { productId } = line ?? { productId: id };
    this.productsBuffer.replace(productId, { productId, quantity: 0 });
  }

  private keep(changed: Cart): Action[] {
    const priced = offlineCart.priceOffline(changed, {
      countsPackages: this.storeService.getSelector(selectCountsPackages),
      taxRate: this.storeService.getSelector(selectStoreSettings)?.taxRate,
    });
    localStorage.setItem(StorageKey.offlineCart, JSON.stringify(priced));
    return this.show(priced);
  }

  private show(shown: Cart): Action[] {
    return [
      cart.cartUpdate(shown),
      catalogSynchronized(),
      emptiesCatalogSynchronized(),
      productsSynchronized(),
      popularProductsSynchronized(),
    ];
  }
}

const readOfflineCart = (): Cart | null => readJson<Cart>(StorageKey.offlineCart);
