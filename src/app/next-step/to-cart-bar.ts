/*
 * Leads from the product pages to the cart, its overlay or straight to the checkout, and shows one
 * figure on the way. Features and country rules settle the caption and the target, while store
 * settings and the cart's amounts are followed through signals. The template tries credit first,
 * then the subtotal, and without an overlay falls back to the cart informer.
 */
import { Component, computed, inject } from '@angular/core';
import { Router } from '@angular/router';
import { createSelector, Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { Permissions } from '#app/core/session/permissions';
import {
  CartChecks,
  CartInformer,
  CartViewState,
  CheckoutRoad,
  provideCartView,
  selectCredit,
} from '#app/cart-pages/index';
import { hasBasketOverlay, selectCart } from '#app/cart/index';
import { injectCountryRules } from '#app/core/country/inject-country-rules';
import { FeaturesService } from '#app/core/features/features-service';
import { selectStoreSettings } from '#app/core/settings/selectors';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { CurrencyFormatPipe } from '#app/ui/pipes/currency-format';
import { savingsOf } from '#app/ui/totals/amounts';
import { Bar } from './bar';

/**
 * Stores may have no settings yet; the empty default lets the template and the computed signals
 * read single settings without a check.
 */
const selectFigures = createSelector(
  selectCart,
  selectCredit,
  selectStoreSettings,
  (cart, credit, settings = {}) => ({ cart, credit, settings }),
);

/**
 * From the products to the cart. It is there before anything has been chosen: if the first product brought it, it
 * would come over the lowest ones, and under the finger that goes on adding.
 */
@Component({
  selector: 'kav-to-cart-bar',
  imports: [Bar, CartInformer, CurrencyFormatPipe, TranslatePipe],
  template: `
    <kav-bar
      data-kav-tutorial="checkout-button"
      [icon]="hasOverlay ? 'arrow-right-checkout' : undefined"
      [caption]="caption | translate"
      [pageName]="hasOverlay ? 'CartOverlay' : 'checkout'"
      (pressed)="goOn()"
    >
      @if (view.isKnown()) {
        @if (showsCredit()) {
          <span class="order-total__label">{{ 'shared.totals.credit-limit' | translate }}</span>
          <span
            class="order-total__amount"
            [class.order-total__amount--negative]="figures().credit.balance < 0"
          >
            {{ figures().credit.balance | currencyFormat: figures().settings.currencyFormat }}
          </span>
        } @else if (showsSubtotal()) {
          <span class="order-total__label">{{ 'shared.totals.subtotal' | translate }}</span>
          <span class="order-total__amount">
            {{ subtotal() | currencyFormat: figures().settings.currencyFormat }}
          </span>
        } @else if (!hasOverlay) {
          <span class="order-total__label"><kav-cart-informer [isReturn]="true" /></span>
          <span class="order-total__amount"><kav-cart-informer [isItemsNumberHidden]="true" /></span>
        }
      }
    </kav-bar>
  `,
  providers: provideCartView('sidebar'),
})
export class ToCartBar {
  private readonly checks = inject(CartChecks);
  private readonly features = inject(FeaturesService);
  private readonly modalService = inject(ModalService);
  private readonly road = inject(CheckoutRoad);
  private readonly router = inject(Router);
  private readonly store = inject(Store);
  private readonly rules = injectCountryRules();
  /**
   * Taken from the service without calling it, so that showsSubtotal reads the signal itself and
   * follows a change of permission.
   */
  private readonly maySeePrices = inject(Permissions).maySeePrices;
  /**
   * Until the view is known the bar shows no figure at all, only its button.
   */
  protected readonly view = inject(CartViewState);

  /** The cart comes over the page instead of taking its place. */
  protected readonly hasOverlay = hasBasketOverlay(this.features);
  protected readonly figures = this.store.selectSignal(selectFigures);
  /**
   * Only the savings from promotions are taken off, not those from a coupon. A subtotal of 1000
   * with 200 saved by promotions and 100 by a coupon shows as 800.
   */
  protected readonly subtotal = computed(() => {
    const { cart } = this.figures();
    return cart.subTotal - savingsOf(cart).promotions;
  });
  /**
   * Four things must agree: no overlay, a country that shows credit here, the feature, and the
   * setting of the store. If one is missing, the bar without an overlay shows the cart informer
   * instead.
   */
  protected readonly showsCredit = computed(
    () =>
      !this.hasOverlay &&
      this.rules.showsCreditInBar &&
      this.features.OutletCreditLimit &&
      Boolean(this.figures().settings.showCreditLimit),
  );
  /**
   * Needs the overlay, so it can never hold together with showsCredit. With an overlay in a
   * country that shows credit in the bar, neither holds, and the button stands alone.
   */
  protected readonly showsSubtotal = computed(() => {
    const isHidden = this.figures().settings.hideTotal || !this.maySeePrices();
    return this.hasOverlay && !this.rules.showsCreditInBar && !isHidden;
  });
  /**
   * Chosen once from the same two conditions that goOn tests, in the same order; keep them in
   * step. Validation errors change only the target, not the caption.
   */
  protected readonly caption = this.hasOverlay
    ? 'cart.basket-overlay-button'
    : this.rules.skipsCartPage
      ? 'shared.modals.cart.checkout-button'
      : 'catalog.brand.button';

  /**
   * The overlay comes first, whatever the country. Otherwise the checkout opens directly only if
   * the country skips the cart page and the cart has no validation errors; a single error leads to
   * the cart page. The errors are read at the press, so the latest state of the cart counts.
   */
  protected goOn(): void {
    if (this.hasOverlay) this.modalService.toggleModal(ModalId.basketOverlayPopup, true, null);
    else if (this.rules.skipsCartPage && !this.checks.cart().validationErrors.length) {
      this.road.navigateToCheckout();
    } else void this.router.navigateByUrl('/cart');
  }
}
