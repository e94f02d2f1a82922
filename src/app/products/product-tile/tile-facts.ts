import { computed, inject } from '@angular/core';
import { UserType } from '#app/api/security/types';
import { isCatalogue, packagesInOne, ProductService } from '#app/catalog/index';
import { OPCO_CONFIGURATION } from '#app/core/config/opco-configuration';
import { PageName } from '#app/core/config/page-name';
import { injectTexts } from '#app/core/language/texts';
import { injectPackageNames } from '../package-names';
import type { Tile } from './tile';

/** What a tile can say about its product. A fact that the country, the store or the user does without is null. */
export class TileFacts {
  private readonly productService = inject(ProductService);
  private readonly options = inject(OPCO_CONFIGURATION);
  private readonly packageName = injectPackageNames();
  private readonly textOf = injectTexts();

  constructor(private readonly tile: Tile) {}

  readonly image = computed(() => {
    const { imageUrl, images } = this.record;
    return imageUrl || images?.[0];
  });
  readonly measures = computed(() =>
    this.productService.getProductMeasures({ ...this.record, packageName: this.countedPackage() }),
  );
  readonly baseUnit = computed(() => this.productService.setProductBaseUnitOfMeasure(this.record));
  readonly sku = computed(() => {
    const { features, isCustomer, settings } = this.context;
    const userType = this.tile.userType();
    const isSeller = userType === UserType.Distributor || userType === UserType.SubDistributor;
    const isShown =
      (isSeller && features.ShowDistributorLineItemSku) || (isCustomer && settings()?.showSkuInProductList);
    return isShown ? this.record.sku : null;
  });
  /** What one package costs. */
  readonly eachPrice = computed(() => {
    const { canReadPrices, features, rules } = this.context;
    const { emptiesReturn, isGift, isReturnableEmpty, placedPrice, salePrice, unitCurrent } = this.record;
    const isHidden = rules.hidesPackagePrices && this.tile.pageName() !== PageName.DELIVERYDETAILSMODAL;
    if (isHidden || isGift || features.SelectUnitOfMeasure || !canReadPrices()) return null;
    return unitCurrent?.salePrice || placedPrice || salePrice || (isReturnableEmpty ? emptiesReturn : null);
  });
  /** An invoiced line that was not delivered has none. */
  readonly orderedEachPrice = computed(() =>
    !this.record.quantity && this.record.hasInvoice ? null : this.eachPrice(),
  );
  /** The first word says it: "Crate 20" is a crate. Some languages begin with the number, and need them all. */
  readonly package = computed(() => {
    const packageName = this.record.packageName ?? '';
    return /^\d/.test(packageName) ? packageName : (packageName.split(/\s/)[0] ?? '');
  });
  /** What one bottle costs. */
  readonly singlePrice = computed(() => {
    const { canReadPrices, features, rules } = this.context;
    const { isGift, packageSize, salePrice } = this.record;
    const isShown =
      features.DisplaySingleUnitPriceBasedOnPackageSize &&
      rules.pricesBottles &&
      isCatalogue(this.tile.pageName()) &&
      canReadPrices() &&
      !isGift;
    return isShown && packageSize && packageSize > 0 && salePrice > 0 ? salePrice / packageSize : null;
  });
  readonly deposit = computed(() => {
    const { canReadPrices, settings } = this.context;
    return canReadPrices() && !settings()?.hideEmptiesDeposit ? this.record.emptiesDeposit || null : null;
  });
  readonly excise = computed(() =>
    this.context.settings()?.showExciseInProduct ? this.record.excise || null : null,
  );
  readonly isPromoted = computed(() => {
    const { isPromo, product, promoStatements } = this.record;
    return Boolean(isPromo || promoStatements || product?.promoStatements || this.hasInvoicedDiscount);
  });
  readonly hasPromoLabel = computed(() => {
    if (this.options.customPromoCondition) {
      return this.hasInvoicedDiscount && this.tile.pageName() !== 'Promotions';
    }
    // A countdown says it as well; only the catalogue has one.
    return this.isPromoted() && !(this.record.showPromoTimer && isCatalogue(this.tile.pageName()));
  });
  readonly isFeatured = computed(() => {
    const { isFeatured, isHighProfitMargin } = this.record;
    return (
      Boolean(isFeatured && !isHighProfitMargin) &&
      this.tile.stock.isOrderable() &&
      this.tile.pageName() !== 'Promotions'
    );
  });

  /** What the quantity of the tile counts: where pallets and trucks are ordered, that is one of those. */
  private countedPackage(): string | undefined {
    const { packageName, unitCurrent } = this.record;
    const { configuration, url } = this.context;
    const packages = packagesInOne(this.record, {
      configuration,
      pageName: this.tile.pageName(),
      url: url(),
    });
    if (packages === 1) return unitCurrent?.packageName ?? packageName;
    return this.textOf('ui.labelled', {
      label: this.packageName(unitCurrent?.packageType),
      value: `${packages} × ${packageName}`,
    });
  }

  private get record() {
    return this.tile.record();
  }
  private get context() {
    return this.tile.context;
  }
  private get hasInvoicedDiscount(): boolean {
    return this.productService.showPromoLabel(this.record);
  }
}
