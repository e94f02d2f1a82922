import { computed, inject, Service, signal } from '@angular/core';
import { Store } from '@ngrx/store';
import {
  catchError,
  defer,
  EMPTY,
  forkJoin,
  ignoreElements,
  map,
  Observable,
  of,
  switchMap,
  tap,
  throwError,
  timeout,
  timer,
} from 'rxjs';
import type { Cart, CreateOrderResponse, LineItem } from '#app/api/carts/types';
import { isAnswer } from '#app/api/lost-answer';
import type { Order } from '#app/api/orders/types';
import { selectSellsOutOfStock } from '#app/core/features/feature-selector';
import { FeaturesService } from '#app/core/features/features-service';
import { StoreService } from '#app/core/store/store-service';
import { doubleClick } from '#app/ui/double-click';
import { CartService } from '../cart-service';
import { CartLinesService } from '../products-buffer/cart-lines-service';
import { cartChangeFailed, cartFetched } from '../store/actions';
import { selectCart } from '../store/selectors';
import { OrderCompletion } from './order-completion';
import { OrderNews } from './order-news';
import { isPart, linesToOrder, type OrderRecord } from './order-record';
import { OrderRecords } from './order-records';
import { changedLines, dearerLines, soldOutLines } from './seen-lines';

/** The order does not wait longer for the list of those before it. */
const longestLook = 3000;
/** Nor does the way to its payment for the cart, which can be emptied later. */
const longestRemoval = 8000;

interface PlacementOptions {
  /** The server makes more than one order of it. */
  isSeveral?: boolean;
  isOrdered?: (line: LineItem) => boolean;
}

/** Turns one press into one order, which holds what the customer has seen. */
@Service()
export class OrderSender {
  private readonly cartLines = inject(CartLinesService);
  private readonly cartService = inject(CartService);
  private readonly completion = inject(OrderCompletion);
  private readonly features = inject(FeaturesService);
  private readonly news = inject(OrderNews);
  private readonly records = inject(OrderRecords);
  private readonly store = inject(Store);
  private readonly storeService = inject(StoreService);

  private readonly seen = signal<readonly LineItem[] | null>(null);

  /** From the press until its answer has been dealt with. */
  readonly isPressed = computed(() => this.seen() !== null);
  /** No press counts now; the order may also be one of an earlier page or another tab. */
  readonly isUnderWay = computed(() => this.isPressed() || this.records.isSent());
  readonly found = this.news.found;

  press(): void {
    this.news.takeBackLost();
    this.seen.set(this.linesOf(this.storeService.getSelector(selectCart)));
  }

  release(): void {
    this.seen.set(null);
  }

  /**
   * For `createOrder` and `createOrders`, which order the whole cart or some lines of it. Answers with the `orders`
   * or a refusal, or both when only a part of several orders was placed. Ends without a value when the customer has
   * been told that there is nothing to go on with yet, and fails when nothing was sent.
   */
  place(
    request: Observable<CreateOrderResponse>,
    { isSeveral = false, isOrdered = () => true }: PlacementOptions = {},
  ): Observable<CreateOrderResponse> {
    return defer(() => {
      const seen = this.seen() ?? [];
      const linesIn = (cart: Cart) => this.linesOf(cart).filter(isOrdered);
      const comparisons = this.storeService.getSelector(selectSellsOutOfStock)
        ? [changedLines, dearerLines]
        : [changedLines, dearerLines, soldOutLines];
      const changesIn = (cart: Cart) =>
        comparisons.flatMap((compare) =>
          compare(seen.filter(isOrdered), linesIn(cart), this.cartLines.isSameLine),
        );
      const turn = forkJoin([this.cartLines.readCart(), this.readLatest()]).pipe(
        switchMap(([cart, latest]) => {
          if (latest && this.completion.receiveLate(cart, latest)) return EMPTY;
          const changed = changesIn(cart);
          if (changed.length) {
            this.store.dispatch(cartFetched(cart));
            return this.showChange(changed);
          }
          const earlier = latest?.map(({ number }) => number) ?? null;
          return this.send(request, this.records.begin(cart, { earlier, isSeveral, lines: linesIn(cart) }));
        }),
      );
      return this.cartService.afterPendingChanges(turn).pipe(
        catchError((error: unknown) => {
          if (!this.records.isSent()) return this.lookAgain(changesIn, error);
          this.news.tellUnknown();
          // The customer may go on with other things.
          this.store.dispatch(cartChangeFailed());
          return EMPTY;
        }),
      );
    });
  }

