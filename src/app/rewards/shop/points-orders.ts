import { inject, Service } from '@angular/core';
import { Store } from '@ngrx/store';
import { catchError, defer, map, Observable, of, switchMap, tap } from 'rxjs';
import { KavApiCartsService } from '#app/api/carts/client';
import type { BonusPointsOrderRequest, BonusPointsOrderResponse } from '#app/api/carts/types';
import type { FulfillmentCenter } from '#app/api/fulfillment-centers/types';
import { type Finding, lookUp, mayStillArrive, settle } from '#app/api/lost-answer';
import { ApiLoyaltyService } from '#app/api/loyalty/client';
import type { LoyaltyStatement } from '#app/api/loyalty/types';
import { CartService } from '#app/cart/index';
import { LentContext } from '#app/depots/index';
import { loyaltyFetched } from '#app/loyalty/index';
import {
  currentUser,
  keepOrder,
  lastOrder,
  openOrder,
  type PointsOrder,
  type PointsOrderEnd,
  strikeOffOrder,
} from './points-order-record';

/**
 * Spends points. Orders of all tabs go one after the other, each by the balance that the last one has left. The
 * server can't list them: where an answer is lost, the balance tells whether the order stands.
 */
@Service()
export class PointsOrders {
  private readonly apiLoyaltyService = inject(ApiLoyaltyService);
  private readonly cartService = inject(CartService);
  private readonly kavApiCartsService = inject(KavApiCartsService);
  private readonly lentContext = inject(LentContext);
  private readonly store = inject(Store);

  /** The depot is that of the rewards; without one the server decides. */
  place(
    request: BonusPointsOrderRequest,
    cost: number,
    depot: FulfillmentCenter | null,
  ): Observable<PointsOrderEnd> {
    const order = this.kavApiCartsService.createBonusPointsOrder(request);
    const purchase = this.readStatement().pipe(
      switchMap((statement) =>
        statement.balance < cost
          ? of<PointsOrderEnd>({ is: 'too-dear', missing: cost - statement.balance })
          : this.send(depot ? this.lentContext.during(depot, order) : order, cost, statement),
      ),
    );
    const turn = this.settleEarlier().pipe(
      switchMap((earlier) => {
        if (!earlier || earlier.is === 'failed') return purchase;
        return of<PointsOrderEnd>(earlier.is === 'placed' ? { is: 'earlier-placed' } : earlier);
      }),
    );
    return this.inTurn(turn);
  }

  /** How the last order has ended, until the customer has read it. Nothing when there is none. */
  findEarlier(): Observable<PointsOrderEnd | null> {
    if (!lastOrder()) return of(null);
    // Another tab may be waiting for its answer.
    return this.inTurn(this.settleEarlier().pipe(map((end) => end ?? lastOrder()?.end ?? null)));
  }

  /** The customer has read how the last order has ended. */
  forget(): void {
    if (lastOrder()?.end) strikeOffOrder();
  }

  readStatement(): Observable<LoyaltyStatement> {
    return this.apiLoyaltyService
      .getStatementNow({ take: 0, skip: 0, operationType: '' })
      .pipe(tap((statement) => this.store.dispatch(loyaltyFetched(statement))));
  }

  private inTurn<End extends PointsOrderEnd | null>(turn: Observable<End>): Observable<End | PointsOrderEnd> {
    return this.cartService
      .afterPendingChanges(turn)
      .pipe(catchError(() => of<PointsOrderEnd>({ is: openOrder() ? 'awaited' : 'failed' })));
  }

  private settleEarlier(): Observable<PointsOrderEnd | null> {
    return defer(() => {
      const order = openOrder();
      return order
        ? lookUp(this.readStatement(), judgeBy(order)).pipe(map(({ is }) => this.conclude(order, is)))
        : of(null);
    });
  }

  private send(
    request: Observable<BonusPointsOrderResponse>,
    cost: number,
    statement: LoyaltyStatement,
  ): Observable<PointsOrderEnd> {
    const order: PointsOrder = { userId: currentUser(), cost, balance: statement.balance };
    const change = defer(() => {
      keepOrder(order);
      return request;
    });
    return settle(change, this.readStatement(), judgeBy(order)).pipe(
      switchMap((settled) => {
        if (settled.is !== 'answered') return of(this.conclude(order, settled.is));
        if (!settled.reply.succeeded) return this.judgeRefusal(order, settled.reply);
        const expected = order.balance - cost;
        const { balance = expected } = settled.reply;
        this.store.dispatch(loyaltyFetched({ ...statement, balance }));
        return of(this.end(order, { is: balance < expected ? 'more-spent' : 'placed' }));
      }),
      // A server that breaks may have done its work before, but does none any more.
      catchError(() =>
        this.readStatement().pipe(
          map(judgeBy(order)),
          catchError(() => of('unknown' as const)),
          map((finding) => this.conclude({ ...order, lostAt: 0 }, finding)),
        ),
      ),
    );
  }

  /**
   * Browsers repeat a request by themselves when its connection was cut. The second one may be refused for want of the
   * points that the first has spent.
   */
  private judgeRefusal(
    order: PointsOrder,
    { errors = [], errorCodes = [] }: BonusPointsOrderResponse,
  ): Observable<PointsOrderEnd> {
    return this.readStatement().pipe(
      map(({ balance }) => {
        if (balance >= order.balance) return this.end(order, { is: 'refused', errors, codes: errorCodes });
        return this.conclude(order, balance === order.balance - order.cost ? 'done' : 'changed');
      }),
      catchError(() => of(this.conclude(order, 'unknown'))),
    );
  }

  private conclude(order: PointsOrder, finding: Finding | 'unknown'): PointsOrderEnd {
    const { lostAt = Date.now() } = order;
    if (finding === 'done') return this.end(order, { is: 'placed' });
    if (finding === 'changed') return this.end(order, { is: 'unknown' });
    if (finding === 'unchanged' && !mayStillArrive(lostAt)) return this.end(order, { is: 'failed' });
    keepOrder({ ...order, lostAt });
    return { is: 'awaited' };
  }

  private end(order: PointsOrder, end: PointsOrderEnd): PointsOrderEnd {
    keepOrder({ ...order, end, endedAt: Date.now() });
    return end;
  }
}

/** Points that are still there were not spent. A gift leaves no trace. */
const judgeBy =
  ({ balance, cost }: PointsOrder) =>
  (now: LoyaltyStatement): Finding => {
    if (now.balance === balance) return cost ? 'unchanged' : 'changed';
    return now.balance === balance - cost ? 'done' : 'changed';
  };
