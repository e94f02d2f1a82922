import { inject, Service } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import type { ActionCreator } from '@ngrx/store';
import { asapScheduler, filter, map, merge, mergeMap, type Observable, observeOn } from 'rxjs';
import type { Cart } from '#app/api/carts/types';
import { StorageKey } from '#app/core/config/storage-key';
import { isAppOnline } from '#app/core/settings/app-mode';
import { settingsToggleOnline } from '#app/core/settings/actions';
import { fromOtherTabs } from '#app/core/storage/other-tabs';
import { onAction } from '#app/core/store/on-action';
import { depotChosen } from '#app/depots/index';
import { OfflineCarts } from '../offline/offline-carts';
import { OrderRecords } from '../order-record/order-records';
import { availableLines } from '../offline/offline-cart';
import { tickLines } from '../products-buffer/cart-lines';
import { changesOfOtherTabs } from '../products-buffer/kept-changes';
import { ProductsBuffer } from '../products-buffer/products-buffer';
import {
  cartClearWithApiRequest,
  cartDataUpdated,
  cartFetched,
  cartInProgress,
  cartItemRemove,
  cartItemsSelect,
} from './actions';
import * as cart from './offline-actions';
import { cartCreateReorder } from './order-actions';
import { initialCartState } from './state';

/** Keeps the cart on this device while there is no network. */
@Service()
export class OfflineCartEffects {
  private readonly actions$ = inject(Actions);
  private readonly offlineCarts = inject(OfflineCarts);
  private readonly productsBuffer = inject(ProductsBuffer);
  private readonly records = inject(OrderRecords);

  /** Stores nothing: a cart that nobody has touched must not replace the server's later. */
  readonly cartOfflineSynchronized$ = createEffect(() =>
    this.actions$.pipe(
      ofType(cart.cartOfflineSynchronized),
      map(() => cart.cartUpdate(this.offlineCarts.read() ?? initialCartState.data.cart)),
    ),
  );

  /**
   * All tabs show the same cart, and what one has ordered is gone from the others. They only read: each hears of the
   * others a moment late, and would write over what has just been taken out.
   */
  readonly changedInOtherTab$ = createEffect(() =>
    merge(fromOtherTabs(StorageKey.offlineCart), changesOfOtherTabs()).pipe(
      filter(() => !isAppOnline() && this.offlineCarts.read() !== null),
      mergeMap(() => [this.productsBuffer.kept(), cart.cartOfflineSynchronized()]),
    ),
  );

  readonly changed$ = createEffect(() =>
    merge(
      this.after([cartInProgress], ({ payload: change }) => this.offlineCarts.take([change])),
      this.after([cartItemRemove], ({ payload: line }) => this.offlineCarts.take([{ ...line, quantity: 0 }])),
      this.after([cart.cartAddPreviousOrderOffline, cart.cartOfflineCreateReorder], ({ payload: lines }) =>
        this.offlineCarts.add(availableLines(lines)),
      ),
      this.after([cart.cartOfflineAddItem, cart.cartOfflineChangeItem], ({ payload: product }) => {
        const { id, productId = id, quantity, storeId } = product;
        return this.offlineCarts.take([{ productId, quantity, storeId, product }]);
      }),
      this.after([cart.cartOfflineRemoveItem], ({ payload: { id } }) =>
        this.offlineCarts.change(({ items }) => ({
          items: items.filter((line) => line.productId !== id && line.id !== id),
        })),
      ),
      this.after([cartItemsSelect], ({ payload: ticks }) =>
        this.offlineCarts.change(({ items }) => ({ items: tickLines(items, ticks) })),
      ),
      this.after([cart.cartOfflineClear], () => {
        this.productsBuffer.forgetAdditions();
        return this.offlineCarts.change(() => ({ items: [] }));
      }),
      this.after([cart.cartItemsRemoveGifts], () => this.offlineCarts.begin()),
      // The tab in which it was chosen turns the cart for all of them.
      this.after(
        [depotChosen],
        ({ hasOtherCart, isFollowed }) => hasOtherCart && !isFollowed && this.offlineCarts.turnToDepot(),
      ),
      this.after([cart.cartOfflineOrdered], ({ orderId, payload: lines }) =>
        this.offlineCarts.takeOut(lines, orderId),
      ),
      this.after([cart.cartOfflineUnavailable], ({ payload: lines }) =>
        this.offlineCarts.leaveOnServer(lines),
      ),
      // The tutorial's has no id, and nothing of it stays.
      this.after(
        [cartFetched, cartDataUpdated],
        ({ payload }) => payload.id !== '' && this.offlineCarts.receive(payload),
      ),
    ).pipe(map((changed) => cart.cartUpdate(changed))),
  );

  /** The list of orders was being read when the network was left. */
  readonly orderFound$ = createEffect(() =>
    this.records.accepted$.pipe(
      filter(() => !isAppOnline()),
      observeOn(asapScheduler),
      map(({ record }) => cart.cartUpdate(this.offlineCarts.strikeOff(record.lines))),
    ),
  );

  readonly cameBack$ = onAction([settingsToggleOnline], ({ payload: isOnline }) => {
    if (isOnline) this.offlineCarts.end();
  });

  readonly served$ = createEffect(() =>
    this.actions$.pipe(
      ofType(cartFetched, cartDataUpdated),
      filter(() => isAppOnline()),
      mergeMap(({ payload: served }) => this.offlineCarts.giveWay(served)),
      map((ticks) => cartItemsSelect(ticks)),
    ),
  );

  /** The server's cart is empty or another one, and this one must not come back. */
  readonly cartGone$ = onAction([cartClearWithApiRequest, cartCreateReorder], () =>
    this.offlineCarts.forget(),
  );

  /** The cart of this device as each of these actions leaves it. With the network, none concerns it. */
  private after<Creator extends ActionCreator>(
    creators: readonly Creator[],
    change: (action: ReturnType<Creator>) => Cart | false,
  ): Observable<Cart> {
    return this.actions$.pipe(
      ofType(...creators),
      filter(() => !isAppOnline()),
      map(change),
      filter((changed) => changed !== false),
    );
  }
}
