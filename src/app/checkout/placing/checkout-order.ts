import { computed, inject, Service, signal } from '@angular/core';
import { Store } from '@ngrx/store';
import { defaultIfEmpty, Observable, of, switchMap } from 'rxjs';
import type { CreateOrderRequest } from '#app/api/carts/types';
import { Permissions } from '#app/core/session/permissions';
import {
  cartCreateOrder,
  cartCreateOrders,
  cartErrorClear,
  isMassOrder,
  OrderSender,
  type SeenCart,
  selectCart,
} from '#app/cart/index';
import { AppInsightsService, TelemetryEventName } from '#app/core/analytics/index';
import { injectCountryRules } from '#app/core/country/inject-country-rules';
import { FeaturesService } from '#app/core/features/features-service';
import { LoaderService } from '#app/core/loader/loader-service';
import { AlertService } from '#app/core/messages/alert-service';
import { selectSettingsData } from '#app/core/settings/selectors';
import { PaymentChoice } from '#app/payments/index';
import { CurrencyFormatPipe } from '#app/ui/pipes/currency-format';
import { DayCheck } from '../delivery/day-check';
import { OrderRemarks } from '../remarks/order-remarks';
import { CartValidation } from './cart-validation';
import { MassOrder, mostPurchaseOrders } from './mass-order';
import { findObstacle, selectOrderSituation } from './obstacles';
import { orderRequest } from './order-request';

/** Turns a press on the button into one order, or into one for each supplier. */
@Service()
export class CheckoutOrder {
  private readonly alertService = inject(AlertService);
  private readonly cartValidation = inject(CartValidation);
  private readonly dayCheck = inject(DayCheck);
  private readonly currencyFormat = inject(CurrencyFormatPipe);
  private readonly features = inject(FeaturesService);
  private readonly loaderService = inject(LoaderService);
  private readonly massOrder = inject(MassOrder);
  private readonly orderSender = inject(OrderSender);
  private readonly paymentChoice = inject(PaymentChoice);
  private readonly remarks = inject(OrderRemarks);
  private readonly store = inject(Store);
  private readonly telemetry = inject(AppInsightsService);
  private readonly rules = injectCountryRules();
  private readonly appSettings = this.store.selectSignal(selectSettingsData);
  private readonly cart = this.store.selectSignal(selectCart);
  private readonly situation = this.store.selectSignal(selectOrderSituation);
  private readonly permissions = inject(Permissions);

  /** Without the network nobody can find out about an earlier order, and another cart can be ordered meanwhile. */
  readonly isUnderWay = computed(() =>
    this.situation().isOnline ? this.orderSender.isUnderWay() : this.orderSender.isPressed(),
  );
  /** Nobody has answered the last order, and it may still arrive. */
  readonly isAsking = computed(() => this.isUnderWay() && !this.orderSender.isPressed());
  /** Drinks with and without alcohol become two orders. */
  readonly isSeparateOrder = signal(false);

  readonly obstacle = computed(() =>
    findObstacle(this.situation(), {
      mayOrder: this.permissions.mayOrder(),
      isPhoneWrong: this.remarks.isPhoneWrong(),
      checksOrganizationCredit: this.features.OrganizationLevelCreditLimitCheck,
      acceptsPrices: Boolean(this.rules.acceptsNewPrices),
      asksForDay: this.features.SelectDeliveryDate,
      isDayGone: this.dayCheck.gone() > 0,
      hasTooManyOrders: isMassOrder(this.situation().lines) && this.massOrder.count() > mostPurchaseOrders,
    }),
  );

  /** Whoever `acceptsWarnings` has read what the back office says about this cart, and orders it all the same. */
  createOrder(seen: SeenCart, acceptsWarnings = false): void {
    // A question may have stood open for long, while another tab ordered.
    if (this.isAsking() || this.obstacle()) return;
    // Why the last press has failed would be read as the outcome of this one.
    this.alertService.reset();
    this.orderSender.press(seen);
    this.loaderService.setLoadingText(this.paymentChoice.waitingText());
    this.telemetry.startTrackingEvent(TelemetryEventName.OrderCreateResponseTime);
    this.telemetry.startTrackingEvent(TelemetryEventName.OrderCreateFullResponseTime);
    if (this.permissions.maySeeMoney()) {
      const total = this.currencyFormat.transformToFloat(
        this.cart().total,
        this.situation().settings?.currencyFormat,
      );
      this.telemetry.trackEvent(TelemetryEventName.CartTotal, { total });
    }
    // Else the order would carry the warnings about an earlier one.
    if (!acceptsWarnings) this.store.dispatch(cartErrorClear());
    this.check(seen, acceptsWarnings)
      // Who signs out meanwhile leaves no answer, and the next user shall be able to order.
      .pipe(defaultIfEmpty(false))
      .subscribe((isAccepted) => {
        if (isAccepted) this.send();
        else this.end();
      });
  }

  /** What an order without the network carries besides its lines. */
  offlineRequest(): CreateOrderRequest {
    return {
      ...orderRequest(this.cart(), this.remarks.toSend(), null),
      splitAlcoholicNonAlcoholicProducts: this.isSeparateOrder(),
    };
  }

  end(): void {
    this.loaderService.clearLoadingText();
    this.orderSender.release();
  }

  private check(seen: SeenCart, acceptsWarnings: boolean): Observable<boolean> {
    return this.dayCheck
      .isStillPossible()
      .pipe(switchMap((isPossible) => (isPossible ? this.checkCart(seen, acceptsWarnings) : of(false))));
  }

  private checkCart(seen: SeenCart, acceptsWarnings: boolean): Observable<boolean> {
    if (this.isCheckedByPurchaseOrder()) return this.massOrder.place();
    return acceptsWarnings || !this.asksBackOffice() ? of(true) : this.cartValidation.validate(seen);
  }

  private send(): void {
    const separates = !this.isCheckedByPurchaseOrder();
    this.store.dispatch(this.isSplit() ? cartCreateOrders(separates) : cartCreateOrder());
  }

  private isCheckedByPurchaseOrder(): boolean {
    return this.features.ExternalCartValidation && isMassOrder(this.situation().lines);
  }

  private asksBackOffice(): boolean {
    if (!this.features.ExternalCartValidation) return false;
    const { settings } = this.situation();
    const [coupon] = this.cart().coupons ?? [];
    return (
      !this.rules.checksOnlyCoupons ||
      Boolean(settings?.externalPromotionValidation && coupon?.appliedSuccessfully)
    );
  }

  private isSplit(): boolean {
    return (
      this.isSeparateOrder() ||
      this.features.SplitOrdersBySuppliersWhenCheckout ||
      Boolean(this.appSettings().splitOrderByPOSM) ||
      isMassOrder(this.situation().lines)
    );
  }
}
