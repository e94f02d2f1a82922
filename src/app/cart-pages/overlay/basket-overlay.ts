/*
 * Shows the cart in a sheet, with short totals and the ways out of it. What it displays comes from
 * the store through `CartViewState`, and the totals are recomputed when that state or the
 * permission to see prices changes. Both ways out deal with the sheet before they navigate: `goTo`
 * closes it in any case, `checkOut` only while the road to the checkout is open.
 */
import { Component, computed, inject, input } from '@angular/core';
import { Router } from '@angular/router';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { Permissions } from '#app/core/session/permissions';
import { FeaturesService } from '#app/core/features/features-service';
import { selectDepot } from '#app/depots/index';
import { trackingData } from '#app/ui/bem';
import { ButtonComponent } from '#app/ui/button/button';
import { Icon } from '#app/ui/icon/icon';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { CurrencyFormatPipe } from '#app/ui/pipes/currency-format';
import { asDeduction } from '#app/ui/pipes/signs';
import { savingsOf } from '#app/ui/totals/amounts';
import { Totals, TotalsLine } from '#app/ui/totals/totals';
import { CartChecks } from '../checks/cart-checks';
import { CartErrors } from '../checks/cart-errors';
import { CheckoutObstacle } from '../checks/checkout-obstacle';
import { CheckoutRoad } from '../checks/checkout-road';
import { CartLines } from '../lines/cart-lines';
import { CartPalletCounter } from '../parts/cart-pallet-counter';
import { CartViewState } from '../parts/cart-view';
import { EmptyCart } from '../parts/empty-cart';
import { OrderedFor } from '../parts/ordered-for';
import { provideCartView } from '../parts/provide-cart-view';

/** The cart as a sheet over the page, on phones. */
@Component({
  selector: 'kav-basket-overlay',
  imports: [
    ButtonComponent,
    CartErrors,
    CartLines,
    CartPalletCounter,
    CheckoutObstacle,
    CurrencyFormatPipe,
    EmptyCart,
    Icon,
    OrderedFor,
    Totals,
    TranslatePipe,
  ],
  templateUrl: './basket-overlay.html',
  styles: `
    .subtotal {
      align-self: center;
    }

    .templates {
      display: grid;
      justify-items: center;
      text-align: center;
    }
  `,
  providers: provideCartView('overlay'),
})
export class BasketOverlay {
  /**
   * Used as a plain object, not in a template: the lines of `totals` carry finished text, so the
   * amounts are formatted in code.
   */
  private readonly currencyFormat = inject(CurrencyFormatPipe);
  private readonly modalService = inject(ModalService);
  private readonly router = inject(Router);

  /** "widget" when the header's cart opened it. */
  readonly data = input<string>();

  protected readonly checks = inject(CartChecks);
  protected readonly depot = inject(Store).selectSignal(selectDepot);
  protected readonly view = inject(CartViewState);
  protected readonly maySeePrices = inject(Permissions).maySeePrices;
  private readonly road = inject(CheckoutRoad);

  /**
   * A plain value, read once when the sheet is created, unlike the signals around it.
   */
  protected readonly hasTemplates = inject(FeaturesService).OrderTemplates;
  protected readonly tracking = trackingData('link_click', 'Continue Shopping', 'Cart');

  /**
   * Just the promotions' share of the savings. Zero makes the discount line disappear from
   * `totals`.
   */
  protected readonly savings = computed(() => savingsOf(this.view.shown().cart).promotions);
  /**
   * Empty without lines or without the permission to see prices. Otherwise, with a subtotal of 950
   * and promotions of 21, there are two lines, 950 and 21 as a deduction; with promotions of 0
   * only the first remains. Each line can also be hidden by its own setting.
   */
  protected readonly totals = computed<TotalsLine[]>(() => {
    const { cart, currencyFormat, settings } = this.view.shown();
    if (!this.view.hasLines() || !this.maySeePrices()) return [];
    const money = (amount: number) => this.currencyFormat.transform(amount, currencyFormat);
    const products = { title: 'shared.totals.products-subtotal', value: money(cart.subTotal) };
    const promotions = {
      title: 'shared.totals.promotionalDiscount',
      value: asDeduction(money(this.savings())),
      look: 'discount' as const,
    };
    // Settings that are not there yet hide nothing, because the optional chaining gives
    // `undefined`.
    return [
      ...(settings?.hideSubtotal ? [] : [products]),
      ...(this.savings() && !settings?.hideCartDiscountTotal ? [promotions] : []),
    ];
  });

  protected goTo(url: string): void {
    // Navigating is a separate step, so the sheet is closed explicitly and does not depend on the
    // change of route.
    this.modalService.toggleModal(ModalId.basketOverlayPopup, false);
    void this.router.navigateByUrl(url);
  }

  protected checkOut(): void {
    // The question about empties takes the place of the sheet, and the errors stand on it.
    if (!this.road.isClosed()) this.modalService.toggleModal(ModalId.basketOverlayPopup, false);
    // Called on a closed road too, with the sheet still open. The closing above has to come first,
    // or it would follow whatever the road opens.
    this.road.navigateToCheckout();
  }
}
