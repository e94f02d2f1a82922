import { effect, inject, Service, signal } from '@angular/core';
import { selectCart, selectCartHasPendingChanges, selectHoldsConsignment } from '#app/cart/index';
import { selectStoreSettings } from '#app/core/settings/selectors';
import { StoreService } from '#app/core/store/store-service';

/** What all quantity fields have in common: a list may have hundreds. */
@Service()
export class AllFields {
  private readonly storeService = inject(StoreService);
  private readonly hasPendingChanges = this.storeService.sharedSignal(selectCartHasPendingChanges);

  readonly settings = this.storeService.sharedSignal(selectStoreSettings);
  readonly areLocked = this.storeService.sharedSignal(selectHoldsConsignment);
  readonly cart = this.storeService.sharedSignal(selectCart);
  /**
   * The cart has not answered yet, as when the fields were last drawn: the store knows of an answer before they are
   * given what the cart holds.
   */
  readonly areWaiting = signal(false);

  constructor() {
    effect(() => this.areWaiting.set(this.hasPendingChanges()));
  }
}
