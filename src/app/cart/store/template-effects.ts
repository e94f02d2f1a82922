import { inject, Service } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { catchError, EMPTY, mergeMap, tap } from 'rxjs';
import { KavApiCartsService } from '#app/api/carts/client';
import type { OrderTemplate } from '#app/api/order-templates/types';
import { KavApiOrdersService } from '#app/api/orders/client';
import { payload } from '#app/core/store/operators';
import { AlertService } from '#app/ui/alert/alert-service';
import { tellFailure } from '#app/ui/alert/tell-failure';
import { CartService } from '../cart-service';
import { cartSavePreviousOrder, cartSaveTemplate, cartSaveTemplateSuccess } from './order-actions';

/** Keeps the cart or an earlier order as a template for later ones. */
@Service()
export class SaveTemplateEffects {
  private readonly actions$ = inject(Actions);
  private readonly alertService = inject(AlertService);
  private readonly cartService = inject(CartService);
  private readonly kavApiCartsService = inject(KavApiCartsService);
  private readonly kavApiOrdersService = inject(KavApiOrdersService);

  readonly cartSaveTemplate$ = createEffect(() =>
    this.actions$.pipe(
      ofType(cartSaveTemplate),
      payload(),
      mergeMap((name) =>
        this.cartService.changeCart(this.kavApiCartsService.saveCartAsTemplate(name), saved),
      ),
    ),
  );

  readonly cartSavePreviousOrder$ = createEffect(() =>
    this.actions$.pipe(
      ofType(cartSavePreviousOrder),
      payload(),
      mergeMap((order) =>
        this.kavApiOrdersService.saveOrderAsTemplate(order).pipe(
          tap(() => this.cartService.orderSaved.next(true)),
          mergeMap(saved),
          tellFailure(this.alertService),
          catchError(() => EMPTY),
        ),
      ),
    ),
  );
}

const saved = (template: OrderTemplate) => [cartSaveTemplateSuccess(template)];
