import { inject, Service } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import { defer, filter, map, mergeMap, Observable, switchMap } from 'rxjs';
import { KavApiCartsService } from '#app/api/carts/client';
import type { CartValidationRequest } from '#app/api/carts/types';
import { settleOnce } from '#app/api/lost-answer';
import { KavApiOrdersService } from '#app/api/orders/client';
import { type Order, OrderStatus } from '#app/api/orders/types';
import { CartService, OrderNotices } from '#app/cart/index';
import { StorageKey } from '#app/core/config/storage-key';
import { Attendance } from '#app/core/inactivity/attendance';
import { AlertService } from '#app/core/messages/alert-service';
import { tellDoubt } from '#app/core/messages/tell-doubt';
import { tellFailure } from '#app/core/messages/tell-failure';
import { selectSettingsData } from '#app/core/settings/selectors';
import { onAction } from '#app/core/store/on-action';
import { failureTo, payload } from '#app/core/store/operators';
import { injectOrderName } from '../order-name';
import { OrderService } from '../order-service';
import * as orders from './actions';
import { selectKnownOrders, selectOrderSimulationTaxDetails } from './selectors';

/** What customers do with their orders, and the simulation of the next one. */
@Service()
export class OrderFollowUpEffects {
  private readonly actions$ = inject(Actions);
  private readonly alertService = inject(AlertService);
  private readonly attendance = inject(Attendance);
  private readonly cartService = inject(CartService);
  private readonly kavApiCartsService = inject(KavApiCartsService);
  private readonly kavApiOrdersService = inject(KavApiOrdersService);
  private readonly nameOf = injectOrderName();
  private readonly orderNotices = inject(OrderNotices);
  private readonly orderService = inject(OrderService);
  private readonly store = inject(Store);
  private readonly knownOrders = this.store.selectSignal(selectKnownOrders);
  private readonly settings = this.store.selectSignal(selectSettingsData);
  private readonly simulation = this.store.selectSignal(selectOrderSimulationTaxDetails);

  readonly rejectOrderByCustomer$ = createEffect(() =>
    this.actions$.pipe(
      ofType(orders.rejectOrderByCustomer),
      payload(),
      mergeMap((request) =>
        this.settle(request.orderId, this.kavApiOrdersService.rejectOrderByCustomer(request)).pipe(
          map(() => orders.rejectOrderByCustomerSuccess(request.orderId)),
          failureTo((error) => orders.ordersError(error)),
        ),
      ),
    ),
  );

  readonly confirmOrderByCustomer$ = createEffect(() =>
    this.actions$.pipe(
      ofType(orders.confirmOrderByCustomer),
      payload(),
      mergeMap((request) =>
        this.settle(request.orderId, this.kavApiOrdersService.confirmOrderDeliveryByCustomer(request)).pipe(
          map(() => orders.confirmOrderByCustomerSuccess(request.orderId)),
          failureTo((error) => orders.ordersError(error)),
        ),
      ),
    ),
  );

  readonly orderAnsweredByCustomer$ = createEffect(() =>
    this.actions$.pipe(
      ofType(orders.rejectOrderByCustomerSuccess, orders.confirmOrderByCustomerSuccess),
      payload(),
      map((id) => this.find(id)),
      filter((order) => order !== undefined),
      map((order) => orders.orderSynchronize(order)),
    ),
  );

  /** Nobody is asked any more to cancel one of two. */
  readonly orderCancelled$ = onAction([orders.ordersChangeStatus], ({ payload: { number, status } }) => {
    if (status === OrderStatus.Cancelled) this.orderNotices.end(number);
  });

  readonly orderSynchronize$ = createEffect(() =>
    this.actions$.pipe(
      ofType(orders.orderSynchronize),
      payload(),
      mergeMap(({ number }) =>
        this.orderService.getOrder(number).pipe(
          map((order) => orders.updateOrder(order)),
          failureTo((error) => orders.ordersError(error)),
        ),
      ),
    ),
  );

  readonly orderSimulation$ = createEffect(() =>
    this.actions$.pipe(
      ofType(orders.orderSimulationTaxcalculation),
      payload(),
      switchMap((request) =>
        this.cartService
          .afterPendingChanges(
            defer(() =>
              this.kavApiCartsService.validateCart({
                ...request,
                preferredDeliveryDate: this.simulatedDeliveryDate(request),
              }),
            ),
          )
          .pipe(
            map((result) =>
              result.errorCodes.length
                ? orders.orderSimulationFailure(result)
                : orders.orderSimulationSuccessfulResponse(result),
            ),
            tellFailure(this.alertService),
            failureTo(() => orders.orderSimulationReset()),
          ),
      ),
    ),
  );

  /** An order that has moved on needs no other answer. */
  private settle(orderId: string, request: Observable<unknown>): Observable<unknown> {
    const order = this.find(orderId);
    if (!order) return request.pipe(tellFailure(this.alertService));
    const name = this.nameOf(order);
    const hasMovedOn = ({ extendedStatus, status }: Order) =>
      status !== order.status || extendedStatus !== order.extendedStatus;
    const now = this.attendance.unasked(this.orderService.getOrderNow(order.number));
    return settleOnce(request, now, hasMovedOn, tellDoubt(this.alertService, name)).pipe(
      tellFailure(this.alertService, name),
    );
  }

  private find(orderId: string): Order | undefined {
    return this.knownOrders().find(({ id }) => id === orderId);
  }

  /** The chosen date, or the one of the last simulation, unless the user is to learn it from this one. */
  private simulatedDeliveryDate({ preferredDeliveryDate }: CartValidationRequest): string | undefined {
    const { hidePreferredDeliveryDateUntilOrderSimulation: isHidden } = this.settings();
    if (isHidden && !localStorage.getItem(StorageKey.EstimatedDeliveryDate)) return '';
    return preferredDeliveryDate || this.simulation().preferredDeliveryDate;
  }
}
