import { inject, Service } from '@angular/core';
import { Router } from '@angular/router';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { Action } from '@ngrx/store';
import {
  concat,
  defer,
  EMPTY,
  exhaustMap,
  finalize,
  groupBy,
  ignoreElements,
  mergeMap,
  Observable,
  switchMap,
  tap,
} from 'rxjs';
import type { Cart } from '#app/api/carts/types';
import { KavApiOrdersService } from '#app/api/orders/client';
import { AnalyticService, ItemLocationService } from '#app/core/analytics/index';
import { PageLoader } from '#app/core/loader/loader-service';
import { CartService } from '../cart-service';
import { CartLinesService } from '../products-buffer/cart-lines-service';
import { cartFetched } from './actions';
import { cartAddPreviousOrder, cartCreateReorder } from './order-actions';

const place = 'previous orders add to cart';

type OrderedLines = ReturnType<typeof cartCreateReorder>['lines'];

/** Puts what was ordered before into the cart. */
@Service()
export class OrderToCartEffects {
  private readonly actions$ = inject(Actions);
  private readonly analyticService = inject(AnalyticService);
  private readonly cartLines = inject(CartLinesService);
  private readonly cartService = inject(CartService);
  private readonly itemLocationService = inject(ItemLocationService);
  private readonly kavApiOrdersService = inject(KavApiOrdersService);
  private readonly loader = inject(PageLoader);
  private readonly router = inject(Router);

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
        let hasReplaced = false;
        const replacement = this.cartService
          .replaceBy((emptied) => this.copyOrder(emptied, orderId, lines))
          .pipe(tap(() => (hasReplaced = true)));
        // Not before: the page would show, and offer to order, what the customer has given up.
        const showCart = defer(() => (hasReplaced ? this.router.navigateByUrl('/cart') : EMPTY));
        return concat(this.cartService.changeCart(replacement, show), showCart.pipe(ignoreElements())).pipe(
          finalize(() => this.loader.hide()),
        );
      }),
    ),
  );

  private addOrder({ payload, lines }: ReturnType<typeof cartAddPreviousOrder>): Observable<Action> {
    const { id, route } = payload;
    const addition = this.cartLines.currentCart().pipe(
      switchMap((before) => this.copyOrder(before, id, lines)),
      tap(({ items }) => {
        this.itemLocationService.addItemListLocation(items, place);
        this.analyticService.sendAddCartEventInfo(items, place);
        if (route) void this.router.navigateByUrl(route);
      }),
    );
    return this.cartService.changeCart(addition, show);
  }

  private copyOrder(before: Cart, orderId: string, lines: OrderedLines): Observable<Cart> {
    const ordered = lines.filter(({ isGift }) => !isGift);
    const adding = this.kavApiOrdersService.addItemsToCart({ orderId });
    return this.cartLines.addOnce(before, adding, ordered);
  }
}

const show = (answer: Cart): Action[] => [cartFetched(answer)];
