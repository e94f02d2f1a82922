import { HttpErrorResponse } from '@angular/common/http';
import { inject, Service } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import {
  catchError,
  defer,
  EMPTY,
  first,
  forkJoin,
  map,
  Observable,
  of,
  repeat,
  switchMap,
  tap,
  throwError,
} from 'rxjs';
import { KavApiCartsService } from '#app/api/carts/client';
import type { CreateOrderResponse, LineItem } from '#app/api/carts/types';
import { KavApiOrdersService } from '#app/api/orders/client';
import type { Order } from '#app/api/orders/types';
import { AlertService } from '#app/core/messages/alert-service';
import { retryWithPauses } from '#app/core/store/operators';
import { StoreService } from '#app/core/store/store-service';
import { CartService } from './cart-service';
import {
  beginAttempt,
  endAttempt,
  holdsAttempt,
  isWithin,
  notePlaced,
  openAttempt,
  OrderAttempt,
  OrderedLine,
  recently,
} from './order-attempt';
import { selectCheckoutCart } from './store/selectors';

const inspectedOrders = 10;
/** So long the server may still be at work on an order whose answer nobody waits for any more. */
const patience = 20_000;
/** Between an order and its repetition. */
const atOnce = 60_000;

export interface PlacedOrders extends CreateOrderResponse {
  /** Sent before the page was loaded anew, or in another tab, so that its payment may have begun. */
  earlier?: {
    /** It holds other lines than the ones that were ordered. */
    isCartChanged: boolean;
  };
}

/** Sees to it that one order is placed once, also where the server has taken it and its answer was lost. */
@Service()
export class OrderPlacement {
  private readonly alertService = inject(AlertService);
  private readonly cartService = inject(CartService);
  private readonly kavApiCartsService = inject(KavApiCartsService);
  private readonly kavApiOrdersService = inject(KavApiOrdersService);
  private readonly storeService = inject(StoreService);
  private readonly translateService = inject(TranslateService);

  /**
   * For `createOrder` and `createOrders`, with the lines that they order when these are not all. What fails or is
   * refused in the end can be tried again safely. Who has emptied the cart after a placed order says so by `end`.
   */
  place(request: Observable<CreateOrderResponse>, lines?: readonly LineItem[]): Observable<PlacedOrders> {
    return defer(() => {
      const items = lines ?? this.storeService.getSelector(selectCheckoutCart).items;
      let attempt: OrderAttempt | null = null;
      const sent = defer(() => {
        attempt = beginAttempt(items);
        return request.pipe(tap((answer) => answer.succeeded && this.lookForTwins(answer)));
      });
      const earlier = defer(() => (holdsAttempt(items) ? this.findEarlier() : of(null)));
      const placing = earlier.pipe(switchMap((found) => (found ? of(found) : sent)));
      return this.cartService.afterPendingChanges(placing).pipe(
        // So the server answers a second try, or one of another tab.
        switchMap((answer) =>
          answer.errorCodes?.includes('NoLineItems') && attempt
            ? this.findPlaced({ ...attempt, previous: undefined }).pipe(map((placed) => placed ?? answer))
            : of(answer),
        ),
        catchError((error: unknown) =>
          (attempt ? this.findPlaced(attempt) : of(null)).pipe(
            switchMap((placed) => {
              if (placed) return of({ ...placed, earlier: undefined });
              if (isAnswer(error)) endAttempt();
              return throwError(() => error);
            }),
          ),
        ),
        tap(({ succeeded, order, orders }) => {
          if (succeeded) notePlaced((orders?.[0] ?? order)?.number);
          else endAttempt();
        }),
      );
    });
  }

  /** The cart no longer holds what was ordered, or is meant to hold it again. */
  end(): void {
    endAttempt();
  }

  /** An order was sent, and nobody has seen how it ended. */
  hasEarlier(): boolean {
    return openAttempt() !== null;
  }

  /** That order as soon as the server has it; nothing when it has never arrived. */
  findEarlier(): Observable<PlacedOrders | null> {
    return defer(() => {
      const attempt = openAttempt();
      return attempt ? this.findPlaced(attempt) : of(null);
    }).pipe(
      repeat({ delay: 2000 }),
      first((placed) => placed !== null || !mayStillArrive()),
      tap((placed) => placed ?? endAttempt()),
    );
  }

  /** Several orders take their lines out of the cart; after a single one the client empties it. */
  private findPlaced({ lines, previous }: OrderAttempt): Observable<PlacedOrders | null> {
    const latest = this.kavApiOrdersService.getLatestOrders({ pageSize: inspectedOrders });
    return forkJoin([this.kavApiCartsService.getCart(), latest]).pipe(
      retryWithPauses(2, 1000),
      map(([{ items }, orders]) => {
        const isLeft = lines.some(({ id }) => items.some((line) => line.id === id));
        const known = orders.findIndex(({ number }) => number === previous);
        const placed = orders
          .slice(0, known < 0 ? undefined : known)
          .filter((order) => isRecent(order) && lines.some((line) => holds(order, line, isLeft)));
        const isWhole = lines.every((line) => placed.some((order) => holds(order, line, isLeft)));
        if (!placed[0] || !isWhole) return null;
        const earlier = { isCartChanged: !holdsAttempt(items) };
        return { succeeded: true, order: placed[0], orders: placed, earlier };
      }),
      catchError(() => of(null)),
      tap((placed) => placed && this.tell(placed.orders ?? [])),
    );
  }

  /** The browser itself repeats a request whose connection was cut, and the server then takes the order twice. */
  private lookForTwins({ order, orders: placed = order ? [order] : [] }: CreateOrderResponse): void {
    const isPlaced = ({ number }: Order) => placed.some((one) => one.number === number);
    this.kavApiOrdersService
      .getLatestOrders({ pageSize: inspectedOrders })
      .pipe(catchError(() => EMPTY))
      .subscribe((latest) => {
        const twins = latest.filter((other) => !isPlaced(other) && placed.some((one) => isTwin(one, other)));
        // Which of them may go is for the customer to say: a colleague may have ordered the same.
        if (twins.length) this.alertService.error(this.write('order-twice', [...placed, ...twins]), true);
      });
  }

  private tell(orders: readonly Order[]): void {
    this.alertService.success(this.write('order-arrived', orders), true);
  }

  private write(text: string, orders: readonly Order[]): string {
    const numbers = orders.map(({ number }) => number).join(', ');
    return this.translateService.instant(`cart.${text}`, { numbers }) as string;
  }
}

const isTwin = (one: Order, other: Order): boolean => {
  const linesOf = ({ items = [] }: Order) => items.map(({ productId, quantity }) => [productId, quantity]);
  const createdAt = ({ createdDate }: Order) => new Date(createdDate).getTime();
  return (
    linesOf(one).length > 0 &&
    JSON.stringify(linesOf(one)) === JSON.stringify(linesOf(other)) &&
    Math.abs(createdAt(one) - createdAt(other)) < atOnce
  );
};

const isRecent = ({ createdDate }: Order): boolean => isWithin(createdDate, recently);

const mayStillArrive = (): boolean => isWithin(openAttempt()?.startedAt ?? 0, patience);

/** While the cart still has its lines, another order may have some of them too. */
const holds = ({ items }: Order, { productId, quantity }: OrderedLine, isLeft: boolean): boolean =>
  items.some((item) => item.productId === productId && (!isLeft || item.quantity === quantity));

/** What the browser or a proxy says in the server's place leaves open what the server does. */
const isAnswer = (error: unknown): boolean =>
  error instanceof HttpErrorResponse && error.status >= 400 && error.status < 502;
