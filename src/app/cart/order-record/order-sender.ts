import { computed, inject, Service, signal } from '@angular/core';
import { Store } from '@ngrx/store';
import {
  catchError,
  defer,
  EMPTY,
  filter,
  finalize,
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
import type { CreateOrderResponse, LineItem } from '#app/api/carts/types';
import { isAnswer, isForbidden } from '#app/api/lost-answer';
import type { Order } from '#app/api/orders/types';
import { writeLocal } from '#app/core/dates/date-reading';
import { onOwnClock } from '#app/core/dates/server-clock';
import { OutletChoice } from '#app/core/session/outlet-choice';
import { doubleClick } from '#app/ui/double-click';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { readingTime } from '#app/ui/reading-time';
import { CartComparison } from '../cart-comparison';
import { CartService } from '../cart-service';
import { CartLinesService } from '../products-buffer/cart-lines-service';
import { type SeenCart, selectSeenCart } from '../seen-cart';
import { cartChangeFailed, cartFetched } from '../store/actions';
import { OrderCompletion } from './order-completion';
import { OrderNews } from './order-news';
import { filledSince, findSame, holdsNoMore, isPart, type OrderRecord } from './order-record';
import { OrderRecords } from './order-records';

/** The order does not wait longer for the list of those before it. */
const longestLook = 3000;
/** After so long its customer hears what he waits for, and may go on with other things. */
const longestSilence = 10_000;
/** The way to the payment does not wait longer for the cart, which can be emptied later. */
const longestRemoval = 8000;

/** Nothing is ordered that nobody has seen. */
const unread: SeenCart = { id: '', lines: [], gifts: [], total: 0, isSettled: true };

/** Code of a refusal: the user lacks the right to order. */
export const forbidden = 'Forbidden';

interface PlacementOptions {
  /** The server makes more than one order of it. */
  isSeveral?: boolean;
  isOrdered?: (line: LineItem) => boolean;
  /** The customer knows that the same has been ordered a few hours ago. */
  isAgain?: boolean;
}

/** Turns one press into one order, which holds what the customer has seen. */
@Service()
export class OrderSender {
  private readonly cartComparison = inject(CartComparison);
  private readonly cartLines = inject(CartLinesService);
  private readonly cartService = inject(CartService);
  private readonly completion = inject(OrderCompletion);
  private readonly modalService = inject(ModalService);
  private readonly news = inject(OrderNews);
  private readonly outletChoice = inject(OutletChoice);
  private readonly records = inject(OrderRecords);
  private readonly store = inject(Store);
  private readonly seenCart = this.store.selectSignal(selectSeenCart);

  private readonly seen = signal<SeenCart | null>(null);
  /** How many changes of the cart had failed before the press. */
  private failedBefore = 0;

  /** From the press until its answer has been dealt with. */
  readonly isPressed = computed(() => this.seen() !== null);
  /** No press counts now; the order may also be one of an earlier page or another tab. */
  readonly isUnderWay = computed(() => this.isPressed() || this.records.isSent());
  readonly found = this.news.found;

  /** A question may stand over the cart since its customer has seen it. */
  press(seen = this.seenCart()): void {
    this.news.takeBackLost();
    this.failedBefore = this.cartService.failedChanges;
    this.seen.set(seen);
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
    options: PlacementOptions = {},
  ): Observable<CreateOrderResponse> {
    const { isSeveral = false, isOrdered = () => true, isAgain = false } = options;
    return defer(() => {
      const seen = this.seen() ?? unread;
      const changesIn = (now: SeenCart) => this.cartComparison.sincePress(seen, now, isOrdered);
      const turn = defer(() => {
        // It was still on its way at the press, and the customer has ordered with it.
        if (this.cartService.failedChanges > this.failedBefore) throw new Error('A change has failed');
        return this.readLatest();
      }).pipe(
        // The cart last: until the order leaves, a colleague or another device of the user may come between.
        switchMap((latest) => this.cartLines.currentCart().pipe(map((cart) => ({ cart, latest })))),
        switchMap(({ cart, latest }) => {
          if (latest && this.completion.receiveLate(cart, latest)) return EMPTY;
          const now = this.cartComparison.read(cart);
          const changes = changesIn(now);
          if (changes.length) {
            this.store.dispatch(cartFetched(cart));
            return this.showChanges(changes);
          }
          const lines = now.lines.filter(isOrdered);
          const others = isAgain ? [] : this.records.withoutPlaced(latest ?? []);
          const same = findSame({ isSeveral, lines }, others, filledSince(this.records.emptyAt(cart)));
          if (same.length) return of({ same, lines });
          const earlier = latest?.map(({ number }) => number) ?? null;
          const leavesRest = lines.length < now.lines.length;
          return this.send(request, this.records.begin(cart, { earlier, isSeveral, leavesRest, lines }));
        }),
      );
      const silence = timer(longestSilence).subscribe(() => this.news.tellUnknown());
      return this.cartService.afterPendingChanges(turn).pipe(
        finalize(() => {
          silence.unsubscribe();
          if (!this.records.isSent()) this.news.takeBackUnknown();
        }),
        catchError((error: unknown) => {
          if (!this.records.isSent()) return this.lookAgain(changesIn, error);
          this.news.tellUnknown();
          // The customer may go on with other things.
          this.store.dispatch(cartChangeFailed());
          return EMPTY;
        }),
        switchMap((result) =>
          'same' in result
            ? this.ask(result.same, result.lines).pipe(
                switchMap(() => this.place(request, { ...options, isAgain: true })),
              )
            : of(result),
        ),
      );
    });
  }

  /** Another device or a colleague may have ordered the cart, and not emptied it. Ends unless it is wanted again. */
  private ask(orders: readonly Order[], lines: readonly LineItem[]): Observable<unknown> {
    const isSame = orders.every((order) => holdsNoMore(order, { lines }));
    const question = {
      title: 'cart.ordered-already.title',
      content: isSame ? 'cart.ordered-already.text' : 'cart.ordered-already.larger',
      values: {
        numbers: orders.map(({ number }) => number),
        time: writeLocal(new Date(onOwnClock(orders[0]?.createdDate)), 'HH:mm'),
      },
      cancel: 'cart.ordered-already.no',
      confirm: 'cart.ordered-already.yes',
      isRisky: true,
    };
    return timer(doubleClick).pipe(
      switchMap(() => this.modalService.ask(ModalId.confirmationModelCommon, question)),
      tap((answer) => answer?.isAgreed || this.store.dispatch(cartChangeFailed())),
      filter((answer) => answer?.isAgreed === true),
      // Nor is he asked once more where he gives up the payment, and orders in another way.
      tap(() => this.records.know(orders.map(({ number }) => number))),
    );
  }

  /** Nothing has left, and the cart may be another one by now. So the press ends with a look at it. */
  private lookAgain(changesIn: (now: SeenCart) => string[], error: unknown): Observable<never> {
    return timer(doubleClick).pipe(
      switchMap(() => this.cartService.getCart()),
      tap((cart) => cart && this.store.dispatch(cartFetched(cart))),
      switchMap(() => {
        // Own changes that have not arrived are no news.
        const changes = changesIn(this.seenCart());
        return changes.length ? this.showChanges(changes) : throwError(() => error);
      }),
    );
  }

  /** Says what others have changed. The press goes on, or another one would order what has only just come into view. */
  private showChanges(names: readonly string[]): Observable<never> {
    const { lines } = this.seenCart();
    if (lines.length) this.news.tellChanges(names);
    else this.news.tellEmptied();
    return timer(readingTime).pipe(ignoreElements());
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
        if (this.outletChoice.isElsewhere(orders[0]?.outletId)) {
          this.records.strikeOff(record);
          this.news.tellElsewhere(orders);
          this.store.dispatch(cartChangeFailed());
          return EMPTY;
        }
        if (orders.length && (succeeded || record.isSeveral))
          return this.conclude(record, { ...answer, orders });
        // Which order it is, only the list of orders says then.
        if (succeeded) return this.settleLost(record, null);
        // The browser repeats a request whose connection was cut, and the server then finds nothing left to order.
        if (answer.errorCodes?.includes('NoLineItems')) return this.settleLost(record, answer);
        this.records.strikeOff(record);
        return of(answer);
      }),
      catchError((error: unknown) => {
        const errorCodes = isForbidden(error) ? [forbidden] : [];
        return this.settleLost(record, isAnswer(error) ? { succeeded: false, errorCodes } : null);
      }),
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
        // What else was in an upload has not become an order.
        if (succeeded && !record.leavesRest) this.news.tellArrived(orders);
        return this.conclude(refusal ? record : { ...record, lostAt: Date.now() }, { succeeded, orders });
      }),
    );
  }

  /** The lines leave the cart in the same turn, before the way to a payment. */
  private conclude(
    record: OrderRecord,
    answer: CreateOrderResponse & { orders: Order[] },
  ): Observable<CreateOrderResponse> {
    if (answer.succeeded) this.news.expectPage(answer.orders);
    const placed = answer.succeeded
      ? this.completion.accept(record, answer.orders)
      : this.completion.acceptPart(record, answer.orders);
    return this.cartLines.readCart().pipe(
      switchMap((cart) => this.completion.takeOut(placed, cart)),
      timeout(longestRemoval),
      // The next visit empties the cart.
      catchError(() => of(null)),
      map(() => answer),
    );
  }
}
