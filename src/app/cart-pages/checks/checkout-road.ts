import { computed, inject, Injectable } from '@angular/core';
import { Router } from '@angular/router';
import { Store } from '@ngrx/store';
import { TabActivity } from '#app/cart/index';
import { AppInsightsService, TelemetryEventName } from '#app/core/analytics/index';
import { selectOnline } from '#app/core/settings/selectors';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { PromotionOffer } from '../promotions/promotion-offer';
import { CART_VIEW, CartChecks } from './cart-checks';
import { injectErrorSentences } from './inject-error-sentences';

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

  private readonly errorSentences = injectErrorSentences();

  /** Only what can be read stops anybody, and without the network nothing does: the server has not seen the cart. */
  readonly isClosed = computed(
    () =>
      this.isOnline() &&
      (this.checks.hasNothingSelected() || this.errorSentences().some(({ icon }) => icon !== 'info')),
  );

  navigateToCheckout(): void {
    this.telemetry.trackEvent(TelemetryEventName.CheckoutButtonClick);
    if (this.view === 'page') this.tabActivity.catchUp();
    if (this.isClosed()) return this.show('errors');
    if (this.checks.lacksEmpties()) {
      this.modalService.toggleModal(
        this.view === 'overlay' ? ModalId.confirmationOverlay : ModalId.empties,
        true,
      );
    } else if (!this.checks.isRefusedByServer()) {
      // A sheet is no place for more dialogs.
      if (this.view === 'overlay') void this.router.navigateByUrl('/checkout');
      else this.promotionOffer.goTo('/checkout');
    }
  }

  /** Where the page shows no cart, the cart's own page does. */
  show(trouble: Trouble): void {
    if (bringIntoView(trouble)) return;
    void this.router.navigateByUrl('/cart').then(() => setTimeout(() => bringIntoView(trouble)));
  }
}

const places = {
  errors: '[id="cart-errors"]',
  lines: 'kav-cart-lines .product:has(.product__alerts:not([hidden]))',
};
/** Something is wrong with the cart as a whole, or with some of its lines. */
export type Trouble = keyof typeof places;

function bringIntoView(trouble: Trouble): boolean {
  // A sheet with the cart lies over the page, and has parts of its own.
  const view = document.querySelector('kav-basket-overlay') ?? document;
  const found = view.querySelectorAll<HTMLElement>(places[trouble]);
  const place = [...found].find((element) => element.getClientRects().length > 0);
  if (!place) return false;
  // Whoever works with the keyboard goes on from there.
  place.tabIndex = -1;
  place.focus({ preventScroll: true });
  // At one go: lines that are drawn on the way would push it further down.
  place.scrollIntoView({ block: 'center' });
  return true;
}
