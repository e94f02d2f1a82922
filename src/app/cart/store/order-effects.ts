import { inject, Service } from '@angular/core';
import { Router } from '@angular/router';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { Action } from '@ngrx/store';
import { exhaustMap, finalize, groupBy, mergeMap, Observable, switchMap, tap } from 'rxjs';
import { KavApiCartsService } from '#app/api/carts/client';
import type { Cart } from '#app/api/carts/types';
import { KavApiOrdersService } from '#app/api/orders/client';
import { LoaderService } from '#app/core/loader/loader-service';
import { payload } from '#app/core/store/operators';
import { CartService } from '../cart-service';
import { cartFetched } from './actions';
import { cartAddPreviousOrder, cartCreateReorder } from './order-actions';

/** Puts what was ordered before into the cart. */
@Service()
export class OrderToCartEffects {
  private readonly actions$ = inject(Actions);
  private readonly cartService = inject(CartService);
  private readonly kavApiCartsService = inject(KavApiCartsService);
  private readonly kavApiOrdersService = inject(KavApiOrdersService);
  private readonly loaderService = inject(LoaderService);
  private readonly router = inject(Router);

  readonly cartAddPreviousOrder$ = createEffect(() =>
    this.actions$.pipe(
      ofType(cartAddPreviousOrder),
      payload(),
      // A double click must not order everything twice.
      groupBy(({ id }) => id),
      mergeMap((clicks) => clicks.pipe(exhaustMap((order) => this.addOrder(order)))),
    ),
  );

  readonly cartCreateReorder$ = createEffect(() =>
    this.actions$.pipe(
      ofType(cartCreateReorder),
      payload(),
      switchMap((orderId) =>
        this.cartService
          .changeCart(
            this.kavApiCartsService
              .removeAllLineItems()
              .pipe(switchMap(() => this.kavApiOrdersService.addItemsToCart({ orderId }))),
            show,
          )
          .pipe(finalize(() => this.loaderService.hide())),
      ),
    ),
  );

  private addOrder({ id, route }: { id: string; route?: string }): Observable<Action> {
    const addition = this.kavApiOrdersService
      .addItemsToCart({ orderId: id })
      .pipe(tap(() => route && void this.router.navigateByUrl(route)));
    return this.cartService.changeCart(addition, show);
  }
}

const show = (answer: Cart): Action[] => [cartFetched(answer)];
