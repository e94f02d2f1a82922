/*
 * Works out up to three hints about a quantity: the pieces in the ordered packages, the load as a
 * weight or as pallets, and the pallets ordered. Each is a computed signal that the template tests
 * first, so a falsy result leaves its line out. The hints count from different sources: the first
 * from the number in the field, the weight from the cart's quantity, the last from the product's
 * own current unit. Settings and outlet are signals of the store, so the hints follow when these
 * change.
 */
import { Component, computed, inject, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { ProductRecord } from '#app/api/catalog/types';
import { isCatalogue, packagesInOne, type ProductPageName } from '#app/catalog/index';
import { selectContactOutlet } from '#app/core/auth-state/selectors';
import { ConfigurationService } from '#app/core/config/configuration-service';
import { PageName } from '#app/core/config/page-name';
import { injectCountryRules } from '#app/core/country/inject-country-rules';
import { cratesInPackage } from '#app/core/quantity/units';
import { StandingPage } from '#app/core/router-state/standing-page';
import { selectStoreSettings } from '#app/core/settings/selectors';
import { StoreService } from '#app/core/store/store-service';
import { writeQuantity } from '#app/ui/pipes/quantity-format';
import { TransformWeightPipe } from '#app/ui/pipes/transform-weight';
import { QuantityService } from './quantity-service';

/** What a quantity comes to, below the quantity input: pieces, tons or pallets. */
@Component({
  selector: 'kav-quantity-notes',
  imports: [TranslatePipe],
  template: `
    @if (hasHint()) {
      <span class="quantity-input__hint" [class.quantity-input__hint--hidden]="quantity() <= 0">
        {{ 'cart.product-total-in-package' | translate: hint() }}
      </span>
    }
    @if (load(); as load) {
      <span class="quantity-input__hint">{{
        load.value > 0
          ? (load.unit | translate: { count: write(load.value, 3) })
          : ('ui.not-known' | translate)
      }}</span>
    }
    @if (pallets(); as pallets) {
      <span class="quantity-input__hint">{{ palletText | translate: { count: write(pallets, 2) } }}</span>
    }
  `,
})
export class QuantityNotes {
  readonly product = input<ProductRecord>();
  /** What the cart holds, and what stands in the field. */
  readonly quantity = input(0);
  readonly number = input(0);
  readonly readonly = input(false);
  readonly isEmpties = input(false);
  readonly showWeightBlock = input(false);
  readonly pageName = input<ProductPageName>();

  private readonly storeService = inject(StoreService);
  private readonly settings = this.storeService.sharedSignal(selectStoreSettings);
  private readonly outlet = this.storeService.sharedSignal(selectContactOutlet);
  private readonly url = inject(StandingPage).url;
  private readonly quantityService = inject(QuantityService);
  /**
   * Taken once, when the component is created, whereas settings and outlet are read afresh through
   * signals.
   */
  private readonly configuration = inject(ConfigurationService).getCurrentConfiguration();
  private readonly rules = injectCountryRules();
  protected readonly palletText = 'cart.main.pallet.unit-of-measure';
  /**
   * Called from code and not from the template, so the pipe is missing from `imports`.
   */
  private readonly tons = new TransformWeightPipe();

  /**
   * A missing or zero package size hides the hint. At a quantity of 0 the span stays in the page
   * with its hidden class, except in the dialog below, where it is left out.
   */
  protected readonly hasHint = computed(
    () =>
      this.settings()?.showPackageHintForProductQuantity &&
      this.product()?.packageSize &&
      !this.readonly() &&
      !this.isEmpties() &&
      // The rows of this dialog are short.
      !(this.pageName() === PageName.FASTORDERMODAL && this.quantity() <= 0),
  );
  protected readonly hint = computed(() => {
    const product = this.product();
    if (!product) return {};
    const { quantity, packageSize = 0 } = product;
    const place = { configuration: this.configuration, pageName: this.pageName(), url: this.url() };
    // The number in the field wins, and 0 falls back to the product's own quantity. With 0.5 in
    // the field, 12 pieces a crate, 2 crates and 1 package in one, the package size is 24, which
    // gives "1/2" and 12 pieces.
    const part = this.quantityService.calculatePackagePart({
      quantity: this.number() || quantity,
      packageSize: packageSize * cratesInPackage(product) * packagesInOne(product, place),
    });
    return { size: part.packageSize, count: part.totalQuantity };
  });

  protected readonly load = computed(() => {
    const source = this.settings()?.calculatedPackageValueSource;
    const url = this.url();
    // The outlet must allow the load, and one of three places must ask for it. Order templates and
    // suggestions hide it even where `showWeightBlock` is set.
    const isShown =
      this.outlet()?.showCalculatedPackageValue &&
      (this.showWeightBlock() || this.pageName() === PageName.SUMMARY || url.includes('/checkout')) &&
      !/\/order-(templates|suggestions)/.test(url);
    if (!isShown || source === 'None') return null;
    const product: Partial<ProductRecord> = this.product() ?? {};
    const { packageWeight = 0, palletsQuantity = 0 } = product;
    const weight = packageWeight * cratesInPackage(product) * this.quantity();
    // A value of 0 still returns an object, so the template says "not known" instead of dropping
    // the line. Any source but 'Weight' and 'None', a missing one too, shows the product's pallets
    // as they stand, not multiplied by the quantity.
    return source === 'Weight'
      ? { value: this.tons.transform(weight), unit: 'cart.main.weight.ton' }
      : { value: palletsQuantity, unit: this.palletText };
  });

  protected readonly pallets = computed(() => {
    const isPlace =
      (this.rules.countsPalletsInCatalogue && isCatalogue(this.pageName())) ||
      (this.rules.countsPalletsInCart && this.pageName() === PageName.CARTSIDEBAR);
    const product = this.product();
    const { packagesPerPallet = 0, unitCurrent } = product ?? {};
    const ordered = (unitCurrent?.quantity ?? 0) * cratesInPackage(product ?? {});
    // 30 ordered with 2 crates each and 40 to a pallet make 60 / 40 = 1.5. Both checks for more
    // than 0 matter: they prevent a division by zero and hide the line when nothing is ordered.
    return isPlace && packagesPerPallet > 0 && ordered > 0 ? ordered / packagesPerPallet : null;
  });

  /**
   * `toFixed` rounds and `Number` drops the trailing zeros: 1.2346 with 3 decimals becomes 1.235,
   * and 1.50 becomes 1.5.
   */
  protected write(value: number, decimals: number): string {
    return writeQuantity(Number(value.toFixed(decimals)), this.settings()?.currencyFormat, decimals);
  }
}
