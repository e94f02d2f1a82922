import { computed, Signal } from '@angular/core';
import { ProductRecord, StockStatus } from '#app/api/catalog/types';
import type { TileContext } from './tile-context';

const levels: Record<StockStatus, string> = {
  NoStock: 'none',
  LowStock: 'low',
  MediumStock: 'medium',
  HighStock: 'high',
  InStock: 'high',
};
const statusTexts: Record<StockStatus, string> = {
  NoStock: 'out-of-stock',
  LowStock: 'low-stock',
  MediumStock: 'medium-stock',
  HighStock: 'high-stock',
  InStock: 'in-stock',
};

/** Whether a product can be ordered, and what its tile says about the stock. */
export class TileStock {
  constructor(
    private readonly record: Signal<ProductRecord>,
    private readonly context: TileContext,
  ) {}

  readonly canBackOrder = computed(() => {
    const { isInStock, isUnavailableForCustomers } = this.record();
    const isOffered = this.isLeftToStore && this.settings?.displayOutOfStockProductsInCustomersCatalog;
    return Boolean((isInStock || isOffered) && !isUnavailableForCustomers);
  });
  readonly isOrderable = computed(
    () =>
      this.canBackOrder() &&
      !(
        this.record().stockStatus === StockStatus.NoStock && this.settings?.showOutOfStockInsteadOfBackOrders
      ),
  );
  readonly hasStatus = computed(() => {
    const { stockStatus } = this.record();
    return this.isLeftToStore
      ? stockStatus === StockStatus.NoStock &&
          Boolean(this.settings?.displayIndicatorForOutOfStockProductsInCustomersCatalog)
      : stockStatus !== undefined && stockStatus in statusTexts;
  });
  /** For a product that is out of stock and has no status. */
  readonly mayShowMissing = computed(
    () =>
      !this.isLeftToStore ||
      Boolean(
        this.settings?.displayOutOfStockProductsInCustomersCatalog &&
        this.settings.displayIndicatorForOutOfStockProductsInCustomersCatalog,
      ),
  );
  readonly level = computed(() => levels[this.record().stockStatus ?? StockStatus.NoStock]);
  readonly text = computed(() => {
    const { stockStatus } = this.record();
    if (!stockStatus || !(stockStatus in statusTexts)) return '';
    const isBackOrder =
      stockStatus === StockStatus.NoStock &&
      this.context.features.ShowStockLevelOnLineItems &&
      !this.settings?.showOutOfStockInsteadOfBackOrders;
    return `shared.product.stock-status.${isBackOrder ? 'back-order' : statusTexts[stockStatus]}`;
  });

  private get settings() {
    return this.context.settings();
  }

  private get isLeftToStore(): boolean {
    return this.context.features.AllowDistributorsToControlStoreSettings;
  }
}
