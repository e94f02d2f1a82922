/*
 * Clears the cart once its user has agreed. `askToClear` gets that consent from a modal, while
 * `clear` relies on its caller for it. `clear` then waits for `SharedCart` to let it go on, and
 * only after that reports the loss and dispatches the action for the server or, offline, for this
 * device.
 */
import { inject, Service } from '@angular/core';
import { Store } from '@ngrx/store';
import { cartClearWithApiRequest, cartOfflineClear, selectCartItems, SharedCart } from '#app/cart/index';
import { AnalyticService, ItemLocationService } from '#app/core/analytics/index';
import { isAppOnline } from '#app/core/settings/app-mode';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';

const question = {
  title: 'shared.cart-sidebar.clear-cart-confirmation-modal.title',
  confirm: 'cart.main.button.clear-cart',
};

/** Empties the cart, on the server or on this device. */
@Service()
export class CartClearing {
  private readonly analyticService = inject(AnalyticService);
  private readonly itemLocationService = inject(ItemLocationService);
  private readonly modalService = inject(ModalService);
  private readonly sharedCart = inject(SharedCart);
  private readonly store = inject(Store);
  private readonly lines = this.store.selectSignal(selectCartItems);

  async askToClear(isCartPage: boolean): Promise<void> {
    const answer = await this.modalService.ask(ModalId.clearCartConfirmation);
    // A modal closed without an answer counts as a no.
    if (answer?.isAgreed) this.clear(isCartPage);
  }

  /** Its user has agreed to lose what he has seen. */
  clear(isCartPage: boolean): void {
    this.sharedCart.mayGoOn(question).subscribe(() => {
      // Read inside the callback, so that the report names the lines of that moment, and before
      // the dispatch, which may leave none to report.
      const lines = this.lines();
      this.itemLocationService.deleteProductUsingOutletId();
      if (isCartPage && lines.length) this.analyticService.sendDeleteAllFromCartEventInfo(lines);
      this.store.dispatch(isAppOnline() ? cartClearWithApiRequest() : cartOfflineClear());
    });
  }
}
