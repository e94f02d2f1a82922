import { HttpErrorResponse } from '@angular/common/http';
import { DestroyRef, inject, Service } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Action, Store } from '@ngrx/store';
import {
  catchError,
  defer,
  EMPTY,
  fromEvent,
  Observable,
  of,
  Subject,
  switchMap,
  takeUntil,
  tap,
  throwError,
} from 'rxjs';
import type { Cart, CartLineUpdate } from '#app/api/carts/types';
import { isRefused } from '#app/api/lost-answer';
import { StorageKey } from '#app/core/config/storage-key';
import { AlertService } from '#app/core/messages/alert-service';
import { sayFailed } from '#app/core/messages/tell-failure';
import { isSignedIn } from '#app/core/session/signed-in';
import { isAppOnline } from '#app/core/settings/app-mode';
import { CartChanges } from '../cart-changes';
import { CartQueue } from '../cart-queue';
import { CartScope } from '../cart-scope';
import { LineNews } from '../line-news';
import { OrderCompletion } from '../order-record/order-completion';
import { OrderRecords } from '../order-record/order-records';
import * as cart from '../store/actions';
import type { CartChangesBuffer, CartItemChange } from '../store/state';
import { addChange, emptyBuffer, lastChanges, withoutSent } from './buffered-changes';
import { CartLinesService } from './cart-lines-service';
import { isEarly } from './early-changes';
import { keepChanges, readChanges } from './kept-changes';
import { LateSaves } from './late-saves';

/** After the last change of a burst. */
const pause = 500;
const firstRetry = 1000;
const longestRetry = 30_000;
const quietFailures = 3;
const withoutNetwork = () => throwError(() => new Error('The user works without the network'));

/**
 * Brings new quantities to the server: a burst of changes in one batch, one batch at a time. What has not
 * arrived is sent again, after a reload too; of two changes of one line the later one counts.
 *
 * A batch waits for its turn (`CartQueue`), reads the server's cart, writes the changes into its list
 * of lines (`CartLinesService`) and sends that. The answer goes to the slice once nothing more waits.
 */
@Service()
export class ProductsBuffer {
  private readonly alertService = inject(AlertService);
  private readonly cartChanges = inject(CartChanges);
  private readonly cartLines = inject(CartLinesService);
  private readonly cartQueue = inject(CartQueue);
  private readonly lateSaves = inject(LateSaves);
  private readonly lineNews = inject(LineNews);
  private readonly orderCompletion = inject(OrderCompletion);
  private readonly orderRecords = inject(OrderRecords);
  private readonly scope = inject(CartScope);
  private readonly store = inject(Store);

  private isConsignment?: boolean;
  private failures = 0;
  private timer?: ReturnType<typeof setTimeout>;
  private readonly stopped = new Subject<void>();
  /** Others have changed these lines first. Told before the cart shows it, the next page would end the message. */
  private overtaken: readonly CartItemChange[] = [];

  /** Changes were sent and have not arrived, so the server's cart is not what the user wants. */
  isBehind = false;

  /** The slice holds a copy for screens. */
  private get buffer(): CartChangesBuffer {
    return readChanges();
  }

  get isEmpty(): boolean {
    return !this.buffer.pending.length && !this.buffer.processing.length;
  }

  /** All that has not arrived. */
  get unsent(): CartItemChange[] {
    const { processing, pending } = this.buffer;
    return lastChanges([...processing, ...pending], this.scope.isSameLine);
  }

  constructor() {
    inject(DestroyRef).onDestroy(() => this.stop());
    fromEvent(window, 'online')
      .pipe(takeUntilDestroyed())
      .subscribe(() => this.sendAgain());
  }

  /** What an earlier page has left unsent, for the slice. */
  left(): Observable<Action> {
    return this.isEmpty ? EMPTY : of(this.kept());
  }

  /** For the slice, as another tab has written it. */
  kept(): Action {
    return cart.cartAddPendingChanges(this.buffer);
  }

  /** Made by a user who sees what the cart holds. */
  change(change: CartItemChange): void {
    const completed = this.cartLines.completeSeen(change);
    this.lineNews.forget([completed]);
    this.overtaken = this.overtaken.filter((line) => !this.scope.isSameLine(line, completed));
    this.add(completed);
  }

