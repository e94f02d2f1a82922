/*
 * Puts together the full page of the cart and makes one offer of promotions per visit. The parts
 * in the template work on state supplied by `provideCartView('page')`, and this class mostly hands
 * them services. Its own logic is in the constructor, which waits until there is a promotion to
 * offer and the server does not refuse the cart.
 */
import { Component, computed, inject } from '@angular/core';
import { takeUntilDestroyed, toObservable } from '@angular/core/rxjs-interop';
import { Router, RouterLink } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { filter, take } from 'rxjs';
import { FeaturesService } from '#app/core/features/features-service';
import { Permissions } from '#app/core/session/permissions';
import { BasePage, PageContent, PageSidebar } from '#app/layout/index';
import { BackButton } from '#app/ui/back-button/back-button';
import { ButtonComponent } from '#app/ui/button/button';
import { Icon } from '#app/ui/icon/icon';
import { ScreenDimensionService } from '#app/ui/screen/screen-dimension-service';
import { CartChecks } from '../checks/cart-checks';
import { CartErrors } from '../checks/cart-errors';
import { CheckoutObstacle } from '../checks/checkout-obstacle';
import { CheckoutRoad } from '../checks/checkout-road';
import { CartClearing } from '../lines/cart-clearing';
import { CartLines } from '../lines/cart-lines';
import { CartInformer } from '../parts/cart-informer';
import { CartPalletCounter } from '../parts/cart-pallet-counter';
import { CartViewState } from '../parts/cart-view';
import { CartWeight } from '../parts/cart-weight';
import { EmptyCart } from '../parts/empty-cart';
import { OrderedFor } from '../parts/ordered-for';
import { provideCartView } from '../parts/provide-cart-view';
import { MassOrderTotals } from '../parts/mass-order-totals';
import { PromotionOffer } from '../promotions/promotion-offer';
import { RecommendedProducts } from '../recommended/recommended-products';
import { CartTotals } from '../totals/cart-totals';

/** The whole cart: its lines, what it comes to, what is in the way, and the step to the checkout. */
@Component({
  selector: 'kav-cart-page',
  imports: [
    BackButton,
    BasePage,
    ButtonComponent,
    CartErrors,
    CartLines,
    CartInformer,
    CartPalletCounter,
    CartTotals,
    CartWeight,
    CheckoutObstacle,
    EmptyCart,
    Icon,
    MassOrderTotals,
    OrderedFor,
    PageContent,
    PageSidebar,
    RecommendedProducts,
    RouterLink,
    TranslatePipe,
  ],
  templateUrl: './cart-page.html',
  styleUrl: './cart-page.css',
  providers: provideCartView('page'),
})
export class CartPage {
  private readonly router = inject(Router);

  protected readonly maySeePrices = inject(Permissions).maySeePrices;
  protected readonly checks = inject(CartChecks);
  protected readonly clearing = inject(CartClearing);
  protected readonly road = inject(CheckoutRoad);
  protected readonly view = inject(CartViewState);
  /**
   * A signal, so the layout can follow a window that is resized while the page is open.
   */
  protected readonly isWide = inject(ScreenDimensionService).upLg;
  /**
   * Recommendations stand either on the home page or here: the feature that enables them there
   * turns them off here. Read once, when the page is created.
   */
  protected readonly recommendsHere = !inject(FeaturesService).EnableProductRecommendationOnHomePage;

  /**
   * The subscription is set up here because `toObservable` and `takeUntilDestroyed` need an
   * injection context. `filter` has to stand before `take`: a first value of false would otherwise
   * use up the single offer. If the page is left before the condition holds, the subscription ends
   * and no offer is made.
   */
  constructor() {
    const promotionOffer = inject(PromotionOffer);
    // Both conditions may come true late and in either order, since the signal is computed again
    // when one of them changes. A refusal that is lifted while the page is open thus still lets
    // the offer through.
    const mayOffer = computed(() => promotionOffer.hasSome() && !this.checks.isRefusedByServer());
    // Once: nobody is to be interrupted at each change of a quantity.
    toObservable(mayOffer)
      .pipe(filter(Boolean), take(1), takeUntilDestroyed())
      .subscribe(() => promotionOffer.offer('/cart'));
  }

  protected continueShopping(): void {
    void this.router.navigateByUrl('/brands/all');
  }
}
