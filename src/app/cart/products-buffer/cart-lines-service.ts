import { inject, Service } from '@angular/core';
import { Store } from '@ngrx/store';
import { defer, map, Observable, of, Subject, switchMap, tap } from 'rxjs';
import { KavApiCartsService } from '#app/api/carts/client';
import type { Cart, CartLineAddition, CartLineUpdate } from '#app/api/carts/types';
import { isAnswer, settleAsDone } from '#app/api/lost-answer';
import { KavApiOrdersService } from '#app/api/orders/client';
import { StorageKey } from '#app/core/config/storage-key';
import { FeaturesService } from '#app/core/features/features-service';
import { keptWork } from '#app/core/session/kept-work';
import { OutletChoice } from '#app/core/session/outlet-choice';
import { CurrentDepot, selectDepot } from '#app/depots/index';
import { CartChanges } from '../cart-changes';
import { CartScope } from '../cart-scope';
import { holdsCoupon, isSameCode, latinCode } from '../coupon-code';
import { PurchaseOrderState } from '../purchase-order-state';
import { selectCart, selectCartState } from '../store/selectors';
import type { CartItemChange } from '../store/state';
import {
  applyChanges,
  gainOf,
  isMadeFor,
  isMassOrder,
  isOvertaken,
  isSameProduct,
  quantityIn,
  sendableLines,
  withoutRepetition,
} from './cart-lines';
import { countedFrom } from './early-changes';
import { LateSaves, type Undone } from './late-saves';
import { isKnown, shownQuantity } from './wanted-cart';

/** What comes into a cart as a whole. */
export interface CartFilling {
  lines: readonly CartLineAddition[];
  /** An earlier order, of whose lines the server adds what can still be had. */
  orderId?: string;
  /** Its customer has seen an empty cart. If it holds the same by now, a colleague has pressed the same button. */
  isForEmptyCart?: boolean;
}

/** By which the next try is known, from whichever button it comes. */
const asText = ({ lines, orderId }: CartFilling): string => JSON.stringify({ lines, orderId });

/** Its answer has not come, so it may have arrived. The next try counts from the cart before the first one. */
interface UnansweredAddition extends Pick<Cart, 'outletId' | 'storeId'> {
  filling: string;
  before: readonly CartLineUpdate[];
  triedAt: number;
}

/** Whoever adds the same products later wants them once more. */
const longestPause = 10 * 60_000;

/** Changes lines of the server's cart, which it takes only as a new list of all lines. */
@Service()
export class CartLinesService {
  private readonly cartChanges = inject(CartChanges);
  private readonly currentDepot = inject(CurrentDepot);
  private readonly featuresService = inject(FeaturesService);
  private readonly kavApiCartsService = inject(KavApiCartsService);
  private readonly kavApiOrdersService = inject(KavApiOrdersService);
  private readonly lateSaves = inject(LateSaves);
  private readonly outletChoice = inject(OutletChoice);
  private readonly purchaseOrders = inject(PurchaseOrderState);
  private readonly scope = inject(CartScope);
  private readonly store = inject(Store);
  private readonly depot = this.store.selectSignal(selectDepot);
  private readonly cart = this.store.selectSignal(selectCart);
  private readonly cartState = this.store.selectSignal(selectCartState);
  private readonly unanswered = keptWork<UnansweredAddition>(StorageKey.unansweredAddition);
  private readonly losses = new Subject<Undone>();

  /** What a save that has arrived late has undone in the server's cart. */
  readonly undone = this.losses.asObservable();

  /** Fills in what a screen leaves open. */
  complete(change: CartItemChange): CartItemChange {
    const depot = this.depot();
    const shown = this.cart();
    const cart = { outletId: shown.outletId, storeId: depot?.storeId ?? shown.storeId };
    // One that was completed before may have been sent since.
    const { madeFor = cart, storeId = depot?.storeId, wasNeverSent = !change.madeFor } = change;
    return { ...change, madeFor, storeId, wasNeverSent };
  }

