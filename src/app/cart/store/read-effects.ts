import { inject, Service } from '@angular/core';
import { NavigationEnd, Router } from '@angular/router';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { Action, createSelector, Store } from '@ngrx/store';
import {
  catchError,
  concat,
  debounceTime,
  defer,
  filter,
  first,
  from,
  fromEvent,
  map,
  merge,
  mergeMap,
  Observable,
  of,
  retry,
  startWith,
  Subject,
  switchMap,
  takeUntil,
  tap,
  throttleTime,
} from 'rxjs';
import type { Cart } from '#app/api/carts/types';
import { isRefused } from '#app/api/lost-answer';
import { OrderCreationService } from '../order-creation-service';
import { depotChosen, selectDepot, selectWarehousesState, WarehouseService } from '#app/depots/index';
import { authUserLogout } from '#app/core/auth-state/actions';
import { selectContactOutlet, selectUserType } from '#app/core/auth-state/selectors';
import { StorageKey } from '#app/core/config/storage-key';
import { FeaturesService } from '#app/core/features/features-service';
import { isAppOnline } from '#app/core/settings/app-mode';
import { selectServerError } from '#app/core/server-error/selectors';
import { settingsStorePending } from '#app/core/settings/actions';
import { failureTo, pauseOrNetwork, payload } from '#app/core/store/operators';
import { isOutletUser } from '#app/core/session/sides';
import { AlertService } from '#app/core/messages/alert-service';
import { sayFailed } from '#app/core/messages/tell-failure';
import { isSignedIn } from '#app/core/session/signed-in';
import { fromOtherTabs } from '#app/core/storage/other-tabs';
import { keepFresh } from '#app/ui/keep-fresh';
import { CartChanges } from '../cart-changes';
import { CartScope } from '../cart-scope';
import { CartService } from '../cart-service';
import { OrderNews } from '../order-record/order-news';
import { RecommendedProductService } from '../recommended-product-service';
import * as cart from './actions';
import { cartOrderPlacementError } from './checkout-actions';
import { cartUpdate } from './offline-actions';
import { initialCartState } from './state';
import { mayBeSame } from '../products-buffer/cart-lines';
import { selectCart, selectCartFetched, selectCartItems } from './selectors';

const readFailure = 'shared.errors.request-failed';
const pauseAfter = (failures: number): number => Math.min(3000 * 2 ** (failures - 1), 30_000);
/** A change begins and ends, and often the next one follows. */
const otherTabPause = 300;
const isSeen = () => !document.hidden;
/** A cart that has just been looked at is not read again for the next page. */
const freshness = 10_000;
const cartPages = /^\/(cart|checkout)\b/;

/** Null while one of them is unknown, or the cart is that of another device's outlet. */
const selectCartAndDepots = createSelector(
  selectCart,
  selectWarehousesState,
  selectContactOutlet,
  (shown, { fetched }, outlet) =>
    fetched && shown.id && mayBeSame(shown.outletId, outlet?.id) ? shown : null,
);

/** Reads the cart, and what is recommended with it. */
@Service()
export class CartReadEffects {
  private readonly actions$ = inject(Actions);
  private readonly alertService = inject(AlertService);
  private readonly cartChanges = inject(CartChanges);
  private readonly cartService = inject(CartService);
  private readonly warehouseService = inject(WarehouseService);
  private readonly featuresService = inject(FeaturesService);
  private readonly orderCreationService = inject(OrderCreationService);
  private readonly orderNews = inject(OrderNews);
  private readonly recommendedProductService = inject(RecommendedProductService);
  private readonly router = inject(Router);
  private readonly scope = inject(CartScope);
  private readonly store = inject(Store);
  private readonly shownCart = this.store.selectSignal(selectCart);
  private readonly isFetched = this.store.selectSignal(selectCartFetched);
  private readonly userType = this.store.selectSignal(selectUserType);
  private readonly depot = this.store.selectSignal(selectDepot);
  private readonly lines = this.store.selectSignal(selectCartItems);

  private failures = 0;
  private readonly hasGrownOld$ = new Subject<void>();

  readonly CartGet$ = createEffect(() =>
    this.actions$.pipe(
      ofType(cart.cartPending),
      switchMap(({ payload: keepsTheRest }) =>
        this.cartService.getCart().pipe(
          map((answer) => answer ?? this.shownCart()),
          mergeMap((answer) => [
            keepsTheRest ? cart.cartDataUpdated(answer) : cart.cartFetched(answer),
            cart.cartRecommendedProducts(),
          ]),
          tap(() => this.noteAnswer()),
          catchError((error: unknown) => this.tryAgain(error, keepsTheRest)),
        ),
      ),
    ),
  );

