/*
 * Leads from the cart to the checkout, with the amount and a link back to the products beside the
 * button. CartChecks decides whether the button is blocked, and CheckoutRoad takes the press. Both
 * are provided here together with the view 'page', so they live and end with this bar.
 */
import { Component, inject } from '@angular/core';
import { RouterLink } from '@angular/router';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { CART_VIEW, CartChecks, CartInformer, CheckoutObstacle, CheckoutRoad } from '#app/cart-pages/index';
import { selectCartHasItems } from '#app/cart/index';
import { trackingData } from '#app/ui/bem';
import { Bar } from './bar';

/** From the cart to the checkout. */
@Component({
  selector: 'kav-cart-bar',
  imports: [Bar, CartInformer, CheckoutObstacle, RouterLink, TranslatePipe],
  template: `
    @if (hasLines()) {
      <kav-checkout-obstacle />
      <kav-bar
        pageName="Cart"
        [caption]="'shared.modals.cart.checkout-button' | translate"
        [isDisabled]="checks.isCheckoutBlocked()"
        (pressed)="road.navigateToCheckout()"
      >
        <a
          class="order-total__label order-total__link"
          routerLink="/brands/all"
          [attr.data-tracking]="tracking"
        >
          {{ 'cart.summary-page.continue-shopping' | translate }}
        </a>
        <span class="order-total__amount"><kav-cart-informer [isItemsNumberHidden]="true" /></span>
      </kav-bar>
    }
  `,
  providers: [{ provide: CART_VIEW, useValue: 'page' }, CartChecks, CheckoutRoad],
})
export class CartBar {
  protected readonly checks = inject(CartChecks);
  /**
   * Without items the whole template stays empty, the obstacle above the bar included.
   */
  protected readonly hasLines = inject(Store).selectSignal(selectCartHasItems);
  protected readonly road = inject(CheckoutRoad);
  /**
   * Computed once, since none of its parts depends on the cart or the language.
   */
  protected readonly tracking = trackingData('link_click', 'Continue Shopping', 'Cart');
}
