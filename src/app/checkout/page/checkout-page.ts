/*
 * Hosts the checkout and provides the services that belong to a single visit, so they are created
 * with the page and destroyed with it. CheckoutOrder and OrderRemarks are not among these
 * providers and come from an injector further up. The page itself decides when the cart counts as
 * empty and reports the first checkout step once the cart is there.
 */
import { Component, computed, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { RouterLink } from '@angular/router';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { first } from 'rxjs';
import { selectCart } from '#app/cart/index';
import {
  CartErrors,
  CartViewState,
  CheckoutRoad,
  EmptyCart,
  OrderedFor,
  provideCartView,
} from '#app/cart-pages/index';
import { FeaturesService } from '#app/core/features/features-service';
import { BasePage, PageContent, PageSidebar } from '#app/layout/index';
import { BackButton } from '#app/ui/back-button/back-button';
import { ComingRows } from '#app/ui/empty-state/coming-rows';
import { Icon } from '#app/ui/icon/icon';
import { DeliveryDay } from '../delivery/delivery-day';
import { CartNews } from '../placing/cart-news';
import { NewPrices } from '../placing/new-prices';
import { CheckoutOrder } from '../placing/checkout-order';
import { OrderSimulation } from '../placing/order-simulation';
import { SoldOut } from '../placing/sold-out';
import { CheckoutForm } from './checkout-form';
import { CheckoutReports } from './checkout-reports';
import { CheckoutState } from './checkout-state';
import { CheckoutTotals } from './checkout-totals';
import { MassOrderResults } from './mass-order-results';
import { OrderRoad } from './order-road';
import { OrderedLines } from './ordered-lines';
import { PlaceOrder } from './place-order';
import { SaveTemplate } from './save-template';

/** The last look at the order: what, when, where to, and the press that places it. */
@Component({
  selector: 'app-summary-page',
  imports: [
    BackButton,
    BasePage,
    CartErrors,
    CheckoutForm,
    CheckoutTotals,
    ComingRows,
    EmptyCart,
    Icon,
    MassOrderResults,
    OrderedFor,
    OrderedLines,
    PageContent,
    PageSidebar,
    PlaceOrder,
    RouterLink,
    SaveTemplate,
    TranslatePipe,
  ],
  templateUrl: './checkout-page.html',
  styleUrl: './checkout-page.css',
  providers: [
    provideCartView('page'),
    CartNews,
    CheckoutReports,
    CheckoutState,
    DeliveryDay,
    NewPrices,
    OrderRoad,
    OrderSimulation,
    SoldOut,
  ],
})
export class CheckoutPage {
  protected readonly cartView = inject(CartViewState);
  /**
   * Its isUnderWay() keeps the page from showing an empty cart while an order runs, since the
   * ordered lines can leave the cart before the customer leaves the page.
   */
  private readonly checkoutOrder = inject(CheckoutOrder);
  protected readonly keepsTemplates = inject(FeaturesService).OrderTemplates;
  protected readonly simulation = inject(OrderSimulation);
  /**
   * Asking for it runs its constructor, which forgets earlier mass orders and starts listening for
   * orders that have been found.
   */
  protected readonly state = inject(CheckoutState);

  /** After an order, the way back leads here once more. */
  protected readonly isEmpty = computed(
    () =>
      this.cartView.hasFailed() ||
      (this.cartView.isKnown() &&
        !this.cartView.hasLines() &&
        !this.checkoutOrder.isUnderWay() &&
        !this.state.isLeaving()),
  );
  protected readonly road = inject(CheckoutRoad);
  protected readonly isKnown = this.cartView.isKnown;

  constructor() {
    const reports = inject(CheckoutReports);
    // Reports step 1 once per visit, for the first cart that passes the test on its id; later
    // changes of the cart are not reported. takeUntilDestroyed has to follow first: placed before
    // it, leaving early would complete the stream without a match, and first would throw an
    // EmptyError.
    inject(Store)
      .select(selectCart)
      .pipe(
        first(({ id }) => id !== ''),
        takeUntilDestroyed(),
      )
      .subscribe(() => reports.report(1));
  }
}
