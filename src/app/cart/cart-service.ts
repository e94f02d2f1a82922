import { inject, Service } from '@angular/core';
import { Action, Store } from '@ngrx/store';
import {
  catchError,
  defer,
  filter,
  finalize,
  map,
  mergeMap,
  Observable,
  of,
  switchMap,
  tap,
  throwError,
} from 'rxjs';
import { KavApiCartsService } from '#app/api/carts/client';
import type { Cart, CartLineAddition, CartLineUpdate } from '#app/api/carts/types';
import { isAnswer } from '#app/api/lost-answer';
import { StorageKey } from '#app/core/config/storage-key';
import { LoaderService } from '#app/core/loader/loader-service';
import { AlertService } from '#app/core/messages/alert-service';
import { tellFailure } from '#app/core/messages/tell-failure';
import { OutletChoice } from '#app/core/session/outlet-choice';
import { GivenUp, stepKind, UnfinishedSteps } from '#app/core/session/unfinished-steps';
import { UnsentWork } from '#app/core/session/unsent-work';
import { isAppOnline } from '#app/core/settings/app-mode';
import { failureTo } from '#app/core/store/operators';
import { CartChanges } from './cart-changes';
import { CartQueue } from './cart-queue';
import { CartScope } from './cart-scope';
import { OfflineCarts } from './offline/offline-carts';
import { OrderCompletion } from './order-record/order-completion';
import { sendableLines } from './products-buffer/cart-lines';
import { type CartFilling, CartLinesService } from './products-buffer/cart-lines-service';
import { LateSaves } from './products-buffer/late-saves';
import { ProductsBuffer } from './products-buffer/products-buffer';
import { PurchaseOrderState } from './purchase-order-state';
import { cartFetched, cartPending } from './store/actions';
import { cartUpdate } from './store/offline-actions';
import { selectCart } from './store/selectors';
import type { CartItemChange } from './store/state';

interface Replacement {
  lines: readonly CartLineAddition[];
  /** Given back where the order can't be had. */
  before: readonly CartLineUpdate[];
}

const cartReplacement = stepKind<Replacement>('cart-replacement');

/** What screens and other areas do with the cart beyond the actions of its slice. */
@Service()
export class CartService {
  private readonly alertService = inject(AlertService);
  private readonly cartChanges = inject(CartChanges);
  private readonly cartLines = inject(CartLinesService);
  private readonly cartQueue = inject(CartQueue);
  private readonly kavApiCartsService = inject(KavApiCartsService);
  private readonly lateSaves = inject(LateSaves);
  private readonly loaderService = inject(LoaderService);
  private readonly offlineCarts = inject(OfflineCarts);
  private readonly orderCompletion = inject(OrderCompletion);
  private readonly outletChoice = inject(OutletChoice);
  private readonly productsBuffer = inject(ProductsBuffer);
  private readonly purchaseOrders = inject(PurchaseOrderState);
  private readonly scope = inject(CartScope);
  private readonly steps = inject(UnfinishedSteps);
  private readonly store = inject(Store);
  private readonly unsentWork = inject(UnsentWork);
  private readonly cart = this.store.selectSignal(selectCart);

  private changes = 0;

  /** So many have not become what the user wanted, and the screen shows the cart without them again. */
  failedChanges = 0;

  constructor() {
    this.steps.register(cartReplacement, (replacement, cart) => this.endReplacement(replacement, cart));
  }

  /** The server has taken all that the user has done to the cart. */
  get isSettled(): boolean {
    return !this.changes && this.productsBuffer.isEmpty;
  }

  /** Goes on with the changes that an earlier page has left unsent. */
  manageProductsBuffer(): void {
    this.productsBuffer.add();
  }

  /** Brings these quantities into the cart at once, for example those of a promotion. */
  processProducts(changes: readonly CartItemChange[], isConsignment?: boolean): void {
    if (isAppOnline()) this.productsBuffer.addAtOnce(changes, isConsignment);
    else this.store.dispatch(cartUpdate(this.offlineCarts.take(changes)));
  }

  /** Removes all lines but these. */
  removeSelectedItemsCart(kept: readonly CartItemChange[]): void {
    const { isSameLine } = this.scope;
    const isKept = (line: CartItemChange) => kept.some((other) => isSameLine(other, line));
    const lines = sendableLines(this.cart().items);
    this.processProducts(lines.filter((line) => !isKept(line)).map((line) => ({ ...line, quantity: 0 })));
  }

  /**
   * Null without the network, when no cart is kept on this device, and on a page that still names the last outlet, where
   * the next one's would pass for its own.
   */
  getCart(): Observable<Cart | null> {
    const reading = defer(() => (this.outletChoice.isPageBehind ? of(null) : this.readCart()));
    return defer(() => (isAppOnline() ? this.cartQueue.send(reading) : of(this.offlineCarts.read())));
  }

