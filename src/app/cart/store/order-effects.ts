/*
 * Brings earlier orders into the cart, either beside what it holds or in its place. Both effects
 * reduce the order to a filling with copyOf and hand the request to changeCart, with show to turn
 * an answer into cartFetched, while the loader covers the page. An addition then reports what has
 * arrived and may go to a page. A replacement goes to the cart page, but only after it has
 * succeeded.
 */
import { inject, Service } from '@angular/core';
import { Router } from '@angular/router';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { Action } from '@ngrx/store';
import {
  concat,
  defer,
  EMPTY,
  exhaustMap,
  groupBy,
  ignoreElements,
  mergeMap,
  Observable,
  switchMap,
  tap,
} from 'rxjs';
import type { Cart } from '#app/api/carts/types';
import { AnalyticService, ItemLocationService } from '#app/core/analytics/index';
import { LoaderService } from '#app/core/loader/loader-service';
import { CartService } from '../cart-service';
import { arrivedLines } from '../products-buffer/cart-lines';
import { type CartFilling, CartLinesService } from '../products-buffer/cart-lines-service';
import { cartFetched } from './actions';
import { cartAddPreviousOrder, cartCreateReorder } from './order-actions';

type OrderedLines = ReturnType<typeof cartCreateReorder>['lines'];

/** Puts what was ordered before into the cart. */
@Service()
export class OrderToCartEffects {
  private readonly actions$ = inject(Actions);
  private readonly analyticService = inject(AnalyticService);
  private readonly cartLines = inject(CartLinesService);
  private readonly cartService = inject(CartService);
  private readonly itemLocationService = inject(ItemLocationService);
  private readonly loaderService = inject(LoaderService);
  private readonly router = inject(Router);

  /**
   * Each order id has a group of its own, so different orders run side by side. The same order
   * counts again once its first addition has completed.
   */
  readonly cartAddPreviousOrder$ = createEffect(() =>
    this.actions$.pipe(
      ofType(cartAddPreviousOrder),
      // A double click must not order everything twice.
      groupBy(({ payload }) => payload.id),
      mergeMap((clicks) => clicks.pipe(exhaustMap((click) => this.addOrder(click)))),
    ),
  );

  readonly cartCreateReorder$ = createEffect(() =>
    this.actions$.pipe(
      ofType(cartCreateReorder),
      switchMap(({ payload: orderId, lines }) => {
        // Belongs to this one replacement. changeCart can also end without an answer from
        // replaceBy, as when the old cart is given back, and the flag then stays false. defer
        // reads it only when concat gets there.
        let hasReplaced = false;
        const replacement = this.cartService
          .replaceBy(copyOf(orderId, lines))
          .pipe(tap(() => (hasReplaced = true)));
        // Not before: the page would show, and offer to order, what the customer has given up.
        const showCart = defer(() => (hasReplaced ? this.router.navigateByUrl('/cart') : EMPTY));
        // The result of the navigation is a boolean, which must not reach the store as an action.
        return this.loaderService.covered(
          concat(this.cartService.changeCart(replacement, show), showCart.pipe(ignoreElements())),
        );
      }),
    ),
  );

  private addOrder({ payload, lines }: ReturnType<typeof cartAddPreviousOrder>): Observable<Action> {
    const { id, place = 'previous orders add to cart', route, isForEmptyCart } = payload;
    const order = { ...copyOf(id, lines), isForEmptyCart };
    const addition = this.cartLines.add(order).pipe(
      tap((cart) => {
        // Of an order for b and c where only b has come, b alone is reported.
        const arrived = arrivedLines(cart, order.lines);
        this.itemLocationService.addItemListLocation(arrived, place);
        this.analyticService.sendAddCartEventInfo(arrived, place);
        if (route) void this.router.navigateByUrl(route);
      }),
    );
    return this.loaderService.covered(this.cartService.changeCart(addition, show));
  }
}

const copyOf = (orderId: string, lines: OrderedLines): CartFilling => ({
  orderId,
  lines: lines
    .filter(({ isGift }) => !isGift)
    .map(({ productId, quantity, storeId }) => ({ productId, quantity, storeId })),
});

const show = (answer: Cart): Action[] => [cartFetched(answer)];
