/*
 * Offers the depots held in the NgRx store as choices and switches to the one picked. change()
 * asks first when the pick leads to another store and the cart is worth a question; where it
 * doesn't ask, it lets DistributorChangeService watch the cart and tell afterwards where it was
 * left. The current depot comes from the same store, and without one no picker is shown.
 */
import { Component, computed, inject } from '@angular/core';
import { createSelector, Store } from '@ngrx/store';
import type { FulfillmentCenter } from '#app/api/fulfillment-centers/types';
import { selectAllWantedLines } from '#app/cart/index';
import { FeaturesService } from '#app/core/features/features-service';
import { selectSettingsData } from '#app/core/settings/selectors';
import { ContextPicker, PickerChoice } from '#app/ui/context-picker/context-picker';
import { DistributorChangeService } from '../distributor-change/distributor-change-service';
import { depotName, selectDepot, selectWarehouses, WarehouseService } from '#app/depots/index';

/** Empties alone are worth no question. */
const selectAsksBeforeChange = createSelector(
  selectSettingsData,
  selectAllWantedLines,
  ({ enableDistributorChangePopUp }, lines) =>
    Boolean(enableDistributorChangePopUp) && lines.some((line) => !line.isReturnableEmpty),
);

/** Shows on catalogue pages who delivers, and changes it there. */
@Component({
  selector: 'kav-warehouse-selector',
  imports: [ContextPicker],
  template: `
    @if (current(); as current) {
      <kav-context-picker
        block="w-select"
        caption="shared.w-selector.title"
        icon="truck"
        notFound="shared.w-selector.not-found"
        placeholder="shared.w-selector.placeholder"
        [choices]="choices()"
        [currentId]="current.id"
        [currentName]="nameOf()(current)"
        (choose)="change(current, $event)"
      />
    }
  `,
})
export class DepotSelector {
  private readonly distributorChangeService = inject(DistributorChangeService);
  private readonly featuresService = inject(FeaturesService);
  private readonly asksBeforeChange = inject(Store).selectSignal(selectAsksBeforeChange);
  private readonly warehouseService = inject(WarehouseService);
  private readonly depots = inject(Store).selectSignal(selectWarehouses);

  protected readonly nameOf = depotName();
  protected readonly current = inject(Store).selectSignal(selectDepot);
  /**
   * Reads nameOf as a signal, so the names are built again when the way of naming changes.
   */
  protected readonly choices = computed<PickerChoice[]>(() =>
    this.depots().map((depot) => ({ id: depot.id, name: this.nameOf()(depot), code: depot.storeId })),
  );

  protected async change(current: FulfillmentCenter, id: string): Promise<void> {
    // The picker gives back just an id; one that is no longer on offer changes nothing.
    const depot = this.depots().find((offered) => offered.id === id);
    if (!depot) return;
    // A question needs three things: another store, orders that are not split by supplier, and the
    // setting together with a cart line that is not a returnable empty. Between two depots of
    // store-1 the change goes ahead unasked.
    const asks =
      depot.storeId !== current.storeId &&
      !this.featuresService.SplitOrdersBySuppliersWhenCheckout &&
      this.asksBeforeChange();
    if (asks && !(await this.distributorChangeService.isConfirmed())) return;
    // watchCart() notes cart and depot at the moment of the call, so it has to run before
    // changeInCatalog(). Customers who were asked are not told again.
    const tell = asks ? undefined : this.distributorChangeService.watchCart();
    this.warehouseService.changeInCatalog(depot, undefined, tell);
  }
}
