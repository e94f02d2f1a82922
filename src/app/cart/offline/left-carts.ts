import { Service } from '@angular/core';
import type { Cart } from '#app/api/carts/types';
import { StorageKey } from '#app/core/config/storage-key';
import { storedSignal } from '#app/core/storage/stored-signal';
import type { CartItemChange } from '../store/state';
import type { OfflineCart } from './offline-cart';

type Place = Partial<Pick<Cart, 'outletId' | 'storeId'>>;

interface LeftCart extends OfflineCart {
  /** Changes of this basket that the server has yet to hear of. */
  unsent: readonly CartItemChange[];
}

/** The baskets of other depots, as they were left without the network. Each waits until its depot is chosen again. */
@Service()
export class LeftCarts {
  private readonly baskets = storedSignal<readonly LeftCart[]>(StorageKey.leftCarts, []);

  get areUnsent(): boolean {
    return this.baskets.now().some(({ unsent }) => unsent.length > 0);
  }

  put(basket: LeftCart): void {
    this.baskets.set([...this.baskets.now(), basket]);
  }

  find(place: Place): LeftCart | undefined {
    return this.baskets.now().find(isAt(place));
  }

  take(place: Place): LeftCart | undefined {
    const found = this.find(place);
    if (found) this.baskets.set(this.baskets.now().filter((basket) => !isAt(place)(basket)));
    return found;
  }
}

const isAt =
  ({ outletId, storeId }: Place) =>
  (basket: LeftCart): boolean =>
    basket.outletId === outletId && basket.storeId === storeId;
