/*
 * Two effects turn the wish to keep the cart or an earlier order as a template into a success or
 * an error action. Both pass their request through `saveOnce`, which settles a lost answer by the
 * template's name, and then through `report`, which tells the user of a failure. Only the cart has
 * to wait for its pending changes first.
 */
import { inject, Service } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { Action } from '@ngrx/store';
import { filter, map, mergeMap, Observable, of, switchMap } from 'rxjs';
import { KavApiCartsService } from '#app/api/carts/client';
import { settleAsDone } from '#app/api/lost-answer';
import { KavApiOrderTemplatesService } from '#app/api/order-templates/client';
import type { OrderTemplate } from '#app/api/order-templates/types';
import { KavApiOrdersService } from '#app/api/orders/client';
import { AlertService } from '#app/core/messages/alert-service';
import { tellDoubt } from '#app/core/messages/tell-doubt';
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
  private readonly kavApiOrderTemplatesService = inject(KavApiOrderTemplatesService);

  /**
   * With `mergeMap` a second save runs beside the first instead of cancelling it.
   */
  readonly cartSaveTemplate$ = createEffect(() =>
    this.actions$.pipe(
      ofType(cartSaveTemplate),
      payload(),
      mergeMap((name) => {
        // Built here but subscribed to only in the `switchMap` below, once `afterPendingChanges`
        // has emitted.
        const saving = this.saveOnce(name, this.kavApiCartsService.saveCartAsTemplate(name));
        // The basket can be changed while somebody looks for a template whose answer was lost.
        return this.report(this.cartService.afterPendingChanges(of(null)).pipe(switchMap(() => saving)));
      }),
    ),
  );

  readonly cartSavePreviousOrder$ = createEffect(() =>
    this.actions$.pipe(
      ofType(cartSavePreviousOrder),
      payload(),
      mergeMap((order) =>
        this.report(this.saveOnce(order.name, this.kavApiOrdersService.saveOrderAsTemplate(order))),
      ),
    ),
  );

  /** No two templates have the same name, so after a lost answer the name tells whether there is one. */
  private saveOnce(name: string | undefined, saving: Observable<OrderTemplate>): Observable<OrderTemplate> {
    // Gives undefined when no template has the name, which `isSaved` reads as not saved.
    const saved = this.kavApiOrderTemplatesService
      .getOrderTemplatesNow()
      .pipe(map((templates) => templates.find((template) => template.name === name)));
    const isSaved = (template: OrderTemplate | undefined) => template !== undefined;
    // The filter lets only an existing template through, so `cartSaveTemplateSuccess` never gets
    // undefined.
    return settleAsDone(saving, saved, isSaved, tellDoubt(this.alertService)).pipe(
      filter((template) => template !== undefined),
    );
  }

  /**
   * Failures are dealt with inside each inner stream, because an error reaching `mergeMap` would
   * also end the other saves under way. `tellFailure` stands before `failureTo`, which puts an
   * action in place of the error.
   */
  private report(saving: Observable<OrderTemplate>): Observable<Action> {
    return saving.pipe(
      map((template) => cartSaveTemplateSuccess(template)),
      tellFailure(this.alertService),
      failureTo(() => cartSaveTemplateError()),
    );
  }
}
