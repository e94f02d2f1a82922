/*
 * Turns the actions that order a cart into requests, and their answers into the next actions,
 * messages and pages. The order sender decides when the request built here is subscribed to, and
 * its answer then either leads on to the follow-up of the order, stays on the page after a partial
 * success, or is explained as a refusal. Whatever the outcome, the checkout is told at the end
 * that the order is no longer under way. A second effect renews the cart once a promotion error is
 * cleared.
 */
import { inject, Service } from '@angular/core';
import { Router } from '@angular/router';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { Action, Store } from '@ngrx/store';
import { catchError, concat, defer, EMPTY, finalize, from, map, mergeMap, Observable, of } from 'rxjs';
import { KavApiCartsService } from '#app/api/carts/client';
import type { CreateOrderResponse } from '#app/api/carts/types';
import type { Order } from '#app/api/orders/types';
import { KavApiSecurityService } from '#app/api/security/client';
import {
  cartCreateOrder,
  cartCreateOrders,
  cartCreateOrdersSuccess,
  cartCreateOrderSuccess,
  cartOrderFound,
  cartOrderPlacementError,
  cartPromoErrorClear,
  cartUpdateItems,
  forbidden,
  isMassOrder,
  OrderSender,
  selectCart,
  selectCartError,
} from '#app/cart/index';
import { AppInsightsService, TelemetryEventName } from '#app/core/analytics/index';
import { authUserEdit } from '#app/core/auth-state/actions';
import { FeaturesService } from '#app/core/features/features-service';
import { AlertService } from '#app/core/messages/alert-service';
import { watchPage } from '#app/core/router-state/left-page';
import { ModalService } from '#app/ui/modals/modal-service';
import { OrderRemarks } from '../remarks/order-remarks';
import { AfterOrder } from './after-order';
import { CheckoutOrder } from './checkout-order';
import { orderRequest, purchaseOrdersOf } from './order-request';
import { readRefusal } from './refusals';

/** Sends the order, and leads on from it. */
@Service()
export class PlacingEffects {
  private readonly actions$ = inject(Actions);
  private readonly afterOrder = inject(AfterOrder);
  private readonly alertService = inject(AlertService);
  private readonly features = inject(FeaturesService);
  private readonly kavApiCartsService = inject(KavApiCartsService);
  private readonly kavApiSecurityService = inject(KavApiSecurityService);
  private readonly modalService = inject(ModalService);
  private readonly orderSender = inject(OrderSender);
  private readonly checkoutOrder = inject(CheckoutOrder);
  private readonly remarks = inject(OrderRemarks);
  private readonly router = inject(Router);
  private readonly cart = inject(Store).selectSignal(selectCart);
  private readonly cartError = inject(Store).selectSignal(selectCartError);
  private readonly telemetry = inject(AppInsightsService);

  readonly placeOrder$ = createEffect(() =>
    this.actions$.pipe(
      ofType(cartCreateOrder, cartCreateOrders),
      mergeMap((action) => {
        // Two things are kept apart here: whether the user asked for several orders, which decides
        // how the answer is handled, and whether the server may split the cart, which decides the
        // request. With the promotion feature on, a single order is sent to the splitting endpoint
        // too.
        const isSeveral = action.type === cartCreateOrders.type;
        const separates = isSeveral ? action.payload : undefined;
        const maySplit = isSeveral || this.features.SplitOrdersByPromotionWhenCheckout;
        // Deferred, so that cart, remarks and warnings are read when the sender subscribes and not
        // when the button is pressed. Built at once, the body would miss a cart that was fetched
        // in between.
        const request = defer(() => this.send(maySplit, separates));
        // Has to start before the request, as it is asked later whether the user has left the page
        // meanwhile.
        const hasLeft = watchPage(this.router);
        return this.orderSender.place(request, { isSeveral: maySplit }).pipe(
          mergeMap((answer) => {
            const { orders = [], succeeded } = answer;
            // Who has gone on with other things is led nowhere.
            if (succeeded) return hasLeft() ? of(cartOrderFound(orders)) : this.goOn(orders, isSeveral);
            // The customer has heard of a part that was placed, and stays here to order the rest.
            return orders.length ? EMPTY : this.refuse(answer);
          }),
          // The cart's last changes have not arrived, and the order has stayed here.
          catchError(() => {
            // Caught inside the inner stream, so the effect goes on listening and the next attempt
            // is still heard.
            this.alertService.say('error', 'checkout.refused.not-sent');
            return of(cartOrderPlacementError());
          }),
          finalize(() => this.checkoutOrder.end()),
        );
      }),
    ),
  );

  /** The user knows that a promotion is gone, so the cart may show it. */
  readonly renewCart$ = createEffect(() =>
    this.actions$.pipe(
      ofType(cartPromoErrorClear),
      map(() => cartUpdateItems([])),
    ),
  );

  /**
   * Without a split the plain body is enough. Otherwise the purchase orders are added, but only
   * for a mass order, and those whose orderStatus is off are left out. The choice about alcohol is
   * sent as true or false when the user made one, and is absent when a single order takes this
   * way.
   */
  private send(maySplit: boolean, separates?: boolean): Observable<CreateOrderResponse> {
    const cart = this.cart();
    const remarks = this.remarks.toSend();
    const body = orderRequest(cart, remarks, this.cartError());
    if (!maySplit) return this.kavApiCartsService.createOrder({ body });
    const purchaseOrders = isMassOrder(cart.items) ? purchaseOrdersOf(cart.items, remarks) : [];
    return this.kavApiCartsService.createOrders({
      body: {
        ...body,
        purchaseOrders: purchaseOrders.filter(({ orderStatus }) => orderStatus),
        ...(separates !== undefined && { splitAlcoholicNonAlcoholicProducts: separates }),
      },
    });
  }

  /**
   * The success action is emitted only after the follow-up has finished. If a single order was
   * split into A and B, the follow-up and the action get A alone; with several orders, the action
   * carries all their numbers.
   */
  private goOn(orders: readonly Order[], isSeveral: boolean): Observable<Action> {
    this.telemetry.endTrackingEvent(TelemetryEventName.OrderCreateResponseTime);
    const [first] = orders;
    return from(this.afterOrder.goOn(isSeveral ? orders : orders.slice(0, 1))).pipe(
      map(() =>
        isSeveral || !first
          ? cartCreateOrdersSuccess(orders.map(({ number }) => number))
          : cartCreateOrderSuccess(first),
      ),
    );
  }

  /**
   * Shows the dialog or message first, then emits the actions of the refusal. Only a forbidden
   * order also reads the user again, after those actions.
   */
  private refuse(answer: CreateOrderResponse): Observable<Action> {
    const { actions, dialog, message } = readRefusal(answer);
    if (dialog) this.modalService.toggleModal(dialog, true);
    if (message && 'key' in message) this.alertService.say('error', message.key);
    else if (message) this.alertService.error(message.text);
    return concat(actions, answer.errorCodes?.includes(forbidden) ? this.readUser() : EMPTY);
  }

  /** From then on the checkout says what he may not do before he tries. */
  private readUser(): Observable<Action> {
    // A failed read ends silently. Let through, it would reach the handler of the order and add
    // the message that the order was not sent, although the server has answered it.
    return this.kavApiSecurityService.getCurrentUserNow().pipe(
      map(({ user }) => authUserEdit(user)),
      catchError(() => EMPTY),
    );
  }
}
