import { inject, Service } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { catchError, EMPTY, mergeMap, Observable, switchMap, tap } from 'rxjs';
import { KavApiCartsService } from '#app/api/carts/client';
import type { OrderTemplate } from '#app/api/order-templates/types';
import { KavApiOrdersService } from '#app/api/orders/client';
import { ClearCacheService } from '#app/core/cache/clear-cache-service';
import { payload } from '#app/core/store/operators';
import { ordersTemplateAddNew } from '#app/order-tools/index';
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
  private readonly clearCacheService = inject(ClearCacheService);
  private readonly kavApiCartsService = inject(KavApiCartsService);
  private readonly kavApiOrdersService = inject(KavApiOrdersService);

  readonly cartSaveTemplate$ = createEffect(() =>
    this.actions$.pipe(
      ofType(cartSaveTemplate),
      payload(),
      mergeMap((name) =>
        this.cartService.change(this.listAnew(this.kavApiCartsService.saveCartAsTemplate(name)), saved),
      ),
    ),
  );

  readonly cartSavePreviousOrder$ = createEffect(() =>
    this.actions$.pipe(
      ofType(cartSavePreviousOrder),
      payload(),
      mergeMap((order) =>
        this.listAnew(this.kavApiOrdersService.saveOrderAsTemplate(order)).pipe(
          tap(() => this.cartService.orderSaved.next(true)),
          mergeMap(saved),
          tellFailure(this.alertService),
          catchError(() => EMPTY),
        ),
      ),
    ),
  );

  /** The browser keeps the list of templates for a while, and would miss the new one. */
  private listAnew(saving: Observable<OrderTemplate>): Observable<OrderTemplate> {
    const lists = [{ dataGroupName: 'performance2', url: '/storefrontapi/kav/order-templates' }] as const;
    return saving.pipe(
      switchMap(async (template) => {
        await this.clearCacheService.deleteCacheByAPIUrl(lists);
        return template;
      }),
    );
  }
}

const saved = (template: OrderTemplate) => [cartSaveTemplateSuccess(), ordersTemplateAddNew(template)];
