import { inject, Service } from '@angular/core';
import { toObservable } from '@angular/core/rxjs-interop';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import { defer, EMPTY, first, fromEvent, map, merge, retry, switchMap, tap, timer } from 'rxjs';
import { isAppOnline } from '#app/core/settings/app-mode';
import { selectOnline } from '#app/core/settings/selectors';
import { payload } from '#app/core/store/operators';
import { CartQueue } from '../cart-queue';
import { cartCreateOrdersSuccess, cartOrderFound, cartOrderLost } from '../store/checkout-actions';
import { OrderCompletion } from './order-completion';
import { OrderNews } from './order-news';
import { OrderRecords } from './order-records';

/** The customer may be waiting for it at first. */
const pauseAfter = (attempt: number): number => (attempt < 20 ? 2000 : 30_000);

/** Finishes what an order, an earlier page or another tab has left open, again and again until it is done. */
@Service()
export class OrderRecordEffects {
  private readonly actions$ = inject(Actions);
  private readonly cartQueue = inject(CartQueue);
  private readonly completion = inject(OrderCompletion);
  private readonly news = inject(OrderNews);
  private readonly records = inject(OrderRecords);
  private readonly isOnline$ = inject(Store).select(selectOnline);

  readonly finish$ = createEffect(
    () =>
      toObservable(this.records.isOpen).pipe(
        switchMap((isOpen) =>
          isOpen
            ? defer(() => this.nextTurn()).pipe(retry({ delay: (_, attempt) => timer(pauseAfter(attempt)) }))
            : EMPTY,
        ),
      ),
    { dispatch: false },
  );

  /** What is changed here now is meant for the next order. */
  readonly placedElsewhere$ = createEffect(
    () => this.records.placedElsewhere$.pipe(tap((record) => this.completion.hide(record))),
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

  readonly lost$ = createEffect(
    () =>
      this.actions$.pipe(
        ofType(cartOrderLost),
        tap(() => this.news.tellLost()),
      ),
    { dispatch: false },
  );

  /** The tab that is looked at says what has become of the order. */
  private nextTurn() {
    return merge(this.isOnline$, fromEvent(document, 'visibilitychange')).pipe(
      first(() => !document.hidden && isAppOnline()),
      switchMap(() => this.cartQueue.send(this.completion.finish())),
    );
  }
}