  /** Without changes, it goes on with those that an earlier page has left. */
  add(...changes: CartItemChange[]): void {
    const { buffer } = this;
    const changed = changes.reduce((all, change) => addChange(all, change, this.scope.isSameLine), buffer);
    if (!changes.length && this.isEmpty) return;
    const newest = changed.pending[buffer.pending.length];
    if (newest) localStorage.setItem(StorageKey.latestCart, String(newest.quantity));
    this.failures = 0;
    // What was said of the last try is over.
    if (changes.length) this.alertService.withdraw('shared.errors.request-failed');
    this.keep(changed, cart.cartAddPendingChanges);
    this.sendAfter(pause);
  }

  /** These changes go out without a wait for more. */
  addAtOnce(changes: readonly CartItemChange[], isConsignment?: boolean): void {
    this.add(...changes.map((change) => this.cartLines.complete(change)));
    this.isConsignment = isConsignment;
    this.send();
  }

  /** Sends what another tab has left, unless this one is about to send anyway, or has found the session over. */
  adopt(): void {
    const isIdle = this.timer === undefined && !this.isBehind;
    if (!this.isEmpty && isIdle && isAppOnline()) this.send();
  }

  send(): void {
    this.clearTimer();
    this.cartQueue
      .send(defer(() => this.nextBatch()))
      .pipe(takeUntil(this.stopped))
      .subscribe({
        next: (answer) => this.publish(answer),
        error: (error: unknown) => this.recover(error),
      });
  }

  /** The slice has a new cart. */
  settle(latest: Cart): void {
    // Without the network it is the one of this device.
    if (isAppOnline()) {
      // What was ordered may still stand in the server's cart, though no screen shows it.
      if (this.orderRecords.findPlaced(latest).length) this.lateSaves.forget(latest);
      else this.lateSaves.learn(latest);
      this.countFrom(latest);
    }
    if (this.isEmpty) this.isBehind = false;
    // It knows all that was sent. Another tab may have sent what the slice still shows as under way.
    const buffer = { ...this.buffer, changedItems: [] };
    if (this.buffer.changedItems.length) keepChanges(buffer);
    this.store.dispatch(cart.cartClearChangedItems(buffer));
  }

  /** The server's cart is known, and with it what was chosen before. */
  countFrom(known: Cart): void {
    const { buffer } = this;
    if (!buffer.pending.some(isEarly)) return;
    const pending = this.cartLines.countedFrom(known, buffer.pending);
    keepChanges({ ...buffer, pending });
  }

  /**
   * A late save has undone these lines, perhaps of a cart that no screen shows yet. What waits already is newer. A
   * colleague who wanted the same quantities looks just like it, so the customer has the last word.
   */
  repeat(lines: readonly CartItemChange[]): void {
    const repeated = lines.map((line) => this.cartLines.complete(line));
    const pending = lastChanges([...repeated, ...this.unsent], this.scope.isSameLine);
    this.keep({ ...this.buffer, pending, processing: [] }, cart.cartAddPendingChanges);
    this.alertService.say('error', 'cart.put-back', {
      isKept: true,
      link: { path: '/cart', text: 'cart.to-basket' },
    });
    this.sendAfter(pause);
  }

  /** The network is left. What has not arrived waits, together with what is changed meanwhile. */
  pause(): void {
    this.clearTimer();
    this.stopped.next();
    this.keep({ ...emptyBuffer, pending: this.unsent }, cart.cartAddPendingChanges);
  }

  /** Notes changes made without the network, for the time when it is back. */
  note(changes: readonly CartItemChange[]): void {
    const completed = changes.map((change) => this.cartLines.complete(change));
    const pending = lastChanges([...this.buffer.pending, ...completed], this.scope.isSameLine);
    this.keep({ ...this.buffer, pending }, cart.cartAddPendingChanges);
  }

  /** Without the network: the server need not hear of these lines. */
  drop(lines: readonly CartLineUpdate[]): void {
    const isLeft = (change: CartItemChange) => !lines.some((line) => this.scope.isSameLine(line, change));
    this.keep({ ...emptyBuffer, pending: this.unsent.filter(isLeft) }, cart.cartAddPendingChanges);
  }

  /** The server has turned to the cart of another outlet. */
  leave(): void {
    if (!this.isEmpty) sayFailed(this.alertService);
    this.forget();
  }

  /** The cart is empty, and nothing that was under way may fill it. */
  forget(): void {
    this.stop();
    this.keep(emptyBuffer, cart.cartClearProcessChanges);
  }

  /** Without the network the server has yet to hear of what was taken out before. */
  forgetAdditions(): void {
    const removals = this.unsent.filter(({ quantity }) => !quantity);
    this.forget();
    this.note(removals);
  }

  /** The user leaves. What is stored stays for the same user. */
  stop(): void {
    this.clearTimer();
    this.stopped.next();
    this.isBehind = false;
    this.isConsignment = undefined;
    this.overtaken = [];
  }

