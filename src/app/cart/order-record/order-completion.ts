import { inject, Service } from '@angular/core';
import { Store } from '@ngrx/store';
import { catchError, defer, map, Observable, of, switchMap, tap, timeout, TimeoutError } from 'rxjs';
import type { Cart } from '#app/api/carts/types';
import { mayStillArrive } from '#app/api/lost-answer';
import { KavApiOrdersService } from '#app/api/orders/client';
import type { Order } from '#app/api/orders/types';
import { OutletChoice } from '#app/core/session/outlet-choice';
import { UnfinishedSteps } from '#app/core/session/unfinished-steps';
import { CartChanges } from '../cart-changes';
import { CartScope } from '../cart-scope';
import { selectOfflinePricing } from '../offline/offline-cart';
import { changesAfterOrder } from '../products-buffer/buffered-changes';
import { CartLinesService } from '../products-buffer/cart-lines-service';
import { keepChanges, readChanges } from '../products-buffer/kept-changes';
import { LateSaves, type Undone } from '../products-buffer/late-saves';
import { cartFetched, cartOrdered } from '../store/actions';
import { cartOrderFound, cartOrderLost, cartOrderPartFound } from '../store/checkout-actions';
import { selectCartState } from '../store/selectors';
import { findLate, isOver } from './late-order';
import { OrderNews } from './order-news';
import {
  divide,
  findOrders,
  findPart,
  holdsWholeLines,
  isPart,
  type OrderRecord,
  ordersHoldingAll,
  ordersSince,
} from './order-record';
import { OrderRecords } from './order-records';
import { areRemoved, planRemovals, remainingLines, withoutOrdered } from './removals';

const inspectedOrders = 10;
/**
 * What took an order's answer along may swallow this one, too. Another look finds a connection that works, and waits
 * longer, since all answers may be slow.
 */
const firstPatience = 10_000;
const longestPatience = 40_000;

/**
 * Brings an order to its end: finds out whether the server has it, then takes its lines out of the cart. All of it
 * is part of a turn at the cart (`CartQueue`).
 */
@Service()
export class OrderCompletion {
  private readonly cartChanges = inject(CartChanges);
  private readonly cartLines = inject(CartLinesService);
  private readonly kavApiOrdersService = inject(KavApiOrdersService);
  private readonly lateSaves = inject(LateSaves);
  private readonly news = inject(OrderNews);
  private readonly outletChoice = inject(OutletChoice);
  private readonly records = inject(OrderRecords);
  private readonly scope = inject(CartScope);
  private readonly steps = inject(UnfinishedSteps);
  private readonly store = inject(Store);
  private readonly cartState = this.store.selectSignal(selectCartState);
  private readonly pricing = this.store.selectSignal(selectOfflinePricing);

  private patience = firstPatience;

  /**
   * Each turn at the cart begins with this, after what other steps have left. The answer is the cart where it had to be
   * read, which also brings the server back from the outlet of another device. An error says that the end cannot be
   * reached yet, and nobody may change or order the cart then.
   */
  finish(): Observable<Cart | null> {
    return defer(() => {
      if (this.outletChoice.isPageBehind) throw new Error('Another outlet is about to be shown');
      const mustLook =
        this.outletChoice.isOneOfSeveral || this.records.mayConcernCart() || this.steps.areThere;
      if (!mustLook) return of(null);
      return this.cartLines.readCart().pipe(
        switchMap((cart) => this.goOnWithSteps(cart)),
        switchMap((cart) => this.finishNext(cart)),
      );
    });
  }

  private goOnWithSteps(cart: Cart): Observable<Cart> {
    if (!this.steps.areThere) return of(cart);
    this.lateSaves.forget(cart);
    const goingOn = this.steps.goOn(cart, (owner) => this.scope.isSameCart(owner, cart));
    return goingOn.pipe(
      switchMap((now) => (now === cart ? of(cart) : this.cartChanges.send(of(now)))),
      tap((now) => now !== cart && this.store.dispatch(cartFetched(this.shown(now)))),
      // One that fails waits for the next turn, and keeps nobody from the cart.
      catchError(() => this.cartLines.readCart()),
    );
  }

  private finishNext(cart: Cart): Observable<Cart> {
    const record = this.records.find(cart);
    if (!record) return of(cart);
    const takeOut = (placed: OrderRecord) =>
      this.takeOut(placed, cart).pipe(switchMap((rest) => this.finishNext(rest)));
    if (record.numbers) return takeOut(record);
    return this.settleLost(record).pipe(
      switchMap((orders) => {
        if (!orders) {
          this.store.dispatch(cartOrderLost());
          return this.finishNext(cart);
        }
        const found = { lostAt: Date.now(), ...record };
        if (isPart(record, orders)) return takeOut(this.acceptPart(found, orders));
        this.tellFound(record, orders);
        return takeOut(this.accept(found, orders));
      }),
    );
  }

