import { inject, Service } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { Action } from '@ngrx/store';
import { map, mergeMap, Observable } from 'rxjs';
import { KavApiCartsService } from '#app/api/carts/client';
import type { OrderTemplate } from '#app/api/order-templates/types';
import { KavApiOrdersService } from '#app/api/orders/client';
import { AlertService } from '#app/core/messages/alert-service';
import { tellFailure } from '#app/core/messages/tell-failure';
import { failureTo, payload } from '#app/core/store/operators';
import { CartService } from '../cart-service';
import {
  cartSavePreviousOrder,
  cartSaveTemplate,
  cartSaveTemplateError,
  cartSaveTemplateSuccess,
} from './order-actions';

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
        this.report(this.cartService.afterPendingChanges(this.kavApiCartsService.saveCartAsTemplate(name))),
      ),
    ),
  );

  readonly cartSavePreviousOrder$ = createEffect(() =>
    this.actions$.pipe(
      ofType(cartSavePreviousOrder),
      payload(),
      mergeMap((order) => this.report(this.kavApiOrdersService.saveOrderAsTemplate(order))),
    ),
  );

  private report(saving: Observable<OrderTemplate>): Observable<Action> {
    return saving.pipe(
      map((template) => cartSaveTemplateSuccess(template)),
      tellFailure(this.alertService),
      failureTo(() => cartSaveTemplateError()),
    );
  }
}
