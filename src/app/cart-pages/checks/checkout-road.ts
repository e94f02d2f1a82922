import { computed, inject, Injectable } from '@angular/core';
import { Router } from '@angular/router';
import { Store } from '@ngrx/store';
import { TabActivity } from '#app/cart/index';
import { AppInsightsService, TelemetryEventName } from '#app/core/analytics/index';
import { FeaturesService } from '#app/core/features/features-service';
import { selectOnline } from '#app/core/settings/selectors';
import { selectSuggestedPromotions } from '#app/marketing/index';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { CART_VIEW, CartChecks } from './cart-checks';

/** Leads from the cart to the checkout, past the empties and the promotions that a few more products complete. */
@Injectable()
export class CheckoutRoad {
  private readonly view = inject(CART_VIEW);
  private readonly checks = inject(CartChecks);
  private readonly features = inject(FeaturesService);
  private readonly modalService = inject(ModalService);
  private readonly router = inject(Router);
  private readonly store = inject(Store);
  private readonly tabActivity = inject(TabActivity);
  private readonly telemetry = inject(AppInsightsService);
  private readonly isOnline = this.store.selectSignal(selectOnline);
  private readonly suggestions = this.store.selectSignal(selectSuggestedPromotions);

  /** The page offers them as soon as the cart can be ordered. */
  readonly offersPromotions = computed(
    () => Boolean(this.checks.cart().id) && !this.checks.isRefusedByServer() && this.hasSuggestions(),
  );

  navigateToCheckout(): void {
    this.telemetry.trackEvent(TelemetryEventName.CheckoutButtonClick);
    if (this.view === 'page') this.tabActivity.catchUp();
    if (this.checks.hasCartErrors()) showCartErrors();
    if (this.isOnline() && this.checks.hasCartErrors()) return;
    if (this.checks.lacksEmpties()) {
      this.modalService.toggleModal(ModalId.empties, true);
    } else if (!this.checks.isRefusedByServer()) {
      // The page offers promotions before, beside the cart.
      if (this.view === 'page') this.goTo('/checkout');
      else this.navigate('/checkout');
    }
  }

  /** Offers promotions first, where there are any; the dialog leads on. */
  navigate(target: string): void {
    if (this.hasSuggestions())
      this.modalService.toggleModal(ModalId.suggestedPromotions, true, { redirectUrl: target });
    else this.goTo(target);
  }

  private hasSuggestions(): boolean {
    return this.features.PromotionSuggestions && this.suggestions().length > 0;
  }

  private goTo(target: string): void {
    void this.router.navigateByUrl(target);
  }
}

/** Narrow and wide layouts have a block each; the one that is shown comes into view. */
export function showCartErrors(): void {
  const blocks = [...document.querySelectorAll<HTMLElement>('[id="cart-errors"]')];
  blocks
    .find((block) => block.offsetParent !== null)
    ?.scrollIntoView({ behavior: 'smooth', block: 'center' });
}
