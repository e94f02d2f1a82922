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
import { KavApiCartsService } from '#app/api/carts/client';
import {
  cartPending,
  CartService,
  selectCartFetched,
  selectCartHasPendingChanges,
  selectCartPending,
} from '#app/cart/index';
import { StorageKey } from '#app/core/config/storage-key';
import { isAppOnline } from '#app/core/settings/app-mode';
import { readList } from '#app/core/storage/storage-service';
import { firstTruthy } from '#app/core/store/operators';
import { ordersTemplatesPending } from '#app/order-tools/index';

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
  private readonly cartService = inject(CartService);
  private readonly document = inject(DOCUMENT);
  private readonly kavApiCartsService = inject(KavApiCartsService);
  private readonly store = inject(Store);

  private savingTemplates = Subscription.EMPTY;

  /** The network is back. Others may have changed the server's cart, so ours only adds its own changes. */
  bringCart(): void {
    this.store.dispatch(cartPending());
    this.handOver();
  }

  /**
   * Only once the server's cart is here: the lines travel as a whole, and without it all others would be lost.
   * What is under way in the tab that the user sees is no business of those behind it. Without the network all of it
   * waits, and belongs to the tab that changes it.
   */
  handOver(): void {
    const isSeen$ = fromEvent(this.document, 'visibilitychange').pipe(
      startWith(null),
      map(() => !this.document.hidden),
    );
    combineLatest([this.store.select(selectCartFetched), isSeen$])
      .pipe(first(([isFetched, isSeen]) => isFetched && isSeen))
      .subscribe(() => {
        if (!isAppOnline()) return;
        this.cartService.manageProductsBuffer();
        this.requestTemplateFromStorage();
      });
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

const readTemplateNames = (): string[] => readList(StorageKey.offlineOrderTemplates);
