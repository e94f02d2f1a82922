import { HttpErrorResponse } from '@angular/common/http';
import { inject, Service } from '@angular/core';
import { Action, Store } from '@ngrx/store';
import { defer, EMPTY, Observable, Subject, switchMap, takeUntil, tap, throwError } from 'rxjs';
import type { Cart, LineItem } from '#app/api/carts/types';
import { catalogSynchronized, emptiesCatalogSynchronized } from '#app/catalog/index';
import { StorageKey } from '#app/core/config/storage-key';
import { isAppOnline } from '#app/core/settings/app-mode';
import { readJson, StorageService } from '#app/core/storage/storage-service';
import { insightsSyncronied, popularProductsSynchronized } from '#app/home/index';
import { AlertService } from '#app/ui/alert/alert-service';
import { CartCopy } from '../cart-copy';
import { CartQueue } from '../cart-queue';
import * as cart from '../store/actions';
import type { CartChangesBuffer, CartItemChange } from '../store/state';
import { latestCartChange } from '../tab-activity';
import { addChange, beginBatch, emptyBuffer, takeBatchBack } from './buffered-changes';
import { CartLinesService } from './cart-lines-service';

/** After the last change of a burst. */
const pause = 500;
const firstRetry = 1000;
const longestRetry = 30_000;
const quietFailures = 3;
/** The server has understood the lines and does not want them. */
const refusals = [400, 404, 422];

/**
 * Brings new quantities to the server: a burst of changes in one batch, one batch at a time. What has not
 * arrived is sent again, after a reload too; of two changes of one line the later one counts.
 */
@Service()
export class ProductsBuffer {
  private readonly alertService = inject(AlertService);
  private readonly cartCopy = inject(CartCopy);
  private readonly cartLines = inject(CartLinesService);
  private readonly cartQueue = inject(CartQueue);
  private readonly storageService = inject(StorageService);
  private readonly store = inject(Store);

  /** The slice holds a copy for screens. It comes late while another action is being handled. */
  private buffer = emptyBuffer;
  private cart?: Pick<Cart, 'id' | 'outletId'>;
  private isResumed = false;
  private isConsignment?: boolean;
  private failures = 0;
  private timer?: ReturnType<typeof setTimeout>;
  private readonly stopped = new Subject<void>();

  /** Some changes have not arrived, so the server's cart is not what the user wants. */
  isBehind = false;

  /** Without changes, it goes on with those that an earlier page has left. */
  add(...changes: CartItemChange[]): void {
    this.resume();
    const waiting = this.buffer.pending.length;
    const buffer = changes.reduce(
      (all, change) => addChange(all, this.cartLines.complete(change), this.cartLines.isSameLine),
      this.buffer,
    );
    if (!buffer.pending.length) return;
    const newest = buffer.pending[waiting];
    if (newest) localStorage.setItem(latestCartChange, String(newest.quantity));
    this.failures = 0;
    this.keep(buffer, cart.cartAddPendingChanges);
    this.sendAfter(pause);
  }

  /** Does not wait for more changes. */
  addAtOnce(changes: readonly CartItemChange[], isConsignment?: boolean): void {
    this.add(...changes);
    this.isConsignment = isConsignment;
    this.send();
  }

  send(): void {
    this.resume();
    clearTimeout(this.timer);
    this.cartQueue
      .send(defer(() => this.nextBatch()))
      .pipe(takeUntil(this.stopped))
      .subscribe({
        next: (answer) => this.publish(answer),
        error: (error: unknown) => this.recover(error),
      });
  }

  /** The slice has a new cart, which knows all that was sent. Sent once more, it would undo what came after it. */
  settle(news: Cart): void {
    this.cartCopy.renew();
    if (this.isOther(news)) {
      const isSameOutlet = news.outletId === this.cart?.outletId;
      this.leave((change) => isSameOutlet && this.cartLines.isFor(change, news));
    }
    this.cart = news;
    const { changedItems, pending, processing } = this.buffer;
    if (!pending.length) this.isBehind = false;
    if (changedItems.length) {
      this.keep({ ...this.buffer, changedItems: processing }, cart.cartClearChangedItems);
    }
  }

  /** The user goes on to another cart, and takes along only what was changed for that one. */
  leave(isForNext: (change: CartItemChange) => boolean = () => false): void {
    this.resume();
    const { pending } = this.buffer;
    const kept = pending.filter(isForNext);
    if (kept.length < pending.length) this.tellFailure();
    this.forget();
    this.add(...kept);
  }