  /** Nothing has left, and the basket may be another one by now. So the press ends with a look at it. */
  private lookAgain(changesIn: (cart: Cart) => LineItem[], error: unknown): Observable<never> {
    return timer(doubleClick).pipe(
      switchMap(() => this.cartService.getCart()),
      tap((cart) => cart && this.store.dispatch(cartFetched(cart))),
      switchMap(() => {
        // Own changes that have not arrived are no news.
        const changed = changesIn(this.storeService.getSelector(selectCart));
        return changed.length ? this.showChange(changed) : throwError(() => error);
      }),
    );
  }

  /** The products whose quantity has changed. */
  changesBetween(before: Cart, now: Cart): LineItem[] {
    return changedLines(this.linesOf(before), this.linesOf(now), this.cartLines.isSameLine);
  }

  private linesOf(cart: Cart): LineItem[] {
    return linesToOrder(cart, this.features.SplitOrdersBySuppliersWhenCheckout);
  }

  /** By others. The press goes on, or its second click would order what has only just come into view. */
  private showChange(changed: readonly LineItem[]): Observable<never> {
    if (this.linesOf(this.storeService.getSelector(selectCart)).length)
      this.news.tellChange(changed, (line) => this.lowerPrice(line));
    else this.news.tellEmptied();
    return timer(doubleClick).pipe(ignoreElements());
  }

  /** What the customer has seen, where the line costs more by now. */
  private lowerPrice(line: LineItem): number | undefined {
    const before = this.seen()?.find((other) => this.cartLines.isSameLine(other, line));
    return before && before.placedPrice < line.placedPrice ? before.placedPrice : undefined;
  }

  private readLatest(): Observable<Order[] | null> {
    return this.completion.latestOrders().pipe(
      timeout(longestLook),
      catchError(() => of(null)),
    );
  }

  private send(
    request: Observable<CreateOrderResponse>,
    record: OrderRecord,
  ): Observable<CreateOrderResponse> {
    return request.pipe(
      switchMap((answer) => {
        const { order, orders = order ? [order] : [], succeeded } = answer;
        if (orders.length && (succeeded || record.isSeveral))
          return this.conclude(record, { ...answer, orders });
        // Which order it is, only the list of orders says then.
        if (succeeded) return this.settleLost(record, null);
        // The browser repeats a request whose connection was cut, and the server then finds nothing left to order.
        if (answer.errorCodes?.includes('NoLineItems')) return this.settleLost(record, answer);
        this.records.strikeOff(record);
        return of(answer);
      }),
      catchError((error: unknown) => this.settleLost(record, isAnswer(error) ? { succeeded: false } : null)),
    );
  }

  private settleLost(
    record: OrderRecord,
    refusal: CreateOrderResponse | null,
  ): Observable<CreateOrderResponse> {
    return this.completion.settleLost(record, refusal !== null).pipe(
      switchMap((orders) => {
        if (!orders) return of(refusal ?? { succeeded: false });
        const succeeded = !isPart(record, orders);
        if (succeeded) this.news.tellArrived(orders);
        return this.conclude(refusal ? record : { ...record, lostAt: Date.now() }, { succeeded, orders });
      }),
    );
  }

  /** The lines leave the cart in the same turn, before the way to a payment. */
  private conclude(
    record: OrderRecord,
    answer: CreateOrderResponse & { orders: Order[] },
  ): Observable<CreateOrderResponse> {
    const placed = answer.succeeded
      ? this.completion.accept(record, answer.orders)
      : this.completion.acceptPart(record, answer.orders);
    return this.cartLines.readCart().pipe(
      switchMap((cart) => this.completion.takeOut(placed, cart)),
      timeout(longestRemoval),
      // It is done later.
      catchError(() => of(null)),
      map(() => answer),
    );
  }
}