  /** The network is back, while the pauses have grown long. */
  private sendAgain(): void {
    this.failures = 0;
    if (this.timer !== undefined) this.send();
  }

  private sendAfter(wait: number): void {
    this.clearTimer();
    this.timer = setTimeout(() => this.send(), wait);
  }

  private clearTimer(): void {
    clearTimeout(this.timer);
    this.timer = undefined;
  }

  private nextBatch(): Observable<Cart> {
    if (this.isEmpty && !this.isBehind) return EMPTY;
    if (!isAppOnline()) return withoutNetwork();
    return this.orderCompletion.finish().pipe(
      switchMap((cart) => this.cartLines.currentCart(cart)),
      switchMap((current) => this.sendBatch(current)),
    );
  }

  private sendBatch(current: Cart): Observable<Cart> {
    // Perhaps only since the cart was asked for.
    if (!isAppOnline()) return withoutNetwork();
    const { buffer, isConsignment } = this;
    const processing = this.changesFor(current).map((change) => ({ ...change, wasNeverSent: false }));
    const changedItems = lastChanges([...buffer.changedItems, ...processing], this.scope.isSameLine);
    this.keep({ pending: [], processing, changedItems }, cart.cartMovePendingToProcessChanges);
    // Another tab may have sent them, or others have overtaken them. No other tab may go on showing them.
    if (!processing.length) return this.cartChanges.send(of(current));
    this.isConsignment = undefined;
    return this.cartLines.change(current, processing, isConsignment).pipe(
      tap({
        next: ({ items }) => {
          const left = withoutSent(this.buffer, processing, items, this.scope.isSameLine);
          this.keep(left, cart.cartClearProcessChanges);
        },
        error: () => (this.isConsignment ??= isConsignment),
      }),
      catchError((error: unknown) => {
        if (!isRefused(error)) return throwError(() => error);
        this.giveUp(error);
        return EMPTY;
      }),
    );
  }

  /** The unsent ones that this cart takes. The user hears of the others. */
  private changesFor(current: Cart): CartItemChange[] {
    const { cartLines, unsent } = this;
    const own = cartLines.countedFrom(current, unsent).filter((change) => cartLines.isFor(change, current));
    if (own.length < unsent.length) sayFailed(this.alertService);
    const taken = own.filter((change) => cartLines.isTaken(change, current));
    if (taken.length < own.length) this.alertService.say('error', 'cart.errors.comes-from-file');
    const overtaken = taken.filter((change) => cartLines.isOvertaken(change, current));
    this.overtaken = [...this.overtaken, ...overtaken];
    return taken.filter((change) => !overtaken.includes(change));
  }

  private publish(answer: Cart): void {
    this.alertService.withdraw('cart.errors.changes-waiting');
    this.failures = 0;
    this.isBehind = false;
    if (this.buffer.pending.length) {
      // The answer does not know them yet, and screens would jump back.
      this.send();
      return;
    }
    for (const action of [cart.cartFetched(answer), cart.cartRecommendedProducts()]) {
      this.store.dispatch(action);
    }
    const overtaken = this.overtaken.filter((change) => this.cartLines.isFor(change, answer));
    if (overtaken.length) this.lineNews.tell(overtaken);
    this.overtaken = [];
  }

  private recover(error: unknown): void {
    const status = error instanceof HttpErrorResponse ? error.status : 0;
    this.isBehind = true;
    this.keep({ ...this.buffer, pending: this.unsent, processing: [] }, cart.cartAddPendingChanges);
    this.store.dispatch(cart.cartChangeFailed());
    // The session is over. The same user finds the changes again.
    if (status === 401 && !isSignedIn()) return;
    // Nothing is tried for a user who works without the network.
    if (this.failures === quietFailures && isAppOnline())
      this.alertService.say('error', 'cart.errors.changes-waiting');
    this.sendAfter(Math.min(firstRetry * 2 ** this.failures, longestRetry));
    this.failures++;
  }

  /** Sent again and again, the lines would hold up all later changes. */
  private giveUp(error: unknown): void {
    this.isBehind = true;
    this.isConsignment = undefined;
    this.keep({ ...emptyBuffer, pending: this.buffer.pending }, cart.cartClearProcessChanges);
    sayFailed(this.alertService, error);
    this.store.dispatch(cart.cartPending());
    this.send();
  }

  private keep(buffer: CartChangesBuffer, toAction: (buffer: CartChangesBuffer) => Action): void {
    keepChanges(buffer);
    this.store.dispatch(toAction(buffer));
  }
}