  /**
   * A turn for every other request that changes or orders the cart: it goes after the quantities that were changed
   * before, and fails when those have not arrived. The request itself asks `CartLinesService` or the API's client.
   */
  afterPendingChanges<T>(request: Observable<T>): Observable<T> {
    const change = this.orderCompletion.finish().pipe(
      switchMap(() => {
        if (this.productsBuffer.isBehind) throw new Error('Earlier changes wait');
        this.lateSaves.forget(this.cart());
        return request;
      }),
    );
    return defer(() => {
      this.changes++;
      this.productsBuffer.send();
      return this.cartQueue.send(this.cartChanges.send(change)).pipe(
        tap({ error: () => this.failedChanges++ }),
        finalize(() => this.changes--),
      );
    });
  }

  /** A change that a side effect asks for. After a failure the cart is read again: the server may have done a part. */
  changeCart<T>(request: Observable<T>, toActions: (answer: T) => Action[]): Observable<Action> {
    return this.afterPendingChanges(request).pipe(
      mergeMap(toActions),
      tellFailure(this.alertService),
      failureTo(() => cartPending()),
    );
  }

  /** Puts lines into the cart, in place of its own or beside them. */
  takeLines(
    lines: readonly CartLineAddition[],
    replacesCart: boolean,
    isForEmptyCart = false,
  ): Observable<Cart> {
    const taking = replacesCart
      ? this.cartLines.replace(lines)
      : this.cartLines.add({ lines, isForEmptyCart });
    return this.showResult(taking);
  }

  /** An uploaded order stands alone in the cart. */
  takeUpload(lines: readonly CartLineAddition[], replacesCart: boolean): Observable<Cart> {
    if (replacesCart) return this.showResult(this.replaceBy({ lines }));
    // Before the answer, which may be lost.
    this.forgetPurchaseOrders();
    return this.takeLines(lines, false);
  }

  /** The purchase orders of an upload may bear the numbers of earlier ones, and have nothing else from them. */
  private forgetPurchaseOrders(): void {
    this.purchaseOrders.placed.set([]);
    localStorage.removeItem(StorageKey.purchaseOrders);
  }

  /** Part of a request that changes the cart: empties it for what takes its place, if anything does. */
  replaceBy(order: CartFilling): Observable<Cart> {
    const { lines } = order;
    return this.cartLines.currentCart().pipe(
      switchMap((cart) => {
        this.lateSaves.forget(cart);
        const replacement = { lines, before: sendableLines(cart.items) };
        const replacing = this.kavApiCartsService.removeAllLineItems().pipe(
          switchMap((emptied) =>
            lines.length ? this.cartLines.fill(sendableLines(emptied.items), order) : of(emptied),
          ),
          catchError((error: unknown) =>
            isAnswer(error) ? throwError(() => error) : this.cartLines.replaceLate(cart, lines),
          ),
        );
        return this.steps.during(cartReplacement, cart, replacement, this.orGiveBack(replacement, replacing));
      }),
    );
  }

  /**
   * The page was closed meanwhile. What somebody has put into the cart since is newer, perhaps its own last request; the
   * ones before that may still arrive.
   */
  private endReplacement(replacement: Replacement, cart: Cart): Observable<Cart> {
    const { lines, before } = replacement;
    const isOpen = !cart.items.length || this.cartLines.holdsOnly(cart, before);
    const kept = of(cart).pipe(tap(() => this.lateSaves.expectReplacement(cart)));
    return this.orGiveBack(replacement, isOpen ? this.cartLines.replaceLate(cart, lines) : kept);
  }

  private orGiveBack({ lines, before }: Replacement, replacing: Observable<Cart>): Observable<Cart> {
    return replacing.pipe(
      tap(() => this.forgetPurchaseOrders()),
      catchError((cause: unknown) => {
        if (!isAnswer(cause)) throw cause;
        // The customer gave up his cart for the order, not for an empty one.
        if (lines.length) this.processProducts(before);
        throw new GivenUp('The cart gets its lines back', { cause });
      }),
    );
  }

  /** Also when the lines of the last order are still in it. */
  private readCart(): Observable<Cart> {
    return this.orderCompletion.finish().pipe(
      catchError(() => of(null)),
      switchMap((cart) => (cart ? of(cart) : this.cartLines.readCart())),
      map((cart) => this.orderCompletion.shown(cart)),
    );
  }

  private showResult(request: Observable<Cart>): Observable<Cart> {
    return this.afterPendingChanges(request).pipe(
      tap({
        next: (cart) => this.store.dispatch(cartFetched(cart)),
        // The server may have done it all the same.
        error: () => this.store.dispatch(cartPending()),
      }),
    );
  }

  /**
   * Turns the server to the cart of another outlet, once this one has all changes. Ends without a value when the
   * user would rather stay, and fails when the server has not done it.
   */
  switchOutlet(outletId: string): Observable<unknown> {
    const choice = this.outletChoice.choose(outletId).pipe(
      tap({
        next: () => this.productsBuffer.leave(),
        error: () => this.store.dispatch(cartPending()),
      }),
    );
    return this.unsentWork.mayLeave().pipe(
      filter(Boolean),
      // The choice may have to wait for its turn, and what was changed meanwhile would be lost.
      switchMap(() => this.loaderService.covered(this.cartQueue.send(this.cartChanges.send(choice)))),
    );
  }
}