  /** For one who changes what he sees. */
  completeSeen(change: CartItemChange): CartItemChange {
    const { data } = this.cartState();
    const comesWithPackages = change.comesWithPackages && !isKnown(data.cart);
    const completed = { ...this.complete(change), comesWithPackages };
    const shown = shownQuantity(data, completed, this.scope.holdsAllStores());
    return shown === undefined ? { ...completed, isOnTop: !change.isTyped } : { ...completed, seen: [shown] };
  }

  /** What was chosen before this cart was known. */
  countedFrom(known: Cart, changes: readonly CartItemChange[]): readonly CartItemChange[] {
    const holdsAllStores = this.scope.holdsAllStores();
    const countsPackages = this.featuresService.UsePackagesWithCartsAndOrders;
    return countedFrom(known, changes, { holdsAllStores, countsPackages });
  }

  isFor(change: CartItemChange, cart: Cart): boolean {
    return isMadeFor(change, cart, this.scope.holdsAllStores());
  }

  /** An uploaded cart takes no single products. */
  isTaken(change: CartItemChange, { items }: Cart): boolean {
    return (
      !change.quantity || !isMassOrder(items) || items.some((line) => this.scope.isSameLine(line, change))
    );
  }

  isOvertaken(change: CartItemChange, cart: Cart): boolean {
    return isOvertaken(change, cart, this.scope.isSameLine);
  }

  /** The cart to which changes are made: a list without its lines would delete them. Perhaps this turn has read it. */
  currentCart(known?: Cart | null): Observable<Cart> {
    const { openStoreId } = this.currentDepot;
    if (known && this.scope.isSameCart({ storeId: openStoreId }, known)) return of(known);
    // Meanwhile the user may choose another store.
    return this.readCart().pipe(
      switchMap((answer) =>
        openStoreId === this.currentDepot.openStoreId ? of(answer) : this.currentCart(),
      ),
    );
  }

  readCart(): Observable<Cart> {
    const reading = defer(() => {
      this.cartChanges.beginReading();
      return this.kavApiCartsService.getCart();
    });
    return this.outletChoice
      .readOwn(reading, ({ outletId }) => outletId)
      .pipe(
        tap((cart) => {
          const undone = this.lateSaves.findUndone(cart);
          if (undone) this.losses.next(undone);
        }),
      );
  }

  change(cart: Cart, changes: readonly CartItemChange[], isConsignment?: boolean): Observable<Cart> {
    const body = applyChanges(sendableLines(cart.items), changes, this.scope.isSameLine);
    const save = this.kavApiCartsService.replaceLineItems({ isConsignment, body });
    return this.sendTo(cart, this.lateSaves.watch(cart, body, save));
  }

  /** Beside what the cart holds. Tried again after a lost answer, it counts once. */
  add(filling: CartFilling): Observable<Cart> {
    return this.currentCart().pipe(
      switchMap((cart) => {
        const { outletId, storeId } = cart;
        const beforeLost = this.beforeLostTry(cart, filling) ?? (filling.isForEmptyCart ? [] : null);
        const before = beforeLost ?? sendableLines(cart.items);
        const triedAt = Date.now();
        this.unanswered.keep({ outletId, storeId, filling: asText(filling), before, triedAt });
        const forget = () => this.unanswered.keep(null);
        // Sent again, it would stand there twice until the next request mends that, which may get lost too.
        const hasArrived = beforeLost && filling.lines.every(this.hasCome(filling, beforeLost, cart));
        return (hasArrived ? of(cart) : this.fill(before, filling)).pipe(
          tap({ next: forget, error: (error) => isAnswer(error) && forget() }),
        );
      }),
    );
  }

  private beforeLostTry(cart: Cart, filling: CartFilling): readonly CartLineUpdate[] | null {
    const tried = this.unanswered.find();
    if (tried?.filling !== asText(filling) || Date.now() - tried.triedAt > longestPause) return null;
    // Otherwise somebody has ordered or changed these products since, and knows what the cart holds of them.
    const hasCome = this.hasCome(filling, tried.before, cart);
    const isAsLeft = filling.lines.every(
      (line) => hasCome(line) || gainOf(line, tried.before, cart.items, this.scope.isSameLine) === 0,
    );
    return isAsLeft && this.scope.isSameCart(tried, cart) ? tried.before : null;
  }

