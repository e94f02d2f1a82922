import { inject, linkedSignal, Signal } from '@angular/core';
import { takeUntilDestroyed, toObservable } from '@angular/core/rxjs-interop';
import { createAction, Store } from '@ngrx/store';
import {
  catchError,
  EMPTY,
  exhaustMap,
  filter,
  fromEvent,
  merge,
  switchMap,
  takeWhile,
  throwError,
  timer,
} from 'rxjs';
import { isRefused } from '#app/api/lost-answer';
import type { Order } from '#app/api/orders/types';
import { Attendance } from '#app/core/inactivity/attendance';
import { mayReachServer } from '#app/core/settings/app-mode';
import { withPayload } from '#app/core/store/operators';
import { isEqual } from '#app/core/store/unchanged';
import { paymentOf } from '#app/order-history/index';
import { OrderOutcome } from '../orders/order-outcome';
import { PaymentFact } from './payment-fact';

/** In milliseconds. */
const pause = 10_000;
/** Each look keeps the session open, so there is none for a dialog that somebody has left for so long. */
const longestAbsence = 300_000;

/** Somebody has read what is paid of an order by now. Lists keep it for whoever opens the order again. */
export const portalPaymentRead = createAction(
  'PORTAL_PAYMENT_READ',
  withPayload<{ id: string; payment: ReturnType<typeof paymentOf> }>,
);

/** What is paid of an order by now: its customer may pay while it is handed over, and nobody may ask him twice. */
export function injectPaymentNews(listed: Signal<Order>): Signal<ReturnType<typeof paymentOf>> {
  const attendance = inject(Attendance);
  const outcome = inject(OrderOutcome);
  const payment = inject(PaymentFact);
  const store = inject(Store);
  const news = linkedSignal(() => paymentOf(listed()), { equal: isEqual });
  const isLookedAt = () => !document.hidden && mayReachServer() && attendance.pause < longestAbsence;
  // Who may not look at a single order goes by his list.
  const look = ({ id }: Order) =>
    attendance
      .unasked(outcome.read(id))
      .pipe(catchError((error: unknown) => (isRefused(error) ? throwError(() => error) : EMPTY)));
  toObservable(listed)
    .pipe(
      switchMap((order) =>
        payment.isAwaited(order)
          ? merge(timer(0, pause), fromEvent(document, 'visibilitychange')).pipe(
              filter(isLookedAt),
              exhaustMap(() => look(order)),
              takeWhile((now) => payment.isAwaited(now), true),
              catchError(() => EMPTY),
            )
          : EMPTY,
      ),
      takeUntilDestroyed(),
    )
    .subscribe((now) => {
      const read = paymentOf(now);
      if (isEqual(read, news())) return;
      news.set(read);
      store.dispatch(portalPaymentRead({ id: now.id, payment: read }));
    });
  return news;
}
