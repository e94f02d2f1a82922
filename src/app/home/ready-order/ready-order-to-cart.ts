import { inject, Service } from '@angular/core';
import { Actions, ofType } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import { asapScheduler, first, observeOn } from 'rxjs';
import type { Product } from '#app/api/catalog/types';
import type { FulfillmentCenter } from '#app/api/fulfillment-centers/types';
import { cartFetched, cartItemsAdd, cartPending, selectCartFetched } from '#app/cart/index';
import { UnsentWork } from '#app/core/session/unsent-work';
import { firstTruthy } from '#app/core/store/operators';
import { CurrentDepot, KnownDepots, selectDepotId } from '#app/depots/index';
import { HeaderNotificationsService } from '#app/ui/toast/notifications-service';

const added = 'shared.modals.fast-order.success-notification-message';

/** Adds the products of a ready order to what the cart holds. */
@Service()
export class ReadyOrderToCart {
  private readonly actions$ = inject(Actions);
  private readonly knownDepots = inject(KnownDepots);
  private readonly notifications = inject(HeaderNotificationsService);
  private readonly store = inject(Store);
  private readonly depotId = this.store.selectSignal(selectDepotId);
  private readonly unsentWork = inject(UnsentWork);
  private readonly currentDepot = inject(CurrentDepot);

  /** The order comes from this distributor, if it still serves the outlet; else from the present one. */
  addFrom(centerId: string | undefined, products: readonly Product[]): void {
    if (!products.length) return;
    this.knownDepots.read().subscribe((centers) => {
      const center = centers?.find(({ id }) => id === centerId);
      if (center) this.addAt(center, products);
      else this.add(products);
    });
  }

  private addAt(center: FulfillmentCenter, products: readonly Product[]): void {
    if (this.currentDepot.isChosen && this.depotId() === center.id) return this.add(products, center.storeId);
    // Each store has a cart of its own, so changes reach the last one's first.
    this.unsentWork.mayLeave().subscribe((mayLeave) => {
      if (!mayLeave) return;
      this.currentDepot.choose(center);
      this.add(products, center.storeId);
    });
  }

  add(products: readonly Product[], storeId?: string): void {
    if (!products.length) return;
    const lines = products.map((product) => ({
      productId: product.id,
      quantity: product.quantity,
      storeId: storeId ?? product.storeId,
      isReturnableEmpty: product.isReturnableEmpty,
    }));
    // Another distributor has another cart, which is read first, and all have to hear of it.
    this.store
      .select(selectCartFetched)
      .pipe(firstTruthy(), observeOn(asapScheduler))
      .subscribe(() => {
        this.tellWhenAdded();
        this.store.dispatch(cartItemsAdd(lines));
      });
  }

  /** After a failure the cart is read again, and the user has been told. */
  private tellWhenAdded(): void {
    this.actions$
      .pipe(ofType(cartFetched, cartPending), first())
      .subscribe(({ type }) => type === cartFetched.type && this.notifications.showNotification(added));
  }
}
