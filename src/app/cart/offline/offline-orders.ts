import { inject, Service } from '@angular/core';
import { Store } from '@ngrx/store';
import { defer, EMPTY, type Observable, of, tap } from 'rxjs';
import type { CreateOrderRequest } from '#app/api/carts/types';
import { selectAuthUser, selectContactOutlet } from '#app/core/auth-state/selectors';
import { isAppOnline } from '#app/core/settings/app-mode';
import { selectStoreSettings } from '#app/core/settings/selectors';
import { selectDepot, selectWarehouses } from '#app/depots/index';
import { CartScope } from '../cart-scope';
import { CartService } from '../cart-service';
import { OrderCompletion } from '../order-record/order-completion';
import { OrderRecords } from '../order-record/order-records';
import { linesToOrder } from '../order-record/ordered-line';
import { sendableLines } from '../products-buffer/cart-lines';
import { cartRemarksReturned } from '../store/checkout-actions';
import { cartOfflineOrdered, cartOfflineSynchronized } from '../store/offline-actions';
import { selectCart } from '../store/selectors';
import { additionsTo, selectOfflinePricing } from './offline-cart';
import { OfflineCarts } from './offline-carts';
import { SmsOrder } from './sms-order';
import { completeRequest, type WaitingOrder, writeOrders } from './waiting-order';
import { WaitingOrders } from './waiting-orders';

/** Why the cart can't be ordered without the network. */
type OfflineObstacle = 'empty' | 'may-have-arrived' | 'other-depot' | 'sms-unanswered';

/** Decides and does what may happen to a cart while there is no network. */
@Service()
export class OfflineOrders {
  private readonly offlineCarts = inject(OfflineCarts);
  private readonly cartService = inject(CartService);
  private readonly completion = inject(OrderCompletion);
  private readonly records = inject(OrderRecords);
  private readonly scope = inject(CartScope);
  private readonly smsOrder = inject(SmsOrder);
  private readonly store = inject(Store);
  private readonly waiting = inject(WaitingOrders);
  private readonly cart = this.store.selectSignal(selectCart);
  private readonly depot = this.store.selectSignal(selectDepot);
  private readonly depots = this.store.selectSignal(selectWarehouses);
  private readonly outlet = this.store.selectSignal(selectContactOutlet);
  private readonly pricing = this.store.selectSignal(selectOfflinePricing);
  private readonly settings = this.store.selectSignal(selectStoreSettings);
  private readonly user = this.store.selectSignal(selectAuthUser);

  /** What is stored decides: another tab may have ordered the cart. */
  findObstacle(): OfflineObstacle | null {
    const cart = this.offlineCarts.read();
    if (!cart || !linesToOrder(cart, this.scope.holdsAllStores()).length) return 'empty';
    if (this.smsOrder.unanswered()) return 'sms-unanswered';
    const place = { outletId: this.outlet()?.id, storeId: this.depot()?.storeId };
    if (!place.outletId || !this.scope.isSameCart(place, cart)) return 'other-depot';
    const record = this.records.find(cart);
    if (!record || record.numbers) return null;
    const { isSameLine } = this.scope;
    const isOrdered = record.lines.some((line) => cart.items.some((other) => isSameLine(other, line)));
    return isOrdered ? 'may-have-arrived' : null;
  }

  /** Keeps what the checkout shows as an order that goes out once the network is back. False: something is in its way. */
  keepOrder(request: CreateOrderRequest): boolean {
    const cart = this.offlineCarts.read();
    const { id: userId } = this.user() ?? {};
    const { id: outletId } = this.outlet() ?? {};
    if (!cart || !userId || !outletId || this.findObstacle()) {
      this.store.dispatch(cartOfflineSynchronized());
      return false;
    }
    const orders = writeOrders(cart, {
      depots: [this.depot() ?? [], this.depots()].flat(),
      isSplitBySupplier: this.scope.holdsAllStores(),
      outletId,
      pricing: this.pricing(),
      request: completeRequest(request, this.settings()?.paymentMethods?.[0]?.code),
      userId,
    });
    for (const order of orders) {
      this.waiting.add(order);
      this.store.dispatch(cartOfflineOrdered(order.lines, order.id));
    }
    return true;
  }

  /** The customer says whether he has sent the message. */
  endSms(isSent: boolean): void {
    const ordered = this.smsOrder.unanswered() ?? [];
    if (isSent) {
      if (isAppOnline()) this.completion.hide(this.records.leave(this.cart(), ordered));
      else this.store.dispatch(cartOfflineOrdered(ordered));
    }
    this.smsOrder.end();
  }

  /** Whether the products of an order can go back into the cart that is open. */
  canTakeBack(order: WaitingOrder): boolean {
    const { departure, storeId } = order;
    return !departure && this.waiting.isHere(order) && this.scope.isSameCart({ storeId }, this.cart());
  }

  /**
   * One that has not left is a part of the cart again at once. Of one that the server has refused it may not want
   * every product: this fails then, and the order stays where it is.
   */
  takeBack(order: WaitingOrder, isRefused: boolean): Observable<unknown> {
    const { id, lines, orderRequests } = order;
    return defer((): Observable<unknown> => {
      if (!this.waiting.isStillHere(id)) return EMPTY;
      if (isRefused && isAppOnline()) return this.cartService.takeLines(sendableLines(lines), false);
      const additions = additionsTo(this.cart(), lines, this.scope.isSameLine);
      return of(this.cartService.processProducts(additions));
    }).pipe(
      tap(() => {
        this.waiting.forget(id);
        this.store.dispatch(cartRemarksReturned(orderRequests));
      }),
    );
  }
}
