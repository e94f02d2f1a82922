/*
 * Draws one product from signals: the page passes in the record and the kind of view, and computed
 * values decide which parts the markup may show. Three sources feed those decisions: feature
 * flags, read once when the component is built; store settings, followed as signals; and the view
 * itself, be it grid, list or details. Control flows back through outputs, so a switch that the
 * user flips reaches the page as an event and shows here once the page passes in a new record.
 */
import { Component, computed, inject, input, output } from '@angular/core';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import type { ProductRecord } from '#app/api/catalog/types';
import type { ProductAvailability } from '#app/api/distributor/types';
import { ProductService } from '#app/catalog/index';
import { PageName } from '#app/core/config/page-name';
import { FeaturesService } from '#app/core/features/features-service';
import { selectCurrencyFormat, selectStoreSettings } from '#app/core/settings/selectors';
import { ProductImage, ProductMeasures } from '#app/products/index';
import { CurrencyFormatPipe } from '#app/ui/pipes/currency-format';
import { ScreenDimensionService } from '#app/ui/screen/screen-dimension-service';
import { SelectComponent } from '#app/ui/select/select';
import { SwitchComponent } from '#app/ui/switch/switch';

/**
 * Pairs the record as it stood with the status that is wanted for it, so the record inside does
 * not yet carry the choice.
 */
export interface AvailabilityChoice {
  product: ProductAvailability;
  /** In stock. */
  status: boolean;
}

/**
 * A product of a distributor's own catalogue, in a list, on a card or in the product's details. It changes nothing
 * itself: its page keeps the choices until they are saved, and hands over the changed record.
 */
@Component({
  selector: 'distributor-catalog-product',
  imports: [
    CurrencyFormatPipe,
    ProductImage,
    ProductMeasures,
    SelectComponent,
    SwitchComponent,
    TranslatePipe,
  ],
  templateUrl: './catalog-product.html',
  styleUrl: './catalog-product.css',
  host: {
    class: 'product',
    '[class.product--card]': 'isGridViewActive()',
    '[class.product--modal]': 'isInDetails()',
    '[class.product--not-activate]': 'canBeActivated && !product().isActive',
  },
})
export class DistributorCatalogProduct {
  private readonly features = inject(FeaturesService);
  private readonly isWide = inject(ScreenDimensionService).upLg;
  private readonly productService = inject(ProductService);
  private readonly store = inject(Store);
  private readonly settings = this.store.selectSignal(selectStoreSettings);

  readonly product = input.required<ProductAvailability>();
  readonly pageName = input<string>();
  readonly isGridViewActive = input(false);
  readonly showPrices = input(false);

  readonly selectStatus = output<AvailabilityChoice>();
  readonly preorderChanged = output<ProductAvailability>();
  readonly activateChanged = output<ProductAvailability>();
  readonly openModal = output<ProductAvailability>();
  readonly openPriceModal = output<ProductAvailability>();

  /**
   * Either flag is enough here, but `hasActivation` asks for the first one where space is short.
   */
  protected readonly canBeActivated =
    this.features.ProductActivationFlow || this.features.UseCategoriesAsPrimaryCatalogFilter;
  protected readonly hasSku = this.features.ShowDistributorLineItemSku;
  /**
   * Excludes `hasPreorder`, which needs the same two flags the other way round. With both flags
   * on, or both off, neither control is offered.
   */
  protected readonly hasAvailability = this.features.StockControl && !this.features.AllowPreorder;

  protected readonly isInDetails = computed(() => this.pageName() === PageName.PRODUCTDETAILMODAL);
  /** Markup. */
  protected readonly measures = computed(() =>
    this.productService.getProductMeasures(this.product().product ?? ({} as ProductRecord)),
  );
  protected readonly currencyFormat = this.store.selectSignal(selectCurrencyFormat);
  protected readonly hasPrices = computed(
    () =>
      this.features.AllowPriceManagementOnDistributorPortal && this.showPrices() && !this.isGridViewActive(),
  );
  /**
   * The general price comes first, under the made-up group `all-customers`, so the markup can
   * treat it as one more group. A general price of 8 and two group prices give three rows; a
   * missing or zero general price gives just the two.
   */
  protected readonly prices = computed(() => {
    const { priceForAllCustomers, userGroupPrices = [] } = this.product();
    const forAll = priceForAllCustomers ? [{ userGroup: 'all-customers', price: priceForAllCustomers }] : [];
    return [...forAll, ...userGroupPrices];
  });
  /**
   * Stays false until the settings have arrived.
   */
  protected readonly canChangeAvailability = computed(() =>
    Boolean(this.settings()?.checkProductsAvailability),
  );
  protected readonly hasPreorder = computed(
    () => this.features.AllowPreorder && !this.features.StockControl && !this.isInDetails(),
  );
  protected readonly hasStockNumber = computed(
    () => !this.isInDetails() && Boolean(this.settings()?.distributorPortalStockNumber),
  );
  /**
   * A narrow list or a grid card has no room, so there the categories flag alone does not bring
   * the control up. With that flag alone, a wide list gives true and a narrow one false. The
   * details count as roomy on a screen of any width.
   */
  protected readonly hasActivation = computed(() => {
    const hasRoom = !this.isGridViewActive() && (this.isInDetails() || this.isWide());
    return hasRoom ? this.canBeActivated : this.features.ProductActivationFlow;
  });

  protected changeProductAvailability(status: boolean): void {
    this.selectStatus.emit({ product: this.product(), status });
  }
}
