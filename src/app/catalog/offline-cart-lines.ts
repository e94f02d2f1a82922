import { inject, Service } from '@angular/core';
import { Store } from '@ngrx/store';
import { cartOfflineUnavailable, selectDepotLines } from '#app/cart/index';
import { StoreService } from '#app/core/store/store-service';
import { selectOfflineProducts } from './store/selectors';

/** Without the network only what the offline catalogue knows can be ordered. The rest waits on the server. */
@Service()
export class OfflineCartLines {
  private readonly store = inject(Store);
  private readonly storeService = inject(StoreService);

  keepOfflineCartLineItems(): void {
    const products = this.storeService.getSelector(selectOfflineProducts);
    // Not loaded yet, it would cost the user the whole cart.
    if (!products.length) return;
    const known = new Set(
      products.flatMap(({ id, unitsOfMeasure = [] }) => [id, ...unitsOfMeasure.map((unit) => unit.id)]),
    );
    const unknown = this.storeService
      .getSelector(selectDepotLines)
      // No catalogue lists the empties that go back.
      .filter(({ isReturnableEmpty, productId }) => !isReturnableEmpty && !known.has(productId));
    if (unknown.length) this.store.dispatch(cartOfflineUnavailable(unknown));
  }
}