  /** Finds the orders in the list, perhaps only some of several. Null when none has arrived, which ends the record. */
  settleLost(record: OrderRecord, isAnswered = false): Observable<Order[] | null> {
    const lostAt = record.lostAt ?? Date.now();
    if (!record.lostAt) this.records.keep({ ...record, lostAt });
    return this.latestOrders().pipe(
      map((all) => {
        // In this order: those of other presses mark where the older ones begin.
        const latest = this.records.withoutPlaced(ordersSince(record, all));
        // One that seemed lost may have come meanwhile.
        const late = this.records.findLost(record).flatMap((lost) => findLate(lost, all, latest));
        const own = latest.filter((order) => holdsWholeLines(order, record) || !late.includes(order));
        const orders = findOrders(record, own);
        if (orders.length) return orders;
        if (!isAnswered && mayStillArrive(lostAt)) throw new Error('The order may still arrive');
        const part = findPart(record, own);
        if (part.length) return part;
        this.records.giveUp(record);
        return null;
      }),
    );
  }

  /**
   * Looks in the list for orders that had been given up, in a turn that has finished the record. True when one takes
   * the place of the next order, which would be the same once more.
   */
  receiveLate(cart: Cart, latest: readonly Order[]): boolean {
    for (const lost of this.records.findLost(cart)) {
      const orders = findLate(lost, latest, this.records.withoutPlaced(ordersSince(lost, latest)));
      if (orders.length || isOver(lost)) this.records.forget(lost);
      if (!orders.length) continue;
      const hasPart = isPart(lost, orders);
      if (!lost.again.length) {
        if (hasPart) this.acceptPart(lost, orders);
        else {
          this.accept(lost, orders);
          this.tellFound(lost, orders);
        }
        return true;
      }
      if (hasPart) this.records.remember({ ...lost, ...divide(lost, orders)[1] });
      const { again, numbers } = lost;
      const found = latest.filter(({ number }) => numbers?.includes(number));
      if (numbers) this.news.tellTwins(found, orders);
      else this.news.tellLate(orders, again);
    }
    return false;
  }

  /** What was refused of an upload is no part of the record, and still stands in the cart. */
  private tellFound({ leavesRest }: OrderRecord, orders: readonly Order[]): void {
    this.store.dispatch(leavesRest ? cartOrderPartFound(orders) : cartOrderFound(orders));
  }

  latestOrders(count = inspectedOrders): Observable<Order[]> {
    const reading = this.kavApiOrdersService.getLatestOrdersNow(count);
    return defer(() =>
      this.outletChoice
        .readOwn(reading, ([latest]) => latest?.outletId)
        .pipe(
          timeout(this.patience),
          tap({
            next: () => (this.patience = firstPatience),
            error: (error) => {
              if (error instanceof TimeoutError) this.patience = Math.min(2 * this.patience, longestPatience);
            },
          }),
        ),
    );
  }

  /** A colleague has ordered these lines since. */
  isOrdered({ isEmptied, lines, since = 0 }: Undone): Observable<boolean> {
    if (!isEmptied) return of(false);
    const ordered = lines.map(({ productId, quantity, storeId = '' }) => ({
      id: '',
      productId,
      quantity,
      storeId,
    }));
    const record = { lines: ordered, earlier: null, sentAt: since };
    return this.latestOrders().pipe(
      map((latest) => ordersHoldingAll(record, latest).length > 0),
      catchError(() => of(false)),
    );
  }

  accept(record: OrderRecord, orders: readonly Order[]): OrderRecord {
    const placed = this.records.accept(record, orders);
    keepChanges(changesAfterOrder(readChanges(), placed.lines, this.scope.isSameLine));
    this.hide(placed);
    return placed;
  }

  /** The rest stays in the cart, to be ordered again. It may come late all the same. */
  acceptPart(record: OrderRecord, orders: readonly Order[]): OrderRecord {
    const [arrived, missing] = divide(record, orders);
    const placed = this.accept({ ...arrived, lostAt: undefined, leavesRest: true }, orders);
    this.records.remember({ ...missing, again: [] });
    this.store.dispatch(cartOrderPartFound(orders));
    return placed;
  }

  /** The screen shows the cart without the order and its remarks, before the server has taken it out. */
  hide(record: OrderRecord): void {
    const { data } = this.cartState();
    const cart = this.withoutLines(record, data.cart);
    const { leavesRest } = record;
    this.store.dispatch(cartOrdered({ cart, changesBuffer: readChanges(), leavesRest }));
  }

  takeOut(record: OrderRecord, cart: Cart): Observable<Cart> {
    return this.removeLines(record, cart).pipe(
      tap((rest) => this.store.dispatch(cartFetched(this.shown(rest)))),
    );
  }

  /** For a cart that no screen shows. */
  removeLines(record: OrderRecord, cart: Cart): Observable<Cart> {
    return defer(() => {
      // Another depot was chosen meanwhile. The lines leave when the order's own cart is read next.
      if (!this.scope.isSameCart(record, cart)) throw new Error('This is the cart of another depot');
      const removals = planRemovals(cart, record.lines);
      if (!record.removals) this.records.reportMissing(record, cart);
      if (areRemoved(cart, record.removals ?? removals)) return of(cart);
      this.records.keep({ ...record, removals });
      this.lateSaves.forget(cart);
      return this.cartLines.change({ ...cart, items: remainingLines(cart, removals) }, []);
    }).pipe(tap(() => this.records.strikeOff(record)));
  }

  /** The cart as it will be once it has been finished. */
  shown(cart: Cart): Cart {
    return this.records.findPlaced(cart).reduce((rest, record) => this.withoutLines(record, rest), cart);
  }

  private withoutLines({ lines, removals }: OrderRecord, cart: Cart): Cart {
    if (removals && areRemoved(cart, removals)) return cart;
    return withoutOrdered(cart, lines, this.pricing());
  }
}