  /** Whether the cart has gained since then what was to come of a line. */
  private hasCome({ lines }: CartFilling, before: readonly CartLineUpdate[], { items }: Cart) {
    const { isSameLine } = this.scope;
    return (line: CartLineAddition): boolean =>
      gainOf(line, before, items, isSameLine) === quantityIn(lines, line, isSameLine);
  }

  /** The browser itself repeats a request whose connection was cut, and an addition then counts twice. */
  fill(before: readonly CartLineUpdate[], { lines, orderId }: CartFilling): Observable<Cart> {
    const adding = orderId
      ? this.kavApiOrdersService.addItemsToCart({ orderId })
      : this.kavApiCartsService.addLineItems({ isConsignment: false, body: [...lines] });
    // What is sold out does not come along.
    const hasGrown = ({ items }: Cart) =>
      lines.some((line) => gainOf(line, before, items, isSameProduct) !== 0);
    return settleAsDone(adding, this.readCart(), hasGrown).pipe(
      switchMap((answer) => {
        const wanted = withoutRepetition(before, answer.items, lines, this.scope.isSameLine);
        return wanted.length ? this.change(answer, wanted) : of(answer);
      }),
    );
  }

  /** The cart then holds nothing but the given lines. */
  replace(lines: readonly CartLineAddition[]): Observable<Cart> {
    const replacing = this.kavApiCartsService.replaceLineItems({ body: [...lines] });
    return settleAsDone(replacing, this.readCart(), (cart) => this.holdsOnly(cart, lines));
  }

  /**
   * Ends a replacement whose requests may still be on their way. A list of lines can be sent again and again, an addition
   * can't.
   */
  replaceLate(cart: Cart, lines: readonly CartLineAddition[]): Observable<Cart> {
    return this.change({ ...cart, items: [] }, lines).pipe(
      tap((answer) => this.lateSaves.expectReplacement(answer)),
    );
  }

  holdsOnly({ items }: Cart, lines: readonly CartLineUpdate[]): boolean {
    return (
      sendableLines(items).length === lines.length &&
      lines.every((line) => quantityIn(items, line, this.scope.isSameLine) === line.quantity)
    );
  }

  /** Some codes are Greek, and some only look so since a Greek keyboard has written them. */
  addCoupon(code: string): Observable<Cart> {
    const adding = this.kavApiCartsService.addCoupon(code);
    const latin = latinCode(code);
    const added = settleAsDone(adding, this.readCart(), (cart) => holdsCoupon(cart, code));
    if (latin === code.toUpperCase()) return added;
    return added.pipe(
      switchMap((cart) => {
        const coupon = cart.coupons.find((one) => isSameCode(one.code, code));
        return coupon?.appliedSuccessfully ? of(cart) : this.addCoupon(latin);
      }),
    );
  }

  /** Fails where another depot has been chosen since the cart was read: the server would change that one's. */
  private sendTo(cart: Cart, change: Observable<Cart>): Observable<Cart> {
    return defer(() => {
      const { openStoreId } = this.currentDepot;
      if (!this.scope.isSameCart({ storeId: openStoreId }, cart))
        throw new Error('The cart of another depot is open');
      return this.cartChanges.send(change);
    });
  }

  /** What has become an order already keeps its number. */
  renamePurchaseOrder(number: string, newNumber: string): Observable<Cart> {
    const placed = this.purchaseOrders.placed().map(({ purchaseOrderNumber }) => purchaseOrderNumber);
    return this.currentCart().pipe(
      map(({ items }) =>
        sendableLines(items)
          .filter(({ purchaseOrderNumber }) => !placed.includes(purchaseOrderNumber ?? ''))
          .map((line) => ({
            ...line,
            updatePurchaseOrderNumber: line.purchaseOrderNumber === number ? newNumber : '',
          })),
      ),
      switchMap((body) => this.kavApiCartsService.addLineItems({ isConsignment: false, body })),
      tap(() => this.purchaseOrders.renamed$.next()),
    );
  }
}
