import { inject, Service } from '@angular/core';
import { Actions, ofType } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import { asapScheduler, type Observable, observeOn, switchMap, take } from 'rxjs';
import type { Product } from '#app/api/catalog/types';
import { cartFetched, cartItemsAdd, cartPending, selectCartFetched, SharedCart } from '#app/cart/index';
import { firstTruthy } from '#app/core/store/operators';
import { DepotChange, KnownDepots, selectDepot } from '#app/depots/index';
import { HeaderNotificationsService } from '#app/ui/toast/notifications-service';

const added = 'shared.modals.fast-order.success-notification-message';

/** Adds the products of a ready order to what the cart holds. */
@Service()
export class ReadyOrderToCart {
  private readonly actions$ = inject(Actions);
  private readonly depotChange = inject(DepotChange);
  private readonly knownDepots = inject(KnownDepots);
  private readonly notifications = inject(HeaderNotificationsService);
  private readonly sharedCart = inject(SharedCart);
  private readonly store = inject(Store);
  private readonly currentDepot = this.store.selectSignal(selectDepot);

  /** The order comes from this distributor, if he still serves the outlet; else from the present one. */
  addFrom(depotId: string | undefined, products: readonly Product[]): void {
    if (!products.length) return;
    this.knownDepots.read().subscribe((depots) => {
      const depot = depots?.find(({ id }) => id === depotId);
      if (depot) this.add(products, depot.storeId, this.depotChange.to(depot));
      else this.add(products, this.currentDepot()?.storeId);
    });
  }

  add(products: readonly Product[], storeId?: string, opening?: Observable<void>): void {
    if (!products.length) return;
    const lines = products.map((product) => ({
      productId: product.id,
      quantity: product.quantity,
      storeId: storeId ?? product.storeId ?? this.currentDepot()?.storeId,
      isReturnableEmpty: product.isReturnableEmpty,
    }));
    this.sharedCart
      .mayAdd('shared.modals.fast-order.buttons.add-all', opening)
      .pipe(
        // Another distributor has another cart, which is read first, and all have to hear of it.
        switchMap(() => this.store.select(selectCartFetched).pipe(firstTruthy())),
        observeOn(asapScheduler),
      )
      .subscribe(() => {
        this.tellWhenAdded();
        this.store.dispatch(cartItemsAdd(lines));
      });
  }

  /** After a failure the cart is read again, and the user has been told. */
  private tellWhenAdded(): void {
    this.actions$
      .pipe(ofType(cartFetched, cartPending), take(1))
      .subscribe(({ type }) => type === cartFetched.type && this.notifications.showNotification(added));
  }
}