  /**
   * The network is left, and these lines go on on this device with what was changed of them. Products that
   * would be new in the cart wait until the network is back.
   */
  applyTo(lines: readonly LineItem[]): LineItem[] {
    this.resume();
    clearTimeout(this.timer);
    this.stopped.next();
    const { isSameLine } = this.cartLines;
    const { changedItems } = beginBatch(takeBatchBack(this.buffer, isSameLine), isSameLine);
    const changeOf = (line: LineItem) => changedItems.find((change) => isSameLine(change, line)) ?? line;
    const isNew = (change: CartItemChange) => !lines.some((line) => isSameLine(change, line));
    this.keep({ ...emptyBuffer, pending: changedItems.filter(isNew) }, cart.cartAddPendingChanges);
    return lines
      .map((line) => ({ ...line, quantity: changeOf(line).quantity }))
      .filter(({ quantity }) => quantity > 0);
  }

  /** The cart is empty, and nothing that was under way may fill it. */
  forget(): void {
    this.stop();
    this.isResumed = true;
    this.keep(emptyBuffer, cart.cartClearProcessChanges);
  }

  /** The user leaves. What is stored stays for the same user. */
  stop(): void {
    clearTimeout(this.timer);
    this.stopped.next();
    this.buffer = emptyBuffer;
    this.cart = undefined;
    this.isBehind = false;
    this.isResumed = false;
    this.isConsignment = undefined;
  }

  private resume(): void {
    if (this.isResumed) return;
    this.isResumed = true;
    const left = readJson<CartChangesBuffer>(StorageKey.productsBuffer);
    if (!left) return;
    const { pending } = takeBatchBack(left, this.cartLines.isSameLine);
    this.buffer = { ...emptyBuffer, pending: pending.map((change) => this.cartLines.complete(change)) };
  }

  private sendAfter(wait: number): void {
    clearTimeout(this.timer);
    this.timer = setTimeout(() => this.send(), wait);
  }

  /** The server may have another cart open than the one that was changed here. */
  private isOther({ id }: Cart): boolean {
    return Boolean(this.cart?.id) && id !== this.cart?.id;
  }

  private nextBatch(): Observable<Cart> {
    if (!this.buffer.pending.length) return EMPTY;
    if (!isAppOnline()) return throwError(() => new Error('The user works without the network'));
    return this.cartLines.currentCart().pipe(
      switchMap((current) => {
        if (!this.isOther(current)) return this.sendBatch(current);
        this.show(current);
        return EMPTY;
      }),
    );
  }

  private sendBatch(current: Cart): Observable<Cart> {
    const { isConsignment } = this;
    this.isConsignment = undefined;
    this.keep(beginBatch(this.buffer, this.cartLines.isSameLine), cart.cartMovePendingToProcessChanges);
    return this.cartLines
      .change(current, this.buffer.changedItems, isConsignment)
      .pipe(tap({ error: () => (this.isConsignment ??= isConsignment) }));
  }

  private publish(answer: Cart): void {
    if (this.failures > quietFailures) this.alertService.reset();
    this.failures = 0;
    this.isBehind = false;
    this.keep({ ...this.buffer, processing: [] }, cart.cartClearProcessChanges);
    if (this.buffer.pending.length) {
      // The answer does not know them yet, and screens would jump back.
      this.send();
      return;
    }
    this.show(answer);
  }

  private show(news: Cart): void {
    for (const action of [
      cart.cartFetched(news),
      catalogSynchronized(),
      emptiesCatalogSynchronized(),
      insightsSyncronied(),
      popularProductsSynchronized(),
      cart.cartRecommendedProducts(),
    ]) {
      this.store.dispatch(action);
    }
  }

  private recover(error: unknown): void {
    const status = error instanceof HttpErrorResponse ? error.status : 0;
    this.isBehind = true;
    if (refusals.includes(status)) {
      this.giveUp();
      return;
    }
    this.keep(takeBatchBack(this.buffer, this.cartLines.isSameLine), cart.cartAddPendingChanges);
    this.store.dispatch(cart.cartChangeFailed());
    // The session is over. The same user finds the changes again.
    if (status === 401 && !localStorage.getItem(StorageKey.bearerToken)) return;
    if (this.failures === quietFailures) this.alertService.error(null, false, 'cart.errors.changes-waiting');
    this.sendAfter(Math.min(firstRetry * 2 ** this.failures, longestRetry));
    this.failures++;
  }

  /** Sent again and again, the lines would hold up all later changes. */
  private giveUp(): void {
    this.isConsignment = undefined;
    this.keep({ ...this.buffer, processing: [], changedItems: [] }, cart.cartClearProcessChanges);
    this.tellFailure();
    this.store.dispatch(cart.cartPending());
    this.send();
  }

  private tellFailure(): void {
    this.alertService.error(null, false, 'shared.errors.request-failed');
  }

  private keep(buffer: CartChangesBuffer, toAction: (buffer: CartChangesBuffer) => Action): void {
    this.buffer = buffer;
    this.store.dispatch(toAction(buffer));
    this.storageService.setItem(StorageKey.productsBuffer, buffer);
  }
}
