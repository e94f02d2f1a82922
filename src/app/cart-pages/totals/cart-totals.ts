/*
 * Gathers all that a totals panel depends on into one context and has plain functions turn that
 * into lines. Store data arrives through a single selector, the rest through inputs, permissions,
 * features and country rules. From these, the context and its credit part are computed, and then
 * the lines, either in the short form for pilots at the checkout or in the full form. The line
 * functions never touch the store: whatever a new line needs must be added to the context first.
 */
import { Component, computed, inject, input, signal } from '@angular/core';
import { Router } from '@angular/router';
import { createSelector, Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import type { ProductRecord } from '#app/api/catalog/types';
import type { CurrencyFormat } from '#app/api/settings/types';
import { Permissions } from '#app/core/session/permissions';
import { selectCart } from '#app/cart/index';
import { AnalyticService } from '#app/core/analytics/index';
import { selectAuthUser } from '#app/core/auth-state/selectors';
import { ConfigurationService } from '#app/core/config/configuration-service';
import { rulesIn } from '#app/core/country/country-rules';
import { FeaturesService } from '#app/core/features/features-service';
import { injectTexts } from '#app/core/language/texts';
import { selectCurrencyFormat, selectSettingsData, selectStoreSettings } from '#app/core/settings/selectors';
import { selectOrderSimulationTaxDetails } from '#app/order-history/index';
import { cartDisclaimer } from '#app/legal/index';
import { Icon } from '#app/ui/icon/icon';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { CurrencyFormatPipe, toMinorUnits } from '#app/ui/pipes/currency-format';
import { injectQuantities, writeQuantity } from '#app/ui/pipes/quantity-format';
import { ScreenDimensionService } from '#app/ui/screen/screen-dimension-service';
import { TooltipComponent } from '#app/ui/tooltip/tooltip';
import { CouponEntry } from '../coupons/coupon-entry';
import { CouponState } from '../coupons/coupon-state';
import { selectCredit } from './credit';
import { CreditContext } from './credit-lines';
import { readSimulatedTaxes } from './simulated-taxes';
import { summaryLines } from './summary-lines';
import { TotalsContext } from './totals-context';
import { totalsLines } from './totals-lines';
import { TotalsRecord } from './totals-record';

/**
 * Bundled so that the component holds one signal in place of six. The selector is memoized and
 * yields a new object only when one of its inputs changes. Settings not yet loaded become an empty
 * object, so their fields can be read without a check.
 */
const selectSurroundings = createSelector(
  selectSettingsData,
  selectStoreSettings,
  selectAuthUser,
  selectCart,
  selectOrderSimulationTaxDetails,
  selectCredit,
  (appSettings, settings = {}, user, storeCart, taxDetails, credit) => ({
    appSettings,
    settings,
    user,
    storeCart,
    taxDetails,
    credit,
  }),
);

/** What a cart, an order, a template or a suggestion comes to, line by line, with the entry of a coupon. */
@Component({
  selector: 'kav-cart-totals',
  imports: [CouponEntry, CurrencyFormatPipe, Icon, TooltipComponent, TranslatePipe],
  templateUrl: './cart-totals.html',
  providers: [CouponState],
})
export class CartTotals {
  private readonly features = inject(FeaturesService);
  private readonly configuration = inject(ConfigurationService).getCurrentConfiguration();
  /**
   * The configuration is fetched once, at construction, so these rules stay fixed for the life of
   * the panel.
   */
  private readonly rules = rulesIn(this.configuration);
  private readonly currencyFormatPipe = inject(CurrencyFormatPipe);
  private readonly modalService = inject(ModalService);
  private readonly screen = inject(ScreenDimensionService);
  private readonly analyticService = inject(AnalyticService);
  private readonly router = inject(Router);
  private readonly store = inject(Store);
  private readonly surroundings = this.store.selectSignal(selectSurroundings);
  private readonly textOf = injectTexts();
  protected readonly write = injectQuantities();

  /**
   * May be missing or null while the host has no cart yet; the context then works with an empty
   * record.
   */
  readonly cart = input<TotalsRecord | null>();
  /** The host's name: a `PageName`, or "checkout". */
  readonly pageName = input('');
  readonly currencyFormat = input<CurrencyFormat>();
  readonly isAppOnline = input(true);
  readonly isCouponHidden = input(false);
  readonly hideDiscounts = input(false);
  readonly showPalletTotal = input(false);
  readonly hideTotal = input(false);
  /** The products that the summary of a checkout can unfold. */
  readonly cartItems = input<readonly ProductRecord[]>([]);
  readonly isOrderSimulationSuccess = input(false);

  /**
   * Provided by this component, so each panel has an instance of its own.
   */
  protected readonly coupons = inject(CouponState);
  protected readonly maySeePrices = inject(Permissions).maySeePrices;
  protected readonly productPriceFormat = this.store.selectSignal(selectCurrencyFormat);
  protected readonly areProductsShown = signal(false);
  private readonly disclaimer = cartDisclaimer();

  protected readonly allowsCoupons = computed(
    () => this.features.Coupons && this.isAppOnline() && !this.isCouponHidden(),
  );
  /**
   * Both conditions count: a pilot sees the full totals on other pages, and other users see them
   * at the checkout too.
   */
  protected readonly isSummary = computed(
    () => this.pageName() === 'checkout' && Boolean(this.surroundings().user?.isPopPilotUser),
  );
  /**
   * No signal is read here, so the address is looked at once and the answer kept for the life of
   * the panel.
   */
  protected readonly isPaymentRetry = computed(() => this.router.url.includes('/retry-payment'));
  protected readonly subtotal = computed(() => this.money(this.cart()?.subTotal));
  protected readonly depositNote = computed(() => this.money(this.cart()?.emptiesDepositTotal));
  /**
   * The applied code is passed only to the summary, which names it in a line of its own.
   */
  protected readonly lines = computed(() =>
    this.isSummary() ? summaryLines(this.context(), this.coupons.appliedCode()) : totalsLines(this.context()),
  );
  protected readonly disclaimerText = computed(() => {
    // Where the country puts the disclaimer beside the order, the checkout's panel leaves it out.
    // The pilots' summary is the exception and still shows it.
    const isBesideOrder = this.rules.putsDisclaimerBesideOrder && this.pageName() === 'checkout';
    return isBesideOrder && !this.isSummary() ? undefined : this.disclaimer();
  });

  /**
   * Recomputed as a whole when a signal read in it changes. That is cheap, since it holds values
   * and small functions, and amounts are written only when a line asks for them.
   */
  private readonly context = computed<TotalsContext>(() => {
    const { appSettings, settings, user, storeCart, taxDetails } = this.surroundings();
    const outlet = user?.contact?.outlet;
    // The country, the host, the outlet and the settings must all agree. If one of them does not,
    // calculatedPallets is null, which differs from the "not known" text for a count of zero.
    const countsOutletPallets =
      this.rules.countsPalletsInTotals &&
      this.showPalletTotal() &&
      outlet?.showCalculatedPackageValue &&
      settings.calculatedPackageValueSource !== 'None';
    // A missing count is treated as 0. Where pallets are counted, 1.23456 is rounded to 1.235
    // before it is written, and 0 gives the "not known" text.
    const pallets = storeCart.palletsQuantity ?? 0;
    return {
      cart: this.cart() ?? {},
      configuration: this.configuration,
      settings,
      appSettings,
      // The host's format is read when this is called, not when the context is built. So it is the
      // lines that depend on it, and they are rewritten when it changes.
      money: (amount, plusForNegative) => this.money(amount, plusForNegative),
      quantity: (amount) => (amount === undefined ? '' : writeQuantity(amount, settings.currencyFormat, 3)),
      // A simulation reports major units, unlike the cart's own amounts. With a format from the
      // host they are converted first, so that both kinds go through the same writer.
      simulatedMoney: (amount) => {
        const format = this.currencyFormat();
        return this.money(format ? toMinorUnits(amount, format) : amount);
      },
      taxes: readSimulatedTaxes(taxDetails),
      isOrderSimulationSuccess: this.isOrderSimulationSuccess(),
      returnsEmpties: this.features.ReturnEmpties,
      isPilotUser: Boolean(user?.isPopPilotUser),
      isCheckout: this.pageName() === 'checkout',
      isWide: this.screen.upLg(),
      hideDiscounts: this.hideDiscounts(),
      hideTotal: this.hideTotal(),
      allowsCoupons: this.allowsCoupons(),
      calculatedPallets: countsOutletPallets
        ? pallets > 0
          ? writeQuantity(Math.round(pallets * 1000) / 1000, settings.currencyFormat, 3)
          : this.textOf('ui.not-known')
        : null,
      countsPallets: pallets > 0 || (storeCart.hectoLiterPerOrder ?? 0) > 0,
      credit: this.credit(),
    };
  });

  /**
   * Without a debtor the terms are empty and the outstanding amount is 0, so the credit lines need
   * no null checks. Whether the debtor is the outlet or its organization has been settled in
   * selectCredit.
   */
  private readonly credit = computed<CreditContext>(() => {
    const { user, credit } = this.surroundings();
    const { debtor, limit, balance } = credit;
    return {
      isChecked: this.features.OutletCreditLimit,
      isCashOutlet: Boolean(user?.contact?.outlet?.isCashOutlet),
      isCashCreditTerms: Boolean(debtor?.isCashCreditTerms),
      balance,
      limit,
      terms: debtor?.creditTerms ?? '',
      outstanding: debtor?.outstandingAmount ?? 0,
      isOnPlan: /\/order-(templates|suggestions)/.test(this.router.url),
    };
  });

  protected showProducts(): void {
    // Toggled first and read afterwards, so that only unfolding is reported, not folding.
    this.areProductsShown.update((areShown) => !areShown);
    if (this.areProductsShown()) {
      this.analyticService.sendClickEventInfo('expand_products_subtotal_checkout');
    }
  }

  protected showTermsAndUseModal(): void {
    this.modalService.toggleModal(ModalId.termsAndConditions, true);
  }

  /**
   * The subtotal, the deposit note and the context's amounts all pass through here, which keeps
   * them in one format.
   */
  private money(amount?: number, plusForNegative = false): string {
    return this.currencyFormatPipe.transform(amount, this.currencyFormat(), false, plusForNegative);
  }
}
