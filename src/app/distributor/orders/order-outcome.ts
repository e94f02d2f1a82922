import type { HttpErrorResponse } from '@angular/common/http';
import { inject, Service } from '@angular/core';
import { Store } from '@ngrx/store';
import { catchError, EMPTY, filter, from, map, mergeMap, Observable, of, throwError, toArray } from 'rxjs';
import { KavApiDistributorsService } from '#app/api/distributor/client';
import type { BulkOrderResult } from '#app/api/distributor/types';
import { type Finding, isForbidden, lookAfterRefusal, settle, type Settled } from '#app/api/lost-answer';
import type { Order } from '#app/api/orders/types';
import { Attendance } from '#app/core/inactivity/attendance';
import { AlertService } from '#app/core/messages/alert-service';
import { tellDoubt } from '#app/core/messages/tell-doubt';
import { selectStoreSettings } from '#app/core/settings/selectors';
import { hasBecome, injectOrderName, isChanged } from '#app/order-history/index';
import { shownOrder } from './shown-order';

/** What the server says where an order has moved on. */
export const refusedByStatus = 'Requested order cannot be updated in current status';
/** Browsers send no more to one server. */
export const requestsAtOnce = 6;

/** Something has happened: the user has done it, or somebody else has moved on with the order. */
type Outcome<Reply> = Exclude<Settled<Reply, Order>, { is: 'unchanged' | 'unknown' }>;

/**
 * What has become of orders after something was asked of the server. An answer can be lost, and a refusal can mean
 * that an earlier try has arrived; then the order itself tells. It fails where another try is worth it.
 */
@Service()
export class OrderOutcome {
  private readonly alertService = inject(AlertService);
  private readonly attendance = inject(Attendance);
  private readonly distributorsApi = inject(KavApiDistributorsService);
  private readonly nameOf = injectOrderName();
  private readonly settings = inject(Store).selectSignal(selectStoreSettings);

  /** The order as the server has it now. */
  read(id: string): Observable<Order> {
    return this.distributorsApi.getOrderById(id).pipe(map((order) => shownOrder(order, this.settings())));
  }

  of<Reply>(
    order: Order,
    request: Observable<Reply>,
    isDone: (found: Order) => boolean,
  ): Observable<Outcome<Reply>> {
    const judge = (found: Order): Finding => {
      if (isDone(found)) return 'done';
      return found.status === order.status ? 'unchanged' : 'changed';
    };
    const look = this.attendance.unasked(this.read(order.id));
    const patience = tellDoubt(this.alertService, this.nameOf(order));
    const settled = settle(request, look, judge, patience).pipe(
      catchError((refusal: HttpErrorResponse) => {
        // What the server has refused because of the order's status, it refuses for good.
        const isForGood = refusal.error === refusedByStatus;
        const judgeLast = (found: Order): Finding => {
          const is = judge(found);
          return is === 'unchanged' && isForGood ? 'changed' : is;
        };
        return lookAfterRefusal(refusal, look, judgeLast, patience);
      }),
    );
    return settled.pipe(
      known(),
      mergeMap((found) => (found.is === 'unchanged' ? failed() : of(found))),
    );
  }

  /** Gives the orders that their customers have changed since the list with them was read. */
  changedSince(seen: readonly Order[]): Observable<Order[]> {
    return from(seen.filter(({ editable }) => editable)).pipe(
      mergeMap(
        (order) =>
          this.attendance.unasked(this.read(order.id)).pipe(
            filter((now) => isChanged(now, order)),
            map(() => order),
            // An order that does not load is left to the server to judge.
            catchError(() => EMPTY),
          ),
        requestsAtOnce,
      ),
      toArray(),
    );
  }

  /** Gives the ids of the orders that the request has not made what was wanted. `about` names it in messages. */
  ofSeveral(
    wanted: readonly Order[],
    request: Observable<BulkOrderResult[]>,
    about: string,
  ): Observable<string[]> {
    const ids = wanted.map(({ id }) => id);
    const patience = tellDoubt(this.alertService, about);
    const read = (some: readonly string[]) =>
      from(some).pipe(
        mergeMap((id) => this.attendance.unasked(this.read(id)), requestsAtOnce),
        toArray(),
      );
    const behind = (orders: readonly Order[]) =>
      orders
        .filter((order) => !wanted.some((one) => one.id === order.id && hasBecome(order, one)))
        .map(({ id }) => id);
    const judge = (orders: Order[]): Finding => (behind(orders).length ? 'unchanged' : 'done');
    const settled = settle(request, read(ids), judge, patience).pipe(
      // A server that broke may have done a part of it, or all.
      catchError((refusal: unknown) => lookAfterRefusal(refusal, read(ids), judge, patience)),
    );
    return settled.pipe(
      known(),
      mergeMap((settled) => {
        if (settled.is !== 'answered') {
          const left = behind(settled.thing);
          return left.length === ids.length ? failed() : of(left);
        }
        const refused = settled.reply.filter(({ succeeded }) => !succeeded).map(({ orderId }) => orderId);
        return read(refused).pipe(
          map(behind),
          catchError(() => of(refused)),
        );
      }),
    );
  }
}

const failed = () => throwError(() => new Error('All is as it was'));

/** Fails where nobody can tell what has happened. */
const known = <Reply, Thing>() =>
  map((settled: Settled<Reply, Thing>) => {
    if (settled.is !== 'unknown') return settled;
    // Who may not look had the right to what he asked for.
    throw isForbidden(settled.error) ? new Error('Nobody may look') : settled.error;
  });
