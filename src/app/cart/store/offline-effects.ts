import { inject, Service } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { filter, fromEvent, map, merge, tap } from 'rxjs';
import { StorageKey } from '#app/core/config/storage-key';
import { isAppOnline } from '#app/core/settings/app-mode';
import { settingsToggleOnline } from '#app/core/settings/actions';
import { payload } from '#app/core/store/operators';
import { depotChosen } from '#app/depots/index';
import { OfflineBasket } from '../offline/offline-basket';
import { availableLines } from '../offline/offline-cart';
import { ProductsBuffer } from '../products-buffer/products-buffer';
import {
  cartClearWithApiRequest,
  cartDataUpdated,
  cartFetched,
  cartInProgress,
  cartItemRemove,
  cartItemsSelect,
  cartOutletChanged,
} from './actions';
import * as cart from './offline-actions';
import { cartCreateReorder } from './order-actions';
import { initialCartState } from './state';

/** Keeps the cart on this device while there is no network. */
@Service()
export class OfflineCartEffects {
  private readonly actions$ = inject(Actions);
  private readonly basket = inject(OfflineBasket);
  private readonly productsBuffer = inject(ProductsBuffer);

  /** Stores nothing: a cart that nobody has touched must not replace the server's later. */
  readonly cartOfflineSynchronized$ = createEffect(() =>
    this.actions$.pipe(
      ofType(cart.cartOfflineSynchronized),
      map(() => cart.cartUpdate(this.basket.read() ?? initialCartState.data.cart)),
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

  readonly changed$ = createEffect(() =>
    merge(
      this.actions$.pipe(
        ofType(cartInProgress),
        filter(() => !isAppOnline()),
        map(({ payload: change }) => this.basket.take([change])),
      ),
      this.actions$.pipe(
        ofType(cartItemRemove),
        filter(() => !isAppOnline()),
        map(({ payload: line }) => this.basket.take([{ ...line, quantity: 0 }])),
      ),
      this.actions$.pipe(
        ofType(cart.cartAddPreviousOrderOffline, cart.cartOfflineCreateReorder),
        payload(),
        map((lines) => this.basket.add(availableLines(lines))),
      ),
      this.actions$.pipe(
        ofType(cart.cartOfflineAddItem, cart.cartOfflineChangeItem),
        payload(),
        map((product) => {
          const { id, productId = id, quantity, storeId } = product;
          return this.basket.take([{ productId, quantity, storeId, product }]);
        }),
      ),
      this.actions$.pipe(
        ofType(cart.cartOfflineRemoveItem),
        map(({ payload: { id } }) =>
          this.basket.change(({ items, ...current }) => ({
            ...current,
            items: items.filter((line) => line.productId !== id && line.id !== id),
          })),
        ),
      ),
      this.actions$.pipe(
        ofType(cartItemsSelect),
        filter(() => !isAppOnline()),
        map(({ payload: { isSelected, itemIds } }) =>
          this.basket.change(({ items, ...current }) => ({
            ...current,
            items: items.map((line) => (itemIds.includes(line.id) ? { ...line, isSelected } : line)),
          })),
        ),
      ),
      this.actions$.pipe(
        ofType(cart.cartOfflineClear),
        tap(() => this.productsBuffer.forgetAdditions()),
        map(() => this.basket.change((current) => ({ ...current, items: [] }))),
      ),
      this.actions$.pipe(
        ofType(cart.cartItemsRemoveGifts),
        map(() => this.basket.begin()),
      ),
      this.actions$.pipe(
        ofType(depotChosen),
        filter(({ hasOtherBasket }) => hasOtherBasket && !isAppOnline()),
        map(() => this.basket.turnToDepot()),
      ),
      this.actions$.pipe(
        ofType(cart.cartOfflineOrdered),
        map(({ orderId, payload: lines }) => this.basket.takeOut(lines, orderId)),
      ),
      this.actions$.pipe(
        ofType(cart.cartOfflineUnavailable),
        map(({ payload: lines }) => this.basket.leaveOnServer(lines)),
      ),
      this.actions$.pipe(
        ofType(cartFetched, cartDataUpdated),
        // The tutorial's has no id, and nothing of it stays.
        filter(({ payload: { id } }) => !isAppOnline() && id !== ''),
        map(({ payload: served }) => this.basket.receive(served)),
      ),
    ).pipe(map((changed) => cart.cartUpdate(changed))),
  );

  readonly cameBack$ = createEffect(
    () =>
      this.actions$.pipe(
        ofType(settingsToggleOnline),
        filter(({ payload: isOnline }) => isOnline),
        tap(() => this.basket.end()),
      ),
    { dispatch: false },
  );

  readonly served$ = createEffect(
    () =>
      this.actions$.pipe(
        ofType(cartFetched, cartDataUpdated),
        filter(() => isAppOnline()),
        tap(({ payload: served }) => this.basket.giveWay(served)),
      ),
    { dispatch: false },
  );

  /** The server's cart is empty or another one, and this one must not come back. */
  readonly cartGone$ = createEffect(
    () =>
      this.actions$.pipe(
        ofType(cartClearWithApiRequest, cartCreateReorder, cartOutletChanged),
        tap(() => this.basket.forget()),
      ),
    { dispatch: false },
  );
}
