import { computed, inject, Service } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import { catchError, EMPTY, filter, forkJoin, map, mergeMap, Observable, switchMap, tap } from 'rxjs';
import type { Order } from '#app/api/orders/types';
import { UnfinishedSteps } from '#app/core/session/unfinished-steps';
import { isAppOnline } from '#app/core/settings/app-mode';
import { onAction } from '#app/core/store/on-action';
import { payload, retryWithPauses } from '#app/core/store/operators';
import { CartQueue } from '../cart-queue';
import { CartScope } from '../cart-scope';
import { CartLinesService } from '../products-buffer/cart-lines-service';
import {
  cartCreateOrdersSuccess,
  cartOrderFound,
  cartOrderLost,
  cartOrderPartFound,
} from '../store/checkout-actions';
import { cartAddPreviousOrder, cartCreateReorder } from '../store/order-actions';
import { selectCart, selectSettledCart } from '../store/selectors';
import { workWhile } from '../work-while';
import { OrderCompletion } from './order-completion';
import { OrderNews } from './order-news';
import { findTwins, ordersHoldingAll, ordersSince } from './order-record';
import { OrderRecords } from './order-records';

/** The customer may be waiting for it at first. */
const pauseAfter = (attempt: number): number => (attempt < 40 ? 2000 : 30_000);

const pauseAfterLook = (look: number): number => Math.min(15_000 * 2 ** (look - 1), 10 * 60_000);
/** As many orders as an outlet may place in a day. */
const busyDay = 50;

/** Finishes what an order, an earlier page or another tab has left open, again and again until it is done. */
@Service()
export class OrderRecordEffects {
  private readonly actions$ = inject(Actions);
  private readonly cartLines = inject(CartLinesService);
  private readonly cartQueue = inject(CartQueue);
  private readonly completion = inject(OrderCompletion);
  private readonly news = inject(OrderNews);
  private readonly records = inject(OrderRecords);
  private readonly scope = inject(CartScope);
  private readonly steps = inject(UnfinishedSteps);
  private readonly store = inject(Store);
  private readonly cart = this.store.selectSignal(selectCart);

  /** The cart that is shown waits for the end of an order or of another step. */
  private readonly isOpen = computed(
    () =>
      this.records.isOpen() || this.steps.all().some((owner) => this.scope.isSameCart(owner, this.cart())),
  );

  /** Each open record is tried again while another tab is at it, or a step fails. */
  readonly finish$ = workWhile(this.isOpen, pauseAfter, () =>
    this.cartQueue
      .send(this.completion.finish())
      .pipe(tap({ error: () => this.records.isSent() && this.news.tellUnknown() })),
  );

  /** What is changed here now is meant for the next order. */
  readonly placedElsewhere$ = createEffect(
    () => this.records.placedElsewhere$.pipe(tap((record) => this.completion.hide(record))),
    { dispatch: false },
  );

  /**
   * The browser repeats a request whose connection was cut. An order from before the press was meant, also where it
   * holds the same.
   */
  readonly twins$ = createEffect(
    () =>
      this.records.accepted$.pipe(
        // The others are looked for with those that come late.
        filter(({ record }) => !record.lostAt),
        mergeMap(({ record, orders }) =>
          this.lookThrough((latest) => {
            const twins = findTwins(orders, ordersSince(record, latest));
            if (twins.length) this.news.tellTwins(orders, twins);
          }),
        ),
      ),
    { dispatch: false },
  );

  /** Where the answer to an order was lost, a colleague may have ordered the same cart meanwhile. */
  readonly orderedByOthers$ = createEffect(
    () =>
      this.records.missed$.pipe(
        filter(({ lostAt, numbers }) => lostAt !== undefined && numbers !== undefined),
        mergeMap((record) =>
          this.lookThrough((latest) => {
            const own = latest.filter(({ number }) => record.numbers?.includes(number));
            const others = ordersHoldingAll(record, latest);
            // Theirs may hold more.
            if (others.length) this.news.tellTwins(others, own);
          }, busyDay),
        ),
      ),
    { dispatch: false },
  );

  /** An order that was given up may stand in the list after all, soon or when the customer comes back. */
  readonly late$ = workWhile(this.records.mayBeLate, pauseAfterLook, () =>
    this.cartQueue.send(this.lookForLate()),
  );

  /** Nobody asks whether an order is wanted again that the customer has just put into his cart once more. */
  readonly repeated$ = onAction([cartAddPreviousOrder, cartCreateReorder], ({ payload: order }) =>
    this.records.know([typeof order === 'string' ? order : order.id]),
  );

  /** Without the network the empty cart is this device's, and says nothing about the server's. */
  readonly empty$ = createEffect(
    () =>
      this.store.select(selectSettledCart).pipe(
        filter((cart) => Boolean(cart?.id) && !cart?.items.length && isAppOnline()),
        tap((cart) => cart && this.records.noteEmpty(cart)),
      ),
    { dispatch: false },
  );

  readonly found$ = createEffect(() =>
    this.actions$.pipe(
      ofType(cartOrderFound),
      payload(),
      tap((orders) => this.news.tellFound(orders)),
      map((orders) => cartCreateOrdersSuccess(orders.map(({ number }) => number))),
    ),
  );

  readonly partFound$ = onAction([cartOrderPartFound], ({ payload: orders }) => this.news.tellPart(orders));

  readonly lost$ = onAction([cartOrderLost], () => this.news.tellLost());

  /** A list of orders that cannot be read tells nothing. */
  private lookThrough(tell: (latest: readonly Order[]) => void, count?: number): Observable<unknown> {
    return this.completion.latestOrders(count).pipe(
      retryWithPauses(4, 2000),
      tap(tell),
      catchError(() => EMPTY),
    );
  }

  private lookForLate(): Observable<unknown> {
    return this.completion.finish().pipe(
      switchMap(() => forkJoin([this.cartLines.readCart(), this.completion.latestOrders(busyDay)])),
      tap(([cart, latest]) => this.completion.receiveLate(cart, latest)),
    );
  }
}
