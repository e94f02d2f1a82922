import { Service } from '@angular/core';
import { defer, Observable, tap } from 'rxjs';
import type { Cart } from '#app/api/carts/types';
import { StorageKey } from '#app/core/config/storage-key';

/** For the batch that follows an answer at once. Later, a colleague may have changed the cart on another device. */
const trustedFor = 50;

/** How often a tab of this browser has begun or ended a change. */
const readCount = (): number => Number(localStorage.getItem(StorageKey.cartChange));

/**
 * The cart as the server last answered it; screens may show an older one while changes are under way. New
 * quantities go out as the whole list of its lines, so from an old copy they would delete what others have added.
 */
@Service()
export class CartCopy {
  private latest?: Cart;
  private known = readCount();
  private renewedAt = 0;

  /** By another tab of this browser. */
  get isChanged(): boolean {
    return this.known !== readCount();
  }

  /** Nothing once another tab has changed the cart, or a colleague may have. */
  get cart(): Cart | undefined {
    const isOutdated = this.isChanged || Date.now() - this.renewedAt > trustedFor;
    return isOutdated ? undefined : this.latest;
  }

  /** A request for the cart leaves. */
  beginReading(): void {
    this.forget();
    this.known = readCount();
  }

  /** For a request that changes the cart: what other tabs read before its end may be old. */
  changing<T>(request: Observable<T>): Observable<T> {
    return defer(() => {
      this.latest = this.cart;
      this.known = readCount();
      this.count();
      return request.pipe(tap({ next: () => this.count(), error: () => this.count() }));
    });
  }

  renew(answer: Cart): void {
    this.latest = answer;
    this.renewedAt = Date.now();
  }

  /** The server may have the cart of another outlet or store open. */
  forget(): void {
    this.latest = undefined;
  }

  private count(): void {
    localStorage.setItem(StorageKey.cartChange, String(readCount() + 1));
    this.known++;
  }
}
