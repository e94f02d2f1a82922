import { inject, Service } from '@angular/core';
import { Store } from '@ngrx/store';
import { cartOfflineUnavailable, selectDepotLines } from '#app/cart/index';
import { selectOfflineProducts } from './store/selectors';

/** Without the network only what the offline catalogue knows can be ordered. The rest waits on the server. */
@Service()
export class OfflineCartLines {
  private readonly store = inject(Store);
  private readonly products = this.store.selectSignal(selectOfflineProducts);
  private readonly depotLines = this.store.selectSignal(selectDepotLines);

  keepOfflineCartLineItems(): void {
    const products = this.products();
    // Not loaded yet, it would cost the user the whole cart.
    if (!products.length) return;
    const known = new Set(
      products.flatMap(({ id, unitsOfMeasure = [] }) => [id, ...unitsOfMeasure.map((unit) => unit.id)]),
    );
    const unknown = this.depotLines()
      // No catalogue lists the empties that go back.
      .filter(({ isReturnableEmpty, productId }) => !isReturnableEmpty && !known.has(productId));
    if (unknown.length) this.store.dispatch(cartOfflineUnavailable(unknown));
  }
}
