/*
 * Lets one reward be looked at in full and ordered. The typed number runs from the quantity field
 * through `wanted` into `price`, so the sum follows the typing, while an order takes the quantity
 * that `redeem` is passed. Stock, the redemption window and the features decide whether it can be
 * redeemed or waited for. `Redemption` carries out the order, and `AlertService` is reset when the
 * dialog goes.
 */
import { Component, computed, inject, input, OnDestroy, signal, viewChild } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import type { FulfillmentCenter } from '#app/api/fulfillment-centers/types';
import type { RewardProduct } from '#app/api/loyalty/types';
import { ProductService } from '#app/catalog/index';
import { FeaturesService } from '#app/core/features/features-service';
import { AlertService } from '#app/core/messages/alert-service';
import { selectLoyaltyCurrencyFormat } from '#app/core/settings/selectors';
import { LoyaltyService, selectRedemptionWindowStatus } from '#app/loyalty/index';
import { ImageCarousel, ProductFactList, ProductMeasures, QuantityInput } from '#app/products/index';
import { ButtonComponent } from '#app/ui/button/button';
import { Icon } from '#app/ui/icon/icon';
import { CurrencyFormatPipe } from '#app/ui/pipes/currency-format';
import { NotifyButton } from './notify-button';
import { PhoneTopup } from './phone-topup';
import { pointsPrice } from './points-price';
import { PhoneCharge, Redemption } from './redemption';

/** Everything about one reward, and how many of it are wanted. Top-ups and vouchers ask for a phone instead. */
@Component({
  selector: 'kav-rewards-product-modal',
  imports: [
    ButtonComponent,
    CurrencyFormatPipe,
    ProductFactList,
    ProductMeasures,
    Icon,
    ImageCarousel,
    NotifyButton,
    PhoneTopup,
    QuantityInput,
    TranslatePipe,
  ],
  templateUrl: './rewards-product-modal.html',
  styleUrl: './rewards-product-modal.css',
})
export class RewardsProductModal implements OnDestroy {
  private readonly alertService = inject(AlertService);
  private readonly features = inject(FeaturesService);
  private readonly productService = inject(ProductService);
  protected readonly redemption = inject(Redemption);

  private readonly window = inject(Store).selectSignal(selectRedemptionWindowStatus);
  protected readonly format = inject(Store).selectSignal(selectLoyaltyCurrencyFormat);
  /**
   * Undefined until the service has emitted for the first time, which a condition in the template
   * takes as false.
   */
  protected readonly hasPoints = toSignal(inject(LoyaltyService).loyaltyBalanceEnable());

  readonly product = input.required<RewardProduct>();
  /** Who sends it. */
  readonly depot = input.required<FulfillmentCenter | null>();

  /**
   * Undefined as long as no quantity field is rendered; `wanted` is 0 then and the price that of
   * one. At 100 points each, 3 wanted come to 300, and 0 wanted still show 100 and not 0.
   */
  private readonly field = viewChild(QuantityInput);
  /** What is typed counts at once; `quantity` has it once the field is left. */
  protected readonly wanted = computed(() => this.field()?.number() ?? 0);
  /** Of all that are wanted, since "Redeem" takes so much. */
  protected readonly price = computed(() => pointsPrice(this.product()) * (this.wanted() || 1));
  /** Each costs the price of the reward. One that comes in a package is one piece, whatever is in it. */
  protected readonly piece = computed((): RewardProduct => ({
    ...this.product(),
    packageSize: undefined,
    firstQuantityStep: undefined,
    secondQuantityStep: undefined,
  }));
  /**
   * Starts at 0 and is not what `price` counts: that follows `wanted`, so the sum can change
   * before this does.
   */
  protected readonly quantity = signal(0);
  protected readonly measures = computed(() => this.productService.getProductMeasures(this.product()));
  /**
   * A product without a type becomes an empty string, which is not in the list, so it does not
   * count as one for a phone. The match is exact, capitals included.
   */
  protected readonly isForPhone = computed(() =>
    ['Topup', 'Voucher'].includes(this.product().externalProductType ?? ''),
  );
  /**
   * False as long as the window is not known.
   */
  protected readonly isActive = computed(() => Boolean(this.window()?.isActive));
  /**
   * Stays true outside the window unless a next start is known, and so also while the window
   * itself is unknown. Once there is a next start date, only an active window makes it true.
   */
  protected readonly isRedeemable = computed(
    () => Boolean(this.product().isInStock) && (this.isActive() || !this.window()?.nextStartDate),
  );
  /**
   * The stock keeps this apart from `isRedeemable`: one needs the product out of stock, the other
   * in stock.
   */
  protected readonly canWaitFor = computed(
    () => this.isActive() && this.features.BackInStockSubscription && !this.product().isInStock,
  );
  /**
   * The names become the ends of translation keys, and a fact without a value is dropped by giving
   * `flatMap` an empty array. A package name 'Box' with no alcohol content leaves one entry, with
   * the key 'shared.modals.product-details.packaging-title'. A content of 0 is dropped as well.
   */
  protected readonly facts = computed(() => {
    const { alcoholContent, packageName } = this.product();
    const facts = { 'packaging-title': packageName, 'content-title': alcoholContent };
    return Object.entries(facts).flatMap(([name, value]) =>
      value ? [{ key: `shared.modals.product-details.${name}`, value }] : [],
    );
  });

  /** What went wrong here is over. */
  ngOnDestroy(): void {
    this.alertService.reset();
  }

  /**
   * `charge` may be left out, as for rewards that need no phone. Product and depot are read at the
   * call, so the order is for what the dialog holds at that moment.
   */
  protected redeem(quantity: number, charge?: PhoneCharge): void {
    this.redemption.order({ product: this.product(), depot: this.depot() }, quantity, charge);
  }
}
