import { inject, Service } from '@angular/core';
import { Store } from '@ngrx/store';
import { catchError, defer, map, Observable, of, switchMap, tap, timeout } from 'rxjs';
import { KavApiCartsService } from '#app/api/carts/client';
import type { BonusPointsOrderRequest, BonusPointsOrderResponse } from '#app/api/carts/types';
import type { FulfillmentCenter } from '#app/api/fulfillment-centers/types';
import { isAnswer } from '#app/api/lost-answer';
import { ApiLoyaltyService } from '#app/api/loyalty/client';
import type { LoyaltyStatement } from '#app/api/loyalty/types';
import { CartService } from '#app/cart/index';
import { StorageKey } from '#app/core/config/storage-key';
import { readJson, StorageService } from '#app/core/storage/storage-service';
import { LentContext } from '#app/depots/index';
import { loyaltyFetched } from '#app/loyalty/index';

/** What has become of an order in points. */
export type PointsOrderEnd =
  | { is: 'placed' }
  | { is: 'too-dear'; missing: number }
  | { is: 'refused'; errors: readonly string[]; codes: readonly string[] }
  | { is: 'failed' }
  /** It may stand, and a second one would cost the points again. */
  | { is: 'unknown' };

interface SentOrder {
  userId: string | null;
  cost: number;
  /** Before the order. */
  balance: number;
}

/** Less than a turn at the cart may take, so that the balance can still be read in it. */
const longestWait = 40_000;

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
  private readonly storageService = inject(StorageService);
  private readonly store = inject(Store);

  /** The centre is that of the rewards; without one the server decides. */
  place(
    request: BonusPointsOrderRequest,
    cost: number,
    center: FulfillmentCenter | null,
  ): Observable<PointsOrderEnd> {
    const order = this.kavApiCartsService.createBonusPointsOrder(request);
    const turn = this.readStatement().pipe(
      switchMap((statement) =>
        statement.balance < cost
          ? of<PointsOrderEnd>({ is: 'too-dear', missing: cost - statement.balance })
          : this.send(center ? this.lentContext.during(center, order) : order, cost, statement),
      ),
    );
    return this.inTurn(turn);
  }

  /** Of an order whose page was closed before the answer came. Nothing when there is none. */
  findEarlier(): Observable<PointsOrderEnd | null> {
    if (!this.sent()) return of(null);
    // Another tab may be waiting for its answer.
    return this.inTurn(
      defer(() => {
        const sent = this.sent();
        return sent ? this.findOut(sent, false) : of(null);
      }),
    );
  }

  readStatement(): Observable<LoyaltyStatement> {
    return this.apiLoyaltyService
      .getStatementNow({ take: 0, skip: 0, operationType: '' })
      .pipe(tap((statement) => this.store.dispatch(loyaltyFetched(statement))));
  }

  private inTurn<End extends PointsOrderEnd | null>(turn: Observable<End>): Observable<End | PointsOrderEnd> {
    return this.cartService.afterPendingChanges(turn).pipe(
      catchError(() => {
        const end: PointsOrderEnd = { is: this.sent() ? 'unknown' : 'failed' };
        this.strikeOff();
        return of(end);
      }),
    );
  }

  private send(
    order: Observable<BonusPointsOrderResponse>,
    cost: number,
    statement: LoyaltyStatement,
  ): Observable<PointsOrderEnd> {
    const sent: SentOrder = { userId: currentUser(), cost, balance: statement.balance };
    return defer(() => {
      this.storageService.setItem(StorageKey.pointsOrder, sent);
      return order;
    }).pipe(
      timeout(longestWait),
      map(({ succeeded, balance = sent.balance - cost, errors = [], errorCodes = [] }): PointsOrderEnd => {
        this.strikeOff();
        if (!succeeded) return { is: 'refused', errors, codes: errorCodes };
        this.store.dispatch(loyaltyFetched({ ...statement, balance }));
        return { is: 'placed' };
      }),
      catchError((error: unknown) => this.findOut(sent, isAnswer(error))),
    );
  }

  /** After an answer the server is done: points that are still there were not spent. */
  private findOut({ balance, cost }: SentOrder, isAnswered: boolean): Observable<PointsOrderEnd> {
    return this.readStatement().pipe(
      map((now): PointsOrderEnd => {
        if (cost > 0 && now.balance === balance - cost) return { is: 'placed' };
        return { is: isAnswered && now.balance === balance ? 'failed' : 'unknown' };
      }),
      catchError(() => of<PointsOrderEnd>({ is: 'unknown' })),
      tap(() => this.strikeOff()),
    );
  }

  /** It outlives a sign-out, for its own user. */
  private sent(): SentOrder | null {
    const sent = readJson<SentOrder>(StorageKey.pointsOrder);
    return sent?.userId === currentUser() ? sent : null;
  }

  private strikeOff(): void {
    if (this.sent()) this.storageService.removeItem(StorageKey.pointsOrder);
  }
}

const currentUser = () => localStorage.getItem(StorageKey.userId);
