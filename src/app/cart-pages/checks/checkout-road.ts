import { inject, Injectable } from '@angular/core';
import { Router } from '@angular/router';
import { Store } from '@ngrx/store';
import { TabActivity } from '#app/cart/index';
import { AppInsightsService, TelemetryEventName } from '#app/core/analytics/index';
import { selectOnline } from '#app/core/settings/selectors';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { PromotionOffer } from '../promotions/promotion-offer';
import { CART_VIEW, CartChecks } from './cart-checks';

/** Leads from the cart to the checkout, past the empties and the promotions that a few more products complete. */
@Injectable()
export class CheckoutRoad {
  private readonly view = inject(CART_VIEW);
  private readonly checks = inject(CartChecks);
  private readonly modalService = inject(ModalService);
  private readonly router = inject(Router);
  private readonly tabActivity = inject(TabActivity);
  private readonly telemetry = inject(AppInsightsService);
  private readonly isOnline = inject(Store).selectSignal(selectOnline);
  private readonly promotionOffer = inject(PromotionOffer);

  navigateToCheckout(): void {
    this.telemetry.trackEvent(TelemetryEventName.CheckoutButtonClick);
    if (this.view === 'page') this.tabActivity.catchUp();
    if (this.checks.hasCartErrors()) showCartErrors();
    if (this.isOnline() && this.checks.hasCartErrors()) return;
    if (this.checks.lacksEmpties()) {
      this.modalService.toggleModal(
        this.view === 'overlay' ? ModalId.confirmationOverlay : ModalId.empties,
        true,
      );
    } else if (!this.checks.isRefusedByServer()) {
      // The page has offered promotions on opening, and a sheet is no place for more dialogs.
      if (this.view === 'sidebar') this.promotionOffer.goTo('/checkout');
      else void this.router.navigateByUrl('/checkout');
    }
  }
}

/** A sheet with the cart has a block of its own, over that of the page. */
function showCartErrors(): void {
  const blocks = [...document.querySelectorAll<HTMLElement>('[id="cart-errors"]')];
  blocks
    .findLast((block) => block.offsetParent !== null)
    ?.scrollIntoView({ behavior: 'smooth', block: 'center' });
}
