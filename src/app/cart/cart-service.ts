import { inject, Service } from '@angular/core';
import { Action } from '@ngrx/store';
import { defer, mergeMap, Observable, of } from 'rxjs';
import { KavApiCartsService } from '#app/api/carts/client';
import type { Cart } from '#app/api/carts/types';
import { StorageKey } from '#app/core/config/storage-key';
import { isAppOnline } from '#app/core/settings/app-mode';
import { readJson } from '#app/core/storage/storage-service';
import { failureTo } from '#app/core/store/operators';
import { AlertService } from '#app/ui/alert/alert-service';
import { tellFailure } from '#app/ui/alert/tell-failure';
import { CartQueue } from './cart-queue';
import { ProductsBuffer } from './products-buffer/products-buffer';
import { cartPending } from './store/actions';
import type { CartItemChange } from './store/state';

/** What screens and other areas do with the cart beyond the actions of its slice. */
@Service()
export class CartService {
  private readonly alertService = inject(AlertService);
  private readonly cartQueue = inject(CartQueue);
  private readonly kavApiCartsService = inject(KavApiCartsService);
  private readonly productsBuffer = inject(ProductsBuffer);

  /** Takes a new quantity. Without one, it goes on with the changes that an earlier page has left unsent. */
  manageProductsBuffer(change?: CartItemChange): void {
    this.productsBuffer.add(...(change ? [change] : []));
  }

  /** Brings these quantities to the server at once, for example those of a promotion. */
  processProducts(changes: readonly CartItemChange[], isConsignment?: boolean): void {
    this.productsBuffer.addAtOnce(changes, isConsignment);
  }

  /** Null without the network, when no cart is kept on this device. */
  getCart(): Observable<Cart | null> {
    return defer(() =>
      isAppOnline()
        ? this.cartQueue.send(this.kavApiCartsService.getCart())
        : of(readJson<Cart>(StorageKey.offlineCart)),
    );
  }

  /** For every other request that changes the cart: it goes after the quantities that were changed before. */
  inTurn<T>(request: Observable<T>): Observable<T> {
    return defer(() => {
      this.productsBuffer.send();
      return this.cartQueue.send(request);
    });
  }

  /** The same for side effects. After a failure the cart is read again: the server may have done a part. */
  change<T>(request: Observable<T>, toActions: (answer: T) => Action[]): Observable<Action> {
    return this.inTurn(request).pipe(
      mergeMap(toActions),
      tellFailure(this.alertService),
      failureTo(() => cartPending()),
    );
  }
}
