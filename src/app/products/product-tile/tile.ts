import { computed, Directive, inject, input, output, Signal, TemplateRef } from '@angular/core';
import type { FormGroup } from '@angular/forms';
import { Store } from '@ngrx/store';
import type { LineItem } from '#app/api/carts/types';
import type { Product, ProductRecord } from '#app/api/catalog/types';
import type { OrderLineItem } from '#app/api/orders/types';
import type { UserType } from '#app/api/security/types';
import { CartErrorService, cartInProgress } from '#app/cart/index';
import { invoicedPrice, type ProductPageName } from '#app/catalog/index';
import { ConfigurationService } from '#app/core/config/configuration-service';
import { PageName } from '#app/core/config/page-name';
import { writeQuantity } from '#app/ui/pipes/quantity-format';
import { amendedLine, minimumQuantityOf } from './minimum-quantity';
import { TileStock } from './stock';
import { TileContext } from './tile-context';
import { TileFacts } from './tile-facts';
import { tilePrices } from './tile-prices';
import { TileRemoval } from './tile-removal';
import { ProductUnits } from './units/product-units';

/** Any product, cart line or order line. */
export type TileRecord = ProductRecord &
  Partial<Product & LineItem & OrderLineItem> & {
    /** How much has arrived, as somebody has said before. */
    toldQuantity?: number;
  };

/**
 * Everything that the views of a product have in common: what they are given, and what follows from it. A view
 * injects it and holds no rule of its own about prices, stock, limits or units.
 */
@Directive()
export abstract class Tile {
  private readonly store = inject(Store);
  private readonly units = inject(ProductUnits);
  private readonly cartErrorService = inject(CartErrorService);
  private readonly takesAll = inject(ConfigurationService).takesWholeCart();
  readonly context = inject(TileContext);

  readonly product = input.required<TileRecord>();
  readonly pageName = input.required<ProductPageName>();
  /** The tile is the catalogue's card instead of its row. */
  readonly isGridViewActive = input(false);
  readonly isCartSidebarItem = input(false);
  readonly isBasketOverlay = input(false);
  readonly isOrderTemplate = input(false);
  readonly isEmpties = input(false);
  readonly isRewardProduct = input(false);
  readonly isPointsCurrency = input(false);
  readonly isDistributor = input(false);
  readonly isVanSalesMan = input(false);
  readonly isReadOnly = input(false);
  readonly canDelete = input(true);
  readonly groupingBySupplier = input(false);
  readonly userType = input<UserType | null>();
  readonly orderStatusSentToProductPage = input<string>();
  readonly orderHasInvoice = input(false);
  readonly isOfflineOrder = input(false);
  readonly showDeliveredColumn = input(false);
  readonly showConfirmedColumn = input(false);
  readonly orderDeliveries = input<readonly { itemsQuantity: number }[]>([]);
  readonly isReportIssue = input(false);
  /** With the controls `Reason` and `Issue`. */
  readonly issueForm = input<FormGroup>();

  readonly openModal = output<TileRecord>();
  readonly removeFromCartVsm = output<void>();
  readonly selectCartItem = output<{ status: boolean; product: TileRecord }>();

  /** What the host put between the tags for the quantity, and for that of a van salesman. */
  abstract readonly quantitySlot: Signal<TemplateRef<unknown> | undefined>;
  abstract readonly vanSalesQuantitySlot: Signal<TemplateRef<unknown> | undefined>;

  /** In the unit that the user has chosen. */
  readonly record = computed(() => this.units.shown(this.product(), this.isGridViewActive()));
  readonly stock = new TileStock(this.record, this.context);
  readonly facts = new TileFacts(this);
  readonly removal = new TileRemoval(this);

  /** What the depot advertises the product with. */
  readonly promotion = computed(() => {
    const page = this.pageName();
    const isAdvertised = page !== PageName.CARTSIDEBAR && page !== PageName.ORDERMODAL;
    return isAdvertised ? this.context.promotions().get(this.record().sku) : undefined;
  });
  readonly prices = tilePrices(this);
  /** Of an order: what was invoiced, once it is. */
  readonly orderPrice = computed(() =>
    this.orderHasInvoice() ? invoicedPrice(this.record()) : this.prices().actualPrice,
  );
  readonly currencyFormat = computed(() => {
    const settings = this.context.settings();
    return this.isRewardProduct() || this.isPointsCurrency()
      ? settings?.loyaltyCurrencyFormat
      : settings?.currencyFormat;
  });

  readonly isAtLimit = computed(() =>
    Boolean(this.record().hasReachedLimitedQuantity || this.record().product?.hasReachedLimitedQuantity),
  );
  readonly isLimited = computed(() =>
    Boolean(this.record().hasLimitedQuantity || this.record().product?.hasLimitedQuantity),
  );
  /** The store hides what it no longer sells, also in the cart. */
  readonly isInactive = computed(
    () =>
      Boolean(this.context.settings()?.hideInactiveProductsInCart) && this.hasLineError('UnavailableError'),
  );
  readonly priceError = computed(() =>
    this.record().validationErrors?.find(({ errorCode }) => errorCode === 'KavPriceError'),
  );
  readonly minimumQuantity = computed(() => {
    const { features } = this.context;
    const isChecked =
      features.ShowStockLevelOnLineItems &&
      (features.ValidateMinimumBackOrderQuantity || features.ValidateMinimumNonBackOrderQuantity);
    return isChecked ? minimumQuantityOf(this.record(), this.context.cart(), this.cartErrorService) : null;
  });

  readonly canSelectItem = computed(
    () => this.groupingBySupplier() && this.pageName() === PageName.CARTSIDEBAR && !this.takesAll,
  );
  readonly deliveriesQuantity = computed(() =>
    this.orderDeliveries().reduce((sum, { itemsQuantity }) => sum + itemsQuantity, 0),
  );

  writeQuantity(quantity: number): string {
    return writeQuantity(quantity, this.context.settings()?.currencyFormat);
  }

  openDetails(): void {
    this.openModal.emit(this.record());
  }

  amendToMinimum(): void {
    const missing = this.minimumQuantity();
    const change = missing && amendedLine(missing, this.context.cart());
    if (change) this.store.dispatch(cartInProgress(change));
  }

  private hasLineError(code: string): boolean {
    return this.record().validationErrors?.some(({ errorCode }) => errorCode === code) ?? false;
  }
}
