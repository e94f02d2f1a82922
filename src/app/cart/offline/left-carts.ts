import { Service } from '@angular/core';
import type { Cart } from '#app/api/carts/types';
import { StorageKey } from '#app/core/config/storage-key';
import { storedSignal } from '#app/core/storage/stored-signal';
import type { CartItemChange } from '../store/state';
import type { OfflineCart } from './offline-cart';

type Place = Partial<Pick<Cart, 'outletId' | 'storeId'>>;

interface LeftCart extends OfflineCart {
  /** Changes of this cart that the server has yet to hear of. */
  unsent: readonly CartItemChange[];
}

/** The carts of other depots, as they were left without the network. Each waits until its depot is chosen again. */
@Service()
export class LeftCarts {
  private readonly carts = storedSignal<readonly LeftCart[]>(StorageKey.leftCarts, []);

  get areUnsent(): boolean {
    return this.carts.now().some(({ unsent }) => unsent.length > 0);
  }

  put(cart: LeftCart): void {
    this.carts.set([...this.carts.now(), cart]);
  }

  find(place: Place): LeftCart | undefined {
    return this.carts.now().find(isAt(place));
  }

  take(place: Place): LeftCart | undefined {
    const found = this.find(place);
    if (found) this.carts.set(this.carts.now().filter((cart) => !isAt(place)(cart)));
    return found;
  }
}

const isAt =
  ({ outletId, storeId }: Place) =>
  (cart: LeftCart): boolean =>
    cart.outletId === outletId && cart.storeId === storeId;
