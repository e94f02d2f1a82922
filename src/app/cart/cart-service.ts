import { inject, Service } from '@angular/core';
import { Action, Store } from '@ngrx/store';
import { BehaviorSubject, defer, mergeMap, Observable, of, Subject, switchMap, tap, throwError } from 'rxjs';
import { KavApiCartsService } from '#app/api/carts/client';
import type { Cart } from '#app/api/carts/types';
import { selectOfflineProducts } from '#app/catalog/index';
import { StorageKey } from '#app/core/config/storage-key';
import { isAppOnline } from '#app/core/settings/app-mode';
import { readJson } from '#app/core/storage/storage-service';
import { failureTo } from '#app/core/store/operators';
import { StoreService } from '#app/core/store/store-service';
import { AlertService } from '#app/ui/alert/alert-service';
import { tellFailure } from '#app/ui/alert/tell-failure';
import { CartCopy } from './cart-copy';
import { CartQueue } from './cart-queue';
import { sendableLines } from './products-buffer/cart-lines';
import { CartLinesService } from './products-buffer/cart-lines-service';
import { ProductsBuffer } from './products-buffer/products-buffer';
import { cartPending } from './store/actions';
import { cartOfflineRemoveItem } from './store/offline-actions';
import { selectCart } from './store/selectors';
import type { CartItemChange } from './store/state';

/** What screens and other areas do with the cart beyond the actions of its slice. */
@Service()
export class CartService {
  private readonly alertService = inject(AlertService);
  private readonly cartCopy = inject(CartCopy);
  private readonly cartLines = inject(CartLinesService);
  private readonly cartQueue = inject(CartQueue);
  private readonly kavApiCartsService = inject(KavApiCartsService);
  private readonly productsBuffer = inject(ProductsBuffer);
  private readonly store = inject(Store);
  private readonly storeService = inject(StoreService);

  /** An order has been kept as a template. */
  readonly orderSaved = new Subject<boolean>();
  /** False asks the page to show why the cart cannot be ordered. */
  readonly cartIsValid$ = new BehaviorSubject(true);

  /** Takes a new quantity. Without one, it goes on with the changes that an earlier page has left unsent. */
  manageProductsBuffer(change?: CartItemChange): void {
    this.productsBuffer.add(...(change ? [change] : []));
  }

  /** Brings these quantities to the server at once, for example those of a promotion. */
  processProducts(changes: readonly CartItemChange[], isConsignment?: boolean): void {
    this.productsBuffer.addAtOnce(changes, isConsignment);
  }

  /** Removes all lines but these. */
  removeSelectedItemsCart(kept: readonly CartItemChange[]): void {
    const isKept = ({ productId, storeId }: CartItemChange) =>
      kept.some((line) => line.productId === productId && (line.storeId ?? storeId) === storeId);
    const lines = sendableLines(this.storeService.getSelector(selectCart).items);
    this.processProducts(lines.filter((line) => !isKept(line)).map((line) => ({ ...line, quantity: 0 })));
  }

  /** Null without the network, when no cart is kept on this device. */
  getCart(): Observable<Cart | null> {
    return defer(() =>
      isAppOnline()
        ? this.cartQueue.send(this.cartLines.readCart())
        : of(readJson<Cart>(StorageKey.offlineCart)),
    );
  }

  /** Brings the cart that was kept on this device to the server. Without one, it only reads the server's. */
  sendOfflineOnlineProducts(): Observable<Cart> {
    return this.sendChange(defer(() => this.bringOfflineCart(readJson<Cart>(StorageKey.offlineCart))));
  }

  /** Without the network only what the offline catalogue knows can be ordered. */
  keepOfflineCartLineItems(): void {
    const products = this.storeService.getSelector(selectOfflineProducts);
    // Not loaded yet, it would cost the user the whole cart.
    if (!products.length) return;
    const ids = products.flatMap(({ id, unitsOfMeasure = [] }) => [
      id,
      ...unitsOfMeasure.map((unit) => unit.id),
    ]);
    for (const { productId } of this.storeService.getSelector(selectCart).items) {
      if (!ids.includes(productId)) this.store.dispatch(cartOfflineRemoveItem({ id: productId }));
    }
  }

  /**
   * For every other request that changes or orders the cart: it goes after the quantities that were changed
   * before, and fails when those have not arrived.
   */
  inTurn<T>(request: Observable<T>): Observable<T> {
    // An order empties the cart, also when its answer is lost.
    const forget = () => this.cartCopy.forget();
    return this.afterChanges(
      defer(() =>
        this.productsBuffer.isBehind
          ? throwError(() => new Error('Earlier changes wait'))
          : request.pipe(tap({ next: forget, error: forget })),
      ),
    );
  }

  /** The same for side effects. After a failure the cart is read again: the server may have done a part. */
  change<T>(request: Observable<T>, toActions: (answer: T) => Action[]): Observable<Action> {
    return this.inTurn(request).pipe(
      mergeMap(toActions),
      tellFailure(this.alertService),
      failureTo(() => cartPending()),
    );
  }

  /** For the request by which the server turns to the cart of another outlet. */
  leaveWith<T>(request: Observable<T>): Observable<T> {
    return this.afterChanges(request.pipe(tap(() => this.productsBuffer.leave())));
  }

  private afterChanges<T>(request: Observable<T>): Observable<T> {
    return defer(() => {
      this.productsBuffer.send();
      return this.sendChange(request);
    });
  }

  private sendChange<T>(request: Observable<T>): Observable<T> {
    return this.cartQueue.send(this.cartCopy.changing(request));
  }

  private bringOfflineCart(kept: Cart | null): Observable<Cart> {
    if (!kept) return this.kavApiCartsService.getCart();
    const lines = sendableLines(kept.items);
    // One that was begun without the server's lines must not replace them.
    const sending = kept.id
      ? this.kavApiCartsService.replaceLineItems({ body: lines })
      : this.cartLines.readCart().pipe(switchMap((cart) => this.cartLines.change(cart, lines)));
    return sending.pipe(tap(() => localStorage.removeItem(StorageKey.offlineCart)));
  }
}
