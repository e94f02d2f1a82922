/*
 * Talks to the server about templates: it reads the list, saves a cart or an earlier order as a
 * template, and reads again when another depot is chosen. Each effect waits for one kind of action
 * and answers with actions that the reducers take up. A new read replaces the one before it, while
 * saves run side by side. Failures are turned into actions inside the inner streams, so the
 * effects go on listening after them.
 */
import { inject, Service } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { type Action, Store } from '@ngrx/store';
import { defaultIfEmpty, filter, identity, map, mergeMap, Observable, of, switchMap } from 'rxjs';
import { ClearCacheService } from '#app/api/cache/clear-cache-service';
import { KavApiCartsService } from '#app/api/carts/client';
import { KavApiOrderTemplatesService } from '#app/api/order-templates/client';
import type { OrderTemplate } from '#app/api/order-templates/types';
import { KavApiOrdersService } from '#app/api/orders/client';
import { cachedPaths } from '#app/api/paths';
import {
  cartSavePreviousOrder,
  CartService,
  cartSaveTemplate,
  cartSaveTemplateError,
  cartSaveTemplateSuccess,
  SharedCart,
} from '#app/cart/index';
import { FeaturesService } from '#app/core/features/features-service';
import { Attendance } from '#app/core/inactivity/attendance';
import { AlertService } from '#app/core/messages/alert-service';
import { tellFailure } from '#app/core/messages/tell-failure';
import { OutletChoice } from '#app/core/session/outlet-choice';
import { failureTo } from '#app/core/store/operators';
import { depotChosen } from '#app/depots/index';
import { ordersTemplatesError, ordersTemplatesFetched, ordersTemplatesPending } from './actions';
import { OrderTemplateService } from './order-template-service';
import { templatesFeature } from './reducer';

const asItIs = {
  title: 'order-template.save-changed',
  confirm: 'shared.modals.order-template.button.apply',
};

@Service()
export class OrderTemplatesEffects {
  private readonly actions$ = inject(Actions);
  private readonly alertService = inject(AlertService);
  private readonly attendance = inject(Attendance);
  private readonly cartService = inject(CartService);
  private readonly clearCache = inject(ClearCacheService);
  private readonly featuresService = inject(FeaturesService);
  private readonly kavApiCartsService = inject(KavApiCartsService);
  private readonly kavApiOrdersService = inject(KavApiOrdersService);
  private readonly kavApiOrderTemplatesService = inject(KavApiOrderTemplatesService);
  private readonly outletChoice = inject(OutletChoice);
  private readonly sharedCart = inject(SharedCart);
  /**
   * The depot effect reads this after the cache is cleared, and asks for templates again only if
   * they were fetched or are on their way. Where no page has needed them yet, nothing is
   * requested.
   */
  private readonly templates = inject(Store).selectSignal(templatesFeature.selectTemplatesState);
  private readonly templateService = inject(OrderTemplateService);

  /**
   * `switchMap` drops the answer to an earlier request, so an old list cannot replace a newer one.
   * Whether a failure is told is decided at the start of each read, not when the failure comes.
   */
  readonly getOrdersTemplate$ = createEffect(() =>
    this.actions$.pipe(
      ofType(ordersTemplatesPending),
      switchMap(() =>
        this.read().pipe(
          map((templates) => ordersTemplatesFetched(templates)),
          // Those that are listed stay, where nobody has asked for new ones.
          this.attendance.isUnasked ? identity : tellFailure(this.alertService),
          failureTo((error) => ordersTemplatesError(error)),
        ),
      ),
    ),
  );

  /**
   * `mergeMap` keeps a save going when another begins; `switchMap` would stop listening to the
   * first, and its result would never be reported. The order inside matters: first the question
   * whether the shared cart may be kept as it is, then the wait for pending changes, and then the
   * save, so that the template gets the cart with those changes.
   */
  readonly cartSaveTemplate$ = createEffect(() =>
    this.actions$.pipe(
      ofType(cartSaveTemplate),
      mergeMap(({ payload: name }) => {
        // Prepared here, but subscribed to only by the last `switchMap` below.
        const saving = this.templateService.save(name, this.kavApiCartsService.saveCartAsTemplate(name));
        return this.report(
          this.sharedCart.mayKeep(asItIs).pipe(
            // The cart can be changed while somebody looks for a template whose answer was lost.
            switchMap(() => this.cartService.afterPendingChanges(of(null))),
            switchMap(() => saving),
          ),
        );
      }),
    ),
  );

  /**
   * The cart takes no part in this, so there is no question about it and no wait for its changes.
   */
  readonly cartSavePreviousOrder$ = createEffect(() =>
    this.actions$.pipe(
      ofType(cartSavePreviousOrder),
      mergeMap(({ payload: order }) =>
        this.report(
          this.templateService.save(order.name, this.kavApiOrdersService.saveOrderAsTemplate(order)),
        ),
      ),
    ),
  );

  /** Templates say what the depot has in stock, and the background worker keeps them for hours. */
  readonly depotChosen$ = createEffect(() =>
    this.actions$.pipe(
      ofType(depotChosen),
      switchMap(() =>
        this.clearCache.deleteCacheByAPIUrl([
          { dataGroupName: 'performance2', url: cachedPaths.orderTemplates },
        ]),
      ),
      map(() => this.templates()),
      filter(({ fetched, pending }) => fetched || pending),
      map(() => ordersTemplatesPending()),
    ),
  );

  /**
   * Ends a save with an action in each case. A template gives success; a failure is told to the
   * user and gives the error action. A stream that completes without a value, as when `save` finds
   * no template, gives the error action too, but without a message. Without that default, whoever
   * waits for the result would hear nothing.
   */
  private report(saving: Observable<OrderTemplate>): Observable<Action> {
    return saving.pipe(
      map((template) => cartSaveTemplateSuccess(template)),
      tellFailure(this.alertService),
      failureTo(() => cartSaveTemplateError()),
      defaultIfEmpty(cartSaveTemplateError()),
    );
  }

  /** The stock and prices of several suppliers change too often for a kept list. */
  private read(): Observable<OrderTemplate[]> {
    const { OrderTemplates, SplitOrdersBySuppliersWhenCheckout } = this.featuresService;
    // An empty list is an answer like any other: it leads to `ordersTemplatesFetched`, so the
    // loading ends although no request was sent.
    if (!OrderTemplates) return of([]);
    return this.outletChoice.atOwn(
      SplitOrdersBySuppliersWhenCheckout
        ? this.kavApiOrderTemplatesService.getOrderTemplatesNow()
        : this.kavApiOrderTemplatesService.getOrderTemplates(),
    );
  }
}
