import { inject, Service } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { Action } from '@ngrx/store';
import { filter, fromEvent, map, mergeMap, tap } from 'rxjs';
import type { Cart } from '#app/api/carts/types';
import { StorageKey } from '#app/core/config/storage-key';
import { selectCountsPackages } from '#app/core/features/feature-selector';
import { isAppOnline } from '#app/core/settings/app-mode';
import { selectStoreSettings } from '#app/core/settings/selectors';
import { readJson } from '#app/core/storage/storage-service';
import { payload } from '#app/core/store/operators';
import { StoreService } from '#app/core/store/store-service';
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
  private readonly productsBuffer = inject(ProductsBuffer);
  private readonly storeService = inject(StoreService);

  /** Stores nothing: a cart that nobody has touched must not replace the server's later. */
  readonly cartOfflineSynchronized$ = createEffect(() =>
    this.actions$.pipe(
      ofType(cart.cartOfflineSynchronized),
      mergeMap(() => this.show(readOfflineCart() ?? initialCartState.data.cart)),
    ),
  );

  /** All tabs show the same cart, and what one has ordered is gone from the others. */
  readonly changedInOtherTab$ = createEffect(() =>
    fromEvent<StorageEvent>(window, 'storage').pipe(
      filter(({ key }) => key === StorageKey.offlineCart && !isAppOnline()),
      tap(() => this.productsBuffer.note([])),
      map(() => cart.cartOfflineSynchronized()),
    ),
  );

  readonly cartOfflineChangeItem$ = createEffect(() =>
    this.actions$.pipe(
      ofType(cart.cartOfflineAddItem, cart.cartOfflineChangeItem),
      payload(),
      mergeMap((product) => this.change((current) => offlineCart.setQuantity(current, product))),
    ),
  );

  readonly cartOfflineRemoveItem$ = createEffect(() =>
    this.actions$.pipe(
      ofType(cart.cartOfflineRemoveItem),
      payload(),
      mergeMap(({ id, isOnlyHere }) => {
        const remove = (current: Cart) => offlineCart.removeLine(current, id);
        if (isOnlyHere) return this.keep(remove(this.current()));
        // It may be new in the cart and still wait to be sent.
        this.productsBuffer.note([{ productId: id, quantity: 0, seen: [0] }]);
        return this.change(remove);
      }),
    ),
  );

  readonly cartAddPreviousOrderOffline$ = createEffect(() =>
    this.actions$.pipe(
      ofType(cart.cartAddPreviousOrderOffline, cart.cartOfflineCreateReorder),
      payload(),
      mergeMap((lines) => this.change((current) => offlineCart.addOrderLines(current, lines))),
    ),
  );

  readonly cartOfflineClear$ = createEffect(() =>
    this.actions$.pipe(
      ofType(cart.cartOfflineClear),
      tap(() => this.productsBuffer.forgetAdditions()),
      mergeMap(() => this.change((current) => ({ ...current, items: [] }))),
    ),
  );

  readonly cartItemsRemoveGifts$ = createEffect(() =>
    this.actions$.pipe(
      ofType(cart.cartItemsRemoveGifts),
      tap(() => this.productsBuffer.pause()),
      mergeMap(() => this.keep(offlineCart.removeGifts(this.storeService.getSelector(selectCart)))),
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

  /** The server hears of what was changed, not of the whole cart: others may change theirs meanwhile. */
  private change(toChanged: (current: Cart) => Cart): Action[] {
    const current = this.current();
    const changed = toChanged(current);
    this.productsBuffer.note(offlineCart.changesBetween(current.items, changed.items));
    return this.keep(changed);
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
    return [cart.cartUpdate(shown)];
  }
}

const readOfflineCart = (): Cart | null => readJson<Cart>(StorageKey.offlineCart);
