import { inject, Service } from '@angular/core';
import { Store } from '@ngrx/store';
import { selectCartItems } from '#app/cart/index';
import { ItemListLocation } from '#app/core/analytics/index';
import { FeaturesService } from '#app/core/features/features-service';
import { asServerCounts } from '#app/core/quantity/units';
import { selectDepot, selectWarehouses, WarehouseService } from '#app/depots/index';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { OrderingFromPage } from '../ordering-from-page';
import type { ListedItem } from './line-quantity';

/** Where one cart holds the goods of several suppliers: asks before a product comes from another than the present one. */
@Service()
export class SupplierSwitch {
  private readonly features = inject(FeaturesService);
  private readonly modalService = inject(ModalService);
  private readonly ordering = inject(OrderingFromPage);
  private readonly store = inject(Store);
  private readonly warehouseService = inject(WarehouseService);
  private readonly depot = this.store.selectSignal(selectDepot);
  private readonly depots = this.store.selectSignal(selectWarehouses);
  private readonly lines = this.store.selectSignal(selectCartItems);

  /**
   * When the present supplier does not sell it, the change goes no further: the user is asked, and either has it
   * ordered from the other one or keeps what he has.
   */
  maySell(item: ListedItem, wanted: ListedItem, keep: () => void): boolean {
    const { storeIds = [] } = item;
    const [storeId] = storeIds;
    if (!this.features.SplitOrdersBySuppliersWhenCheckout || !storeId) return true;
    const present = this.depot();
    // As long as nobody is known to deliver, the page shows what the server sells anyway.
    if (!present || storeIds.includes(present.storeId)) return true;
    void this.offerSwitch(item, wanted, storeId).then((isAgreed) => isAgreed || keep());
    return false;
  }

  private async offerSwitch(item: ListedItem, wanted: ListedItem, storeId: string): Promise<boolean> {
    const answer = await this.modalService.ask(ModalId.confirmationModelCommon, {
      title: 'shared.modals.switch-supplier.title',
      content: 'shared.modals.switch-supplier.content',
    });
    const depot = this.depots().find((one) => one.storeId === storeId);
    if (!answer?.isAgreed || !depot) return false;
    this.warehouseService.changeInCatalog(depot, '/promotions', () => this.order(item, wanted, storeId));
    return true;
  }

  private order(item: ListedItem, wanted: ListedItem, storeId: string): void {
    const line = this.lines().find(
      (other) => other.productId === (wanted.productId ?? wanted.id) && other.storeId === storeId,
    );
    const { UsePackagesWithCartsAndOrders } = this.features;
    const inServerUnits = ({ packageSize, quantity, unitCurrent }: ListedItem) =>
      asServerCounts(unitCurrent?.quantity ?? quantity, packageSize, UsePackagesWithCartsAndOrders);
    // A number that was typed is the whole; a step comes on top of what this supplier's line holds.
    const held =
      wanted.addMethod === 'inserted amount' || !line ? 0 : inServerUnits(line) - inServerUnits(item);
    const quantity = wanted.quantity + held;
    const { addMethod } = wanted;
    // The analytics count it as new, whatever this supplier delivers already.
    const added = { ...(line ?? wanted), addMethod, isCartUpdate: false, storeId, quantity };
    this.ordering.bring(added, ItemListLocation.PROMOTIONS_LIST);
  }
}
