/*
 * Chooses between two ways on from the empties. With the basket overlay it hands over to
 * ToCartBar; without it, it shows the returns, the amount and a button to the checkout, which
 * CartChecks can block.
 */
import { Component, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { CART_VIEW, CartChecks, CartInformer, CheckoutObstacle, CheckoutRoad } from '#app/cart-pages/index';
import { hasBasketOverlay } from '#app/cart/index';
import { FeaturesService } from '#app/core/features/features-service';
import { Bar } from './bar';
import { ToCartBar } from './to-cart-bar';

/** From the empties that go back to the checkout, or to the cart where that is a sheet. */
@Component({
  selector: 'kav-empties-bar',
  imports: [Bar, CartInformer, CheckoutObstacle, ToCartBar, TranslatePipe],
  template: `
    @if (hasBasketOverlay) {
      <kav-to-cart-bar />
    } @else {
      <kav-checkout-obstacle />
      <kav-bar
        pageName="Empties"
        [caption]="'catalog.empties.proceed-to-checkout' | translate"
        [isDisabled]="checks.isCheckoutBlocked()"
        (pressed)="road.navigateToCheckout()"
      >
        <span class="order-total__label"><kav-cart-informer [isReturn]="true" /></span>
        <span class="order-total__amount"><kav-cart-informer [isItemsNumberHidden]="true" /></span>
      </kav-bar>
    }
  `,
  providers: [{ provide: CART_VIEW, useValue: 'sidebar' }, CartChecks, CheckoutRoad],
})
export class EmptiesBar {
  /**
   * Read once, when the bar is created, so the choice of branch stays the same for the life of the
   * bar.
   */
  protected readonly hasBasketOverlay = hasBasketOverlay(inject(FeaturesService));
  /**
   * Only the branch without the overlay reads the checks and the road, though both are injected
   * either way.
   */
  protected readonly checks = inject(CartChecks);
  protected readonly road = inject(CheckoutRoad);
}
