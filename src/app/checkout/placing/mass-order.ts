import { computed, inject, Service, signal } from '@angular/core';
import { Router } from '@angular/router';
import { Store } from '@ngrx/store';
import { catchError, defer, map, Observable, of, switchMap, tap } from 'rxjs';
import { KavApiCartsService, KavApiCartsServiceV2 } from '#app/api/carts/client';
import type { CreateOrderResponse, PurchaseOrderValidationResult } from '#app/api/carts/types';
import type { Order } from '#app/api/orders/types';
import {
  CartService,
  OrderNotices,
  OrderSender,
  PurchaseOrderState,
  selectCart,
  selectCartRemarks,
} from '#app/cart/index';
import { AlertService } from '#app/core/messages/alert-service';
import { watchPage } from '#app/core/router-state/left-page';
import { purchaseOrdersOf } from './order-request';

/** What has become of one purchase order. */
interface PurchaseOrderResult {
  purchaseOrderNumber: string;
  /** The number of its order; empty when there is none. */
  number: string;
  reasons: readonly string[];
}

/** The back office does not take more at once. */
export const mostPurchaseOrders = 10;

/** Places an uploaded cart: an order for each of its purchase orders, as far as they can be had. */
@Service()
export class MassOrder {
  private readonly alertService = inject(AlertService);
  private readonly cartService = inject(CartService);
  private readonly kavApiCartsService = inject(KavApiCartsService);
  private readonly kavApiCartsServiceV2 = inject(KavApiCartsServiceV2);
  private readonly orderNotices = inject(OrderNotices);
  private readonly orderSender = inject(OrderSender);
  private readonly purchaseOrderState = inject(PurchaseOrderState);
  private readonly router = inject(Router);
  private readonly store = inject(Store);
  private readonly cart = this.store.selectSignal(selectCart);
  private readonly remarks = this.store.selectSignal(selectCartRemarks);
  private readonly results = signal<readonly PurchaseOrderResult[]>([]);

  readonly placed = computed(() => this.results().filter(({ number }) => number));
  readonly refused = computed(() => this.results().filter(({ number }) => !number));
  /** Lines that have not become an order yet. */
  readonly left = computed(() => {
    const placed = this.placed().map(({ purchaseOrderNumber }) => purchaseOrderNumber);
    return this.cart().items.filter(
      ({ isReturnableEmpty, purchaseOrderNumber = '' }) =>
        !isReturnableEmpty && !placed.includes(purchaseOrderNumber),
    );
  });
  readonly count = computed(
    () => new Set(this.left().map(({ purchaseOrderNumber = '' }) => purchaseOrderNumber)).size,
  );

  constructor() {
    // Somebody has renamed a purchase order, so nothing is known of them any more.
    this.purchaseOrderState.renamed$.subscribe(() => this.forget());
  }

  /** True: nothing speaks against any of them, so they can be sent like every order. Else it has done its part. */
  place(): Observable<boolean> {
    const hasLeft = watchPage(this.router);
    const entries = purchaseOrdersOf(this.left(), this.remarks());
    const validation = defer(() =>
      this.kavApiCartsServiceV2.validateCartV2(
        entries.map(({ purchaseOrderNumber, preferredDeliveryDate }) => ({
          purchaseOrderNumber,
          preferredDeliveryDate,
        })),
      ),
    );
    return this.cartService.afterPendingChanges(validation).pipe(
      tap((answers) => this.purchaseOrderState.validated.set(answers)),
      switchMap((answers) =>
        answers.every(({ succeeded }) => succeeded)
          ? of(true)
          : this.placeAccepted(answers).pipe(
              tap((orders) => this.endNotices(orders, hasLeft())),
              map(() => false),
            ),
      ),
      catchError(() => {
        this.alertService.say('error', 'shared.mass-order.something-went-wrong');
        return of(false);
      }),
    );
  }

  forget(): void {
    this.results.set([]);
    this.purchaseOrderState.placed.set([]);
    this.purchaseOrderState.validated.set([]);
  }

  /** The checkout lists them beside what was refused. Who has left it reads where he is that a rest waits. */
  private endNotices(orders: readonly Order[], hasLeft: boolean): void {
    const numbers = orders.map(({ number }) => number);
    for (const number of numbers) this.orderNotices.see(number);
    if (hasLeft && numbers.length) this.orderNotices.add({ outcome: 'order-part', numbers });
  }

  private placeAccepted(answers: readonly PurchaseOrderValidationResult[]): Observable<readonly Order[]> {
    const accepted = answers
      .filter(({ succeeded }) => succeeded)
      .map(({ purchaseOrderNumber }) => purchaseOrderNumber);
    // Without a single wanted one, the server would order the whole cart.
    const orders: Observable<Partial<CreateOrderResponse>> = accepted.length
      ? this.orderSender.place(
          defer(() =>
            this.kavApiCartsService.createOrders({
              body: {
                comment: this.remarks().comment,
                splitAlcoholicNonAlcoholicProducts: true,
                purchaseOrders: answers.map(({ purchaseOrderNumber, preferredDeliveryDate, succeeded }) => ({
                  purchaseOrderNumber,
                  preferredDeliveryDate,
                  orderStatus: succeeded,
                  succeeded,
                })),
              },
            }),
          ),
          {
            isSeveral: true,
            isOrdered: ({ purchaseOrderNumber = '' }) => accepted.includes(purchaseOrderNumber),
          },
        )
      : of({});
    return orders.pipe(
      tap((answer) => this.take(answers, answer)),
      map(({ orders: placed = [] }) => placed),
      catchError(() => {
        this.alertService.say('error', 'checkout.refused.not-sent');
        return of([]);
      }),
    );
  }

  private take(
    answers: readonly PurchaseOrderValidationResult[],
    { orders = [], errors = [] }: Partial<CreateOrderResponse>,
  ): void {
    const results = answers.map(({ purchaseOrderNumber, newErrors = [], succeeded }) => ({
      purchaseOrderNumber,
      number: orders.find((order) => order.purchaseOrderNumber === purchaseOrderNumber)?.number ?? '',
      reasons: succeeded
        ? errors
        : newErrors.flatMap(({ description = '', hasError }) => (hasError ? description : [])),
    }));
    this.results.set([...this.placed(), ...results]);
    this.purchaseOrderState.placed.set(this.placed());
  }
}