  /** All tabs show one cart. One that nobody sees reads it when it is looked at again. */
  readonly changedInOtherTab$ = createEffect(() =>
    fromOtherTabs(StorageKey.cartChange).pipe(
      filter(({ newValue }) => newValue !== null),
      debounceTime(otherTabPause),
      switchMap(() => fromEvent(document, 'visibilitychange').pipe(startWith(null), first(isSeen))),
      filter(() => isAppOnline() && isSignedIn()),
      map(() => cart.cartPending(true)),
    ),
  );

  /**
   * Colleagues fill and order the same cart on devices of their own. Whoever opens it, comes back to a page that was
   * left open, or has one in view all day, sees what it holds now. Nobody has asked for this, so a failure needs no words.
   */
  readonly lookedAt$ = createEffect(() =>
    merge(
      this.router.events.pipe(
        filter((event) => event instanceof NavigationEnd && cartPages.test(event.urlAfterRedirects)),
      ),
      fromEvent(document, 'visibilitychange').pipe(filter(isSeen)),
      this.hasGrownOld$,
    ).pipe(
      filter(() => isAppOnline() && this.isFetched()),
      throttleTime(freshness),
      // The last one may still be waiting for another try.
      switchMap(() => this.lookAtCart()),
      filter((answer) => answer !== null),
      map((answer) => cart.cartDataUpdated(answer)),
    ),
  );

  /** Nobody has to choose before he fills his cart. */
  readonly depotOfCart$ = createEffect(
    () =>
      this.store.select(selectCartAndDepots).pipe(
        filter((known) => known !== null),
        // Another tab may have signed out, and forgotten who delivers.
        filter(() => isSignedIn() && isOutletUser(this.userType())),
        tap((known) => this.warehouseService.setWarehouseFromCart(known)),
      ),
    { dispatch: false },
  );

  /** The server keeps one cart for each store. */
  readonly depotChosen$ = createEffect(() =>
    this.actions$.pipe(
      ofType(depotChosen),
      filter(() => isAppOnline()),
      mergeMap(({ hasOtherCart }) =>
        hasOtherCart ? [cart.cartLeft(), cart.cartPending()] : [cart.cartPending()],
      ),
    ),
  );

  readonly CartRestored$ = createEffect(() =>
    this.actions$.pipe(
      ofType(cart.cartRestored),
      payload(),
      tap(() => this.orderCreationService.paymentFailedErrorFlag.next(false)),
      map((restored) => cart.cartFetched(restored)),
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

  constructor() {
    keepFresh(() => this.hasGrownOld$.next());
  }

  /**
   * Who finds his cart empty and fills it again would order twice. Where the server has failed, nobody can order before
   * the cart has been read again.
   */
  private lookAtCart(): Observable<Cart | null> {
    let isOwnChange = false;
    const worksAgain$ = this.store
      .select(selectServerError)
      .pipe(filter((server) => !server.isCartApiFailed));
    return defer(() => {
      isOwnChange ||= this.cartChanges.areByOtherTab;
      return this.cartService.getCart();
    }).pipe(
      tap((answer) => {
        const isEmptied = answer?.items.length === 0 && this.shownCart().items.length;
        if (isEmptied && !isOwnChange) this.orderNews.tellEmptied();
      }),
      retry({ delay: (_, failures) => pauseOrNetwork(pauseAfter(failures)).pipe(takeUntil(worksAgain$)) }),
    );
  }

  private noteAnswer(): void {
    if (this.failures) this.alertService.withdraw(readFailure);
    this.failures = 0;
  }

  /** An empty cart without a word would look like a lost order, so reading goes on while the page is open. */
  private tryAgain(error: unknown, keepsTheRest?: boolean): Observable<Action> {
    const failed = this.showsOtherStore()
      ? [cartUpdate(initialCartState.data.cart), cart.cartError(true)]
      : [cart.cartError(true)];
    if (!this.failures) sayFailed(this.alertService, error);
    if (isRefused(error)) return from(failed);
    const again = pauseOrNetwork(pauseAfter(++this.failures)).pipe(
      // The first try after the network's return often fails, too, and the next one comes soon.
      tap((isBack) => isBack && (this.failures = 1)),
      map(() => cart.cartPending(keepsTheRest)),
      takeUntil(this.actions$.pipe(ofType(authUserLogout, cart.cartFetched))),
    );
    return concat(failed, again);
  }

  /** Another depot has been chosen since, under whose name nobody shall order this cart. */
  private showsOtherStore(): boolean {
    return !this.scope.isSameCart({ storeId: this.depot()?.storeId }, this.shownCart());
  }

  private recommendations(lines: { productId: string }[] = []) {
    const { EnableCrossSelling, EnableProductRecommendation } = this.featuresService;
    if (!EnableCrossSelling && !EnableProductRecommendation) return of([]);
    return this.recommendedProductService.SearchRecommendedProducts(
      lines.length ? lines : this.lines(),
      EnableProductRecommendation,
    );
  }
}
