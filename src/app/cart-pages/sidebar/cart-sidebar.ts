/*
 * Decides what the cart beside a product page offers: uploading an order file, adding more goods,
 * returning empties. The state comes from services shared with the child components, and the
 * computed flags combine it with the host's inputs and the screen width for the template. The cart
 * view is provided here under the name "sidebar", so the parts inside resolve it from this
 * component. Two handlers lead away from the sidebar and report the click.
 */
import { Location } from '@angular/common';
import { Component, computed, inject, input } from '@angular/core';
import { Router } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { AnalyticService } from '#app/core/analytics/index';
import { PageName } from '#app/core/config/page-name';
import { FeaturesService } from '#app/core/features/features-service';
import { ButtonComponent } from '#app/ui/button/button';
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
import { provideCartView } from '../parts/provide-cart-view';
import { MassOrderTotals } from '../parts/mass-order-totals';
import { PromotionOffer } from '../promotions/promotion-offer';
import { CartTotals } from '../totals/cart-totals';

/** The cart beside the pages on which it is filled. */
@Component({
  selector: 'kav-cart-sidebar',
  imports: [
    ButtonComponent,
    CartErrors,
    CartLines,
    CartInformer,
    CartPalletCounter,
    CartTotals,
    CartWeight,
    CheckoutObstacle,
    EmptyCart,
    MassOrderTotals,
    TranslatePipe,
  ],
  templateUrl: './cart-sidebar.html',
  styleUrl: './cart-sidebar.css',
  providers: provideCartView('sidebar'),
})
export class CartSidebar {
  private readonly analyticService = inject(AnalyticService);
  private readonly features = inject(FeaturesService);
  private readonly location = inject(Location);
  private readonly router = inject(Router);
  /**
   * The signal itself is kept, not its value, so the flags below follow a resized window.
   */
  private readonly isWide = inject(ScreenDimensionService).upLg;

  /** The host shows its products as cards; the sidebar then keeps to its head. */
  readonly isGridViewActive = input(false);
  /** The host's `PageName`. */
  readonly callFromPage = input<string>();
  readonly massOrderPageCall = input<string>();

  protected readonly checks = inject(CartChecks);
  protected readonly clearing = inject(CartClearing);
  protected readonly promotionOffer = inject(PromotionOffer);
  protected readonly road = inject(CheckoutRoad);
  protected readonly view = inject(CartViewState);

  /**
   * Everything to do with order files needs both the feature and a wide screen. The three flags
   * built on this one vanish together when the window gets narrow.
   */
  private readonly takesFiles = computed(() => this.features.EnableMassOrderUpload && this.isWide());
  protected readonly offersFile = computed(() => this.takesFiles() && this.callFromPage() === PageName.BRAND);
  protected readonly offersMore = computed(
    () => this.takesFiles() && this.callFromPage() === PageName.MASSORDER,
  );
  /** An order from a file is no order of empties. */
  protected readonly lacksGoods = computed(() => this.takesFiles() && !this.checks.cartItems().length);
  /**
   * A mass order is never reduced to the head, even while the host shows cards.
   */
  protected readonly isCompact = computed(() => this.isGridViewActive() && !this.checks.isMassOrder());
  /**
   * Needs lines in the cart, and is withheld on the empties page, where the offer would lead to
   * the page already open.
   */
  protected readonly offersEmpties = computed(
    () => this.view.hasLines() && this.view.offersEmpties() && !this.router.url.includes('/empties'),
  );

  protected navigateToMassOrderPage(): void {
    // The report tells whether the basket was filled at the click, so it is taken before the
    // navigation starts.
    this.analyticService.sendMassOrderClickEventInfo(this.view.hasLines() ? 'filled basket' : 'empty basket');
    void this.router.navigateByUrl('/order-upload-template');
  }

  protected navigateToPlpPage(): void {
    // One step back in the browser's history, not a fixed address: where it ends depends on how
    // the user got here.
    this.location.back();
    this.analyticService.sendMassOrderAddMoreProductsClickEventInfo();
  }
}
