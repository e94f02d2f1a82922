import { inject, Service } from '@angular/core';
import { selectCartItems } from '#app/cart/index';
import { ProductService } from '#app/catalog/index';
import { AnalyticService, ItemListLocation, ItemLocationService } from '#app/core/analytics/index';
import { StorageKey } from '#app/core/config/storage-key';
import { FeaturesService } from '#app/core/features/features-service';
import { asServerCounts } from '#app/core/quantity/units';
import { readJson } from '#app/core/storage/storage-service';
import { StoreService } from '#app/core/store/store-service';
import type { FulfillmentCenter } from '#app/api/fulfillment-centers/types';
import { selectWarehouses, WarehouseService } from '#app/depots/index';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import type { ListedItem } from './line-quantity';

/** Where one cart holds the goods of several suppliers: asks before a product comes from another than the present one. */
@Service()
export class SupplierSwitch {
  private readonly analyticService = inject(AnalyticService);
  private readonly features = inject(FeaturesService);
  private readonly itemLocationService = inject(ItemLocationService);
  private readonly modalService = inject(ModalService);
  private readonly productService = inject(ProductService);
  private readonly storeService = inject(StoreService);
  private readonly warehouseService = inject(WarehouseService);

  /** When the present supplier does not sell it, the user is asked and the change goes no further. */
  maySell(item: ListedItem): boolean {
    const { storeIds = [] } = item;
    const [storeId] = storeIds;
    if (!this.features.SplitOrdersBySuppliersWhenCheckout || !storeId) return true;
    const present = readJson<FulfillmentCenter>(StorageKey.fulfillmentCenter);
    if (present && storeIds.includes(present.storeId)) return true;
    void this.offerSwitch(item, storeId);
    return false;
  }

  private async offerSwitch(item: ListedItem, storeId: string): Promise<void> {
    const answer = await this.modalService.ask(ModalId.confirmationModelCommon, {
      title: 'shared.modals.switch-supplier.title',
      content: 'shared.modals.switch-supplier.content',
    });
    const center = this.storeService
      .getSelector(selectWarehouses)
      .find((warehouse) => warehouse.storeId === storeId);
    if (!answer?.isAgreed || !center) return;
    localStorage.setItem(StorageKey.redirectUrlFfc, '/promotions');
    this.warehouseService.setWarehouse(center);
    this.warehouseService.selectFulfillmentCenter(() => this.addOne(item, storeId));
  }

  private addOne(item: ListedItem, storeId: string): void {
    const line = this.storeService
      .getSelector(selectCartItems)
      .find((other) => other.productId === item.id && other.storeId === storeId);
    const packages = (line?.quantity ?? 0) + 1;
    const { UsePackagesWithCartsAndOrders } = this.features;
    const quantity = asServerCounts(packages, item.packageSize, UsePackagesWithCartsAndOrders);
    const added = { ...(line ?? item), storeId, quantity };
    this.itemLocationService.addItemLocation(item.sku, ItemListLocation.PROMOTIONS_LIST);
    this.analyticService.sendAddCartEventInfo([added], ItemListLocation.PROMOTIONS_LIST);
    this.productService.setQuantity(added, quantity);
  }
}
