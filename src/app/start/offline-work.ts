import { DOCUMENT, inject, Service } from '@angular/core';
import { createSelector, Store } from '@ngrx/store';
import {
  combineLatest,
  concatMap,
  first,
  from,
  fromEvent,
  map,
  Observable,
  startWith,
  Subscription,
  switchMap,
  tap,
} from 'rxjs';
import type { Cart } from '#app/api/carts/types';
import { KavApiCartsService } from '#app/api/carts/client';
import {
  cartFetched,
  cartPending,
  CartService,
  selectCartFetched,
  selectCartHasPendingChanges,
  selectCartPending,
} from '#app/cart/index';
import { catalogSynchronized } from '#app/catalog/index';
import { StorageKey } from '#app/core/config/storage-key';
import { isAppOnline } from '#app/core/settings/app-mode';
import { readJson } from '#app/core/storage/storage-service';
import { firstTruthy } from '#app/core/store/operators';
import { ordersTemplatesPending } from '#app/order-tools/index';
import { AlertService } from '#app/ui/alert/alert-service';

/** The server's cart is there and knows every change. */
const selectIsCartSettled = createSelector(
  selectCartFetched,
  selectCartPending,
  selectCartHasPendingChanges,
  (isFetched, isPending, hasChanges) => isFetched && !isPending && !hasChanges,
);

/** Hands over what an earlier page or a time without the network has left: cart changes and order templates. */
@Service()
export class OfflineWork {
  private readonly alertService = inject(AlertService);
  private readonly cartService = inject(CartService);
  private readonly document = inject(DOCUMENT);
  private readonly kavApiCartsService = inject(KavApiCartsService);
  private readonly store = inject(Store);

  private savingTemplates = Subscription.EMPTY;

  /** The network is back. The cart on the screen is the one kept on this device, if there is one. */
  bringCart(): void {
    if (!localStorage.getItem(StorageKey.offlineCart)) {
      this.store.dispatch(cartPending());
      this.handOver();
      return;
    }
    this.cartService.sendOfflineOnlineProducts().subscribe({
      next: (cart) => {
        for (const action of [cartFetched(cart), catalogSynchronized()]) this.store.dispatch(action);
        this.processProductsBuffer();
        this.requestTemplateFromStorage();
      },
      error: () => {
        // Its lines become ordinary changes, which are sent until they arrive. An emptied cart has none.
        this.handOver();
        if (!localStorage.getItem(StorageKey.offlineCart)) return;
        this.alertService.error(null, false, 'shared.errors.request-failed');
      },
    });
  }

  /**
   * Only once the server's cart is here: the lines travel as a whole, and without it all others would be lost.
   * What is under way in the tab that the user sees is no business of those behind it.
   */
  handOver(): void {
    const isSeen$ = fromEvent(this.document, 'visibilitychange').pipe(
      startWith(null),
      map(() => !this.document.hidden),
    );
    combineLatest([this.store.select(selectCartFetched), isSeen$])
      .pipe(first(([isFetched, isSeen]) => isFetched && isSeen))
      .subscribe(() => {
        this.manageOfflineProducts();
        this.processProductsBuffer();
        this.requestTemplateFromStorage();
      });
  }

  /** The cart that was kept on the device becomes ordinary changes. */
  private manageOfflineProducts(): void {
    const items = readJson<Cart>(StorageKey.offlineCart)?.items ?? [];
    if (!items.length || !isAppOnline()) return;
    for (const { productId, quantity, storeId } of items) {
      this.cartService.manageProductsBuffer({ productId, quantity, storeId });
    }
    localStorage.removeItem(StorageKey.offlineCart);
  }

  private processProductsBuffer(): void {
    this.cartService.manageProductsBuffer();
  }

  /** A template is saved from the server's cart, so that must have all lines first. Each name is sent once. */
  private requestTemplateFromStorage(): void {
    if (!readTemplateNames().length || !this.savingTemplates.closed) return;
    this.savingTemplates = this.store
      .select(selectIsCartSettled)
      .pipe(
        firstTruthy(),
        switchMap(() => from(readTemplateNames())),
        concatMap((name) => this.saveTemplate(name)),
      )
      .subscribe({
        complete: () => this.store.dispatch(ordersTemplatesPending()),
        error: () => console.warn('The order templates saved without the network wait for the next start'),
      });
  }

  private saveTemplate(name: string): Observable<unknown> {
    return this.kavApiCartsService.saveCartAsTemplate(name).pipe(
      tap(() => {
        const left = readTemplateNames().filter((other) => other !== name);
        localStorage.setItem(StorageKey.offlineOrderTemplates, JSON.stringify(left));
      }),
    );
  }
}

const readTemplateNames = (): string[] => readJson<string[]>(StorageKey.offlineOrderTemplates) ?? [];
