/*
 * Shows one reward and works out which action fits it: redeem it, save for it or ask for a notice
 * when it is back. Three computed flags decide this from the stock, the price against the balance,
 * the redemption state and the features. At most one of them is true at a time, and none is when a
 * reward in stock and affordable has to wait for a named day.
 */
import { Component, computed, inject, input, output } from '@angular/core';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import type { RewardProduct } from '#app/api/loyalty/types';
import { ProductService } from '#app/catalog/index';
import { FeaturesService } from '#app/core/features/features-service';
import { selectLoyaltyCurrencyFormat } from '#app/core/settings/selectors';
import { ProductImage, ProductMeasures } from '#app/products/index';
import { ButtonComponent } from '#app/ui/button/button';
import { Icon } from '#app/ui/icon/icon';
import { ThumbPipe } from '#app/ui/pipes/asset-paths';
import { CurrencyFormatPipe } from '#app/ui/pipes/currency-format';
import { GridProductNameFormatPipe } from '#app/ui/pipes/texts';
import { NotifyButton } from './notify-button';
import { pointsPrice } from './points-price';
import { Redemption } from './redemption';
import { SavingTarget } from './saving-target';

/** A product that points are spent on, with what can be done about it now. */
@Component({
  selector: 'kav-reward-product',
  imports: [
    ButtonComponent,
    CurrencyFormatPipe,
    GridProductNameFormatPipe,
    Icon,
    NotifyButton,
    ProductImage,
    ProductMeasures,
    ThumbPipe,
    TranslatePipe,
  ],
  templateUrl: './reward-product.html',
  styleUrl: './reward-product.css',
  host: { class: 'product product--grid', '[class.product--unavailable]': '!product().isInStock' },
})
export class RewardProductTile {
  private readonly features = inject(FeaturesService);
  private readonly productService = inject(ProductService);
  protected readonly redemption = inject(Redemption);
  protected readonly savingTarget = inject(SavingTarget);
  protected readonly format = inject(Store).selectSignal(selectLoyaltyCurrencyFormat);
  /**
   * Read once when the tile is created, and dependent on `features` being initialised above it.
   */
  protected readonly hasDetailsLink = !this.features.GotItIntegration;

  readonly product = input.required<RewardProduct>();
  /** Points can be spent now. */
  readonly isActive = input.required<boolean>();
  /** When they can be next; ready to be shown. */
  readonly nextStart = input('');
  readonly balance = input.required<number>();
  readonly openModal = output();
  readonly checkRewardPoints = output();

  protected readonly measures = computed(() => this.productService.getProductMeasures(this.product()));
  protected readonly price = computed(() => pointsPrice(this.product()));
  /**
   * Equality is enough: 100 points pay for a price of 100, 99 do not.
   */
  private readonly isAffordable = computed(() => this.price() <= this.balance());
  /**
   * Also true while points cannot be spent and no next start is named; the spec expects the button
   * to be there but disabled then. A price above the balance rules it out only where saving is
   * offered, since `canBeTarget` takes over there.
   */
  protected readonly isRedeemable = computed(
    () =>
      Boolean(this.product().isInStock) &&
      (this.isActive() || !this.nextStart()) &&
      (this.isAffordable() || !this.savingTarget.isOffered),
  );
  /**
   * Asking for the reverse of `isAffordable` keeps this from being true together with
   * `isRedeemable`. It does not look at `isActive`, so it can be true while redemption is closed.
   */
  protected readonly canBeTarget = computed(
    () => Boolean(this.product().isInStock) && this.savingTarget.isOffered && !this.isAffordable(),
  );
  /**
   * Needs the product to be out of stock, which the other two flags exclude, and redemption to be
   * open.
   */
  protected readonly canWaitFor = computed(
    () => !this.product().isInStock && this.features.BackInStockSubscription && this.isActive(),
  );
}
