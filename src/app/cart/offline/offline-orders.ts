import { inject, Service } from '@angular/core';
import { Store } from '@ngrx/store';
import type { Cart, CreateOrderRequest } from '#app/api/carts/types';
import type { FulfillmentCenter } from '#app/api/fulfillment-centers/types';
import { selectAuthUser, selectContactOutlet } from '#app/core/auth-state/selectors';
import { StorageKey } from '#app/core/config/storage-key';
import { selectHoldsAllStores } from '#app/core/features/feature-selector';
import { isAppOnline } from '#app/core/settings/app-mode';
import { readJson } from '#app/core/storage/storage-service';
import { CartService } from '../cart-service';
import { OrderRecords } from '../order-record/order-records';
import { isSameCart } from '../products-buffer/cart-lines';
import { cartRemarksClear } from '../store/checkout-actions';
import { cartOfflineClear, cartOfflineRemoveItem, cartOfflineSynchronized } from '../store/offline-actions';
import { selectCart } from '../store/selectors';
import { SmsOrder } from './sms-order';
import { type Waiting, writeOrder } from './waiting-order';
import { WaitingOrders } from './waiting-orders';

/** Why the basket can't be ordered without the network. */
export type OfflineObstacle = 'empty' | 'may-have-arrived' | 'other-depot' | 'sms-unanswered';

/** Decides and does what may happen to a basket while there is no network. */
@Service()
export class OfflineOrders {
  private readonly cartService = inject(CartService);
  private readonly records = inject(OrderRecords);
  private readonly smsOrder = inject(SmsOrder);
  private readonly store = inject(Store);
  private readonly waiting = inject(WaitingOrders);
  private readonly cart = this.store.selectSignal(selectCart);
  private readonly holdsAllStores = this.store.selectSignal(selectHoldsAllStores);
  private readonly outlet = this.store.selectSignal(selectContactOutlet);
  private readonly user = this.store.selectSignal(selectAuthUser);

  /** By what is stored: another tab may have ordered the basket or chosen another depot. */
  findObstacle(): OfflineObstacle | null {
    const { cart, center } = this.readBasket();
    if (!cart?.items.some(({ isGift }) => !isGift)) return 'empty';
    if (this.smsOrder.unanswered()) return 'sms-unanswered';
    const place = { outletId: this.outlet()?.id, storeId: center?.storeId };
    if (!place.outletId || !isSameCart(place, cart, this.holdsAllStores())) return 'other-depot';
    const record = this.records.find(cart);
    const isOrdered = record?.lines.some(({ productId }) =>
      cart.items.some((line) => line.productId === productId),
    );
    return isOrdered ? 'may-have-arrived' : null;
  }

  /** Keeps the basket as an order that goes out with the return of the network. False: something stands in its way. */
  keepOrder(request: CreateOrderRequest): boolean {
    const { cart, center } = this.readBasket();
    const { id: userId } = this.user() ?? {};
    const { id: outletId } = this.outlet() ?? {};
    if (!cart || !userId || !outletId || this.findObstacle()) {
      this.store.dispatch(cartOfflineSynchronized());
      return false;
    }
    this.waiting.add(outletId, writeOrder(cart, center, request, userId));
    this.store.dispatch(cartOfflineClear());
    return true;
  }

  /** The customer says whether he has sent the message. */
  endSms(isSent: boolean): void {
    const ordered = this.smsOrder.unanswered() ?? [];
    if (isSent) {
      if (isAppOnline()) {
        const lines = this.cart().items.filter(({ productId }) => ordered.includes(productId));
        this.cartService.processProducts(
          lines.map(({ productId, purchaseOrderNumber, storeId }) => ({
            productId,
            purchaseOrderNumber,
            storeId,
            quantity: 0,
          })),
        );
      } else {
        for (const id of ordered) this.store.dispatch(cartOfflineRemoveItem({ id }));
      }
      this.store.dispatch(cartRemarksClear());
    }
    this.smsOrder.end();
  }

  /** Whether the products of an order can go back into the basket that is open. */
  canTakeBack({ outletId, storeId = '' }: Waiting): boolean {
    return isAppOnline() && isSameCart({ outletId, storeId }, this.cart(), this.holdsAllStores());
  }

  /** Fails when the server has not taken them; the order then stays where it is. */
  takeBack(order: Waiting) {
    const lines = order.lines.map(({ isReturnableEmpty, productId, quantity, storeId }) => ({
      isReturnableEmpty,
      productId,
      quantity,
      storeId,
    }));
    return this.cartService.takeLines(lines, false);
  }

  private readBasket(): { cart: Cart | null; center: FulfillmentCenter | null } {
    return {
      cart: readJson<Cart>(StorageKey.offlineCart),
      center: readJson<FulfillmentCenter>(StorageKey.fulfillmentCenter),
    };
  }
}
