import { inject, Service } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Store } from '@ngrx/store';
import { TabActivity } from '#app/cart/index';
import { StorageKey } from '#app/core/config/storage-key';
import { routerUrlSelector } from '#app/core/router-state/router-state';
import { fromOtherTabs } from '#app/core/storage/other-tabs';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';

/** Warns a checkout when another tab has changed the cart that is being paid for. */
@Service()
export class CheckoutTabWatch {
  private readonly modalService = inject(ModalService);
  private readonly url = inject(Store).selectSignal(routerUrlSelector);
  private readonly tabActivity = inject(TabActivity);

  constructor() {
    fromOtherTabs()
      .pipe(takeUntilDestroyed())
      .subscribe(() => this.compare());
  }

  private compare(): void {
    const isCheckout = this.url().includes('/checkout');
    if (!isCheckout || !localStorage.getItem(StorageKey.latestCart) || !this.tabActivity.isOtherTabAhead())
      return;
    localStorage.removeItem(StorageKey.latestCart);
    this.modalService.toggleModal(ModalId.duplicatetabCheckoutWarning, true);
  }
}
