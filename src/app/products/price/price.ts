/*
 * Chooses the form in which a price appears. The template asks for a gift first, then for an
 * unspecified price, then for a known one, and the first that holds wins. If none does, no amount
 * is shown. The price per base unit is decided apart from these and can stand beside any of them.
 * All of it is derived from the inputs, the store's settings and the feature flags, so it follows
 * when one of the signals changes.
 */
import { Component, computed, inject, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { CurrencyFormat } from '#app/api/settings/types';
import { CartQuantityService } from '#app/cart/index';
import type { ProductPageName } from '#app/catalog/index';
import { PageName } from '#app/core/config/page-name';
import { injectCountryRules } from '#app/core/country/inject-country-rules';
import { FeaturesService } from '#app/core/features/features-service';
import { selectCurrencyFormat, selectSettingsData, selectStoreSettings } from '#app/core/settings/selectors';
import { StoreService } from '#app/core/store/store-service';
import { withModifiers } from '#app/ui/bem';
import { CurrencyFormatPipe } from '#app/ui/pipes/currency-format';
import { CurrencyFormatOrderSimulationPipe } from '#app/ui/pipes/currency-format-order-simulation';
import { TooltipComponent } from '#app/ui/tooltip/tooltip';
import { injectPackageNames } from '../package-names';

/** What a product costs, after what it did cost. Amounts are in minor units. */
@Component({
  selector: 'kav-price',
  imports: [CurrencyFormatOrderSimulationPipe, CurrencyFormatPipe, TooltipComponent, TranslatePipe],
  template: `
    <div [class]="classes()">
      @if (isGift()) {
        <span class="price__free">{{ 'shared.free' | translate }}</span>
      } @else if (isUnspecified()) {
        <span>
          {{ unspecifiedText() | translate }}
          <kav-tooltip>{{ 'shared.product.price-unspecified-des' | translate }}</kav-tooltip>
        </span>
      } @else if (isKnown()) {
        @if (isReduced()) {
          <s class="price__old">
            <span class="visually-hidden">{{ 'shared.product.price-was' | translate }}</span>
            {{ oldPrice() | currencyFormat: format() }}
          </s>
        }
        @if (isReduced() && isSimulated) {
          <span class="price__new">{{ actualPrice() | currencyFormatOrderSimulation: format() }}</span>
        } @else {
          <span class="price__new">{{ actualPrice() | currencyFormat: format() }}</span>
        }
      }
      @if (hasBaseUnit()) {
        <span class="price__base">
          {{ baseUnitPrice() | currencyFormat: storeFormat() }}
          <b>/ {{ packageName(baseUnit()).toLowerCase() }}</b>
        </span>
      }
    </div>
  `,
})
export class Price {
  private readonly storeService = inject(StoreService);
  private readonly features = inject(FeaturesService);
  protected readonly packageName = injectPackageNames();
  private readonly cartQuantityService = inject(CartQuantityService);
  private readonly settings = this.storeService.sharedSignal(selectStoreSettings);
  private readonly appSettings = this.storeService.sharedSignal(selectSettingsData);
  /** There an order simulation may answer in major units. */
  protected readonly isSimulated = injectCountryRules().simulatesTaxes;
  /**
   * The price per base unit uses this format even when `localCurrencyFormat` replaces it for the
   * other amounts.
   */
  protected readonly storeFormat = this.storeService.sharedSignal(selectCurrencyFormat);

  readonly listPrice = input<number>();
  readonly actualPrice = input<number>();
  readonly salePrice = input(0);
  readonly modifier = input<string>();
  readonly isGift = input(false);
  /** In place of the store's format, for points. */
  readonly localCurrencyFormat = input<CurrencyFormat>();
  readonly isOfflineOrder = input(false);
  readonly baseUnitPrice = input<number>();
  readonly baseUnitOfMeasure = input<string>();
  /**
   * Matters only for the wording of an unspecified price.
   */
  readonly pageName = input<ProductPageName>();

  protected readonly format = computed(() => this.localCurrencyFormat() ?? this.storeFormat());
  /**
   * A missing list price goes in as 0.
   */
  protected readonly oldPrice = computed(() =>
    this.cartQuantityService.getOldPrice(this.listPrice() ?? 0, this.salePrice()),
  );
  /**
   * An old price of 1200 against an actual 1000 is a reduction; 1000 against 1000 is not. A
   * missing actual price counts as 0, so any old price above 0 then passes as reduced.
   */
  protected readonly isReduced = computed(() => {
    // Takes both the store's setting and an offline order. Until the settings are there, the old
    // price is not held back.
    const hidesDeposit = this.settings()?.showProductPriceWithoutEmptiesDeposit && this.isOfflineOrder();
    return this.oldPrice() > (this.actualPrice() ?? 0) && !hidesDeposit;
  });
  /** Some stores sell what has no price yet. */
  protected readonly isKnown = computed(
    () => !this.features.AddProductsWithNoPrice || (this.actualPrice() ?? 0) > 0,
  );
  /**
   * Only an exact 0 is unspecified. With the feature on, a missing price is neither unspecified
   * nor known, so no amount appears. With the feature off, 0 is a known price and is shown as an
   * amount.
   */
  protected readonly isUnspecified = computed(
    () => this.features.AddProductsWithNoPrice && this.actualPrice() === 0,
  );
  protected readonly unspecifiedText = computed(() => {
    // Both conditions are needed: in the order modal with the setting on, the key ends in `-1`;
    // anywhere else the plain key is used.
    const isOrder = this.pageName() === PageName.ORDERMODAL && this.appSettings().showOrderTypeInMyOrdersPage;
    return `shared.product.price-unspecified${isOrder ? '-1' : ''}`;
  });
  /**
   * `Number.isFinite` turns away undefined and NaN without a check of their own. It lets 0
   * through, which is why that is ruled out separately.
   */
  protected readonly hasBaseUnit = computed(
    () =>
      this.features.DisplayUnitPrice && Number.isFinite(this.baseUnitPrice()) && this.baseUnitPrice() !== 0,
  );
  /**
   * Goes through `packageName`, which falls back to the unit itself when it has no translation, so
   * a missing unit still gets a name after the slash.
   */
  protected readonly baseUnit = computed(() => this.baseUnitOfMeasure() ?? 'Case');
  protected readonly classes = computed(() => withModifiers('price', this.modifier()));
}
