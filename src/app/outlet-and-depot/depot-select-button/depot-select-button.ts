/*
 * Shows the depot now marked in the warehouse service and confirms it on a click. An effect
 * remembers the depot marked first, so that confirm() can tell whether the present one belongs to
 * another store and calls for a question. A refusal marks the first depot again; otherwise the
 * warehouse service is told to select.
 */
import { Component, effect, inject, signal, untracked } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { FulfillmentCenter } from '#app/api/fulfillment-centers/types';
import { depotName, WarehouseService } from '#app/depots/index';
import { ButtonComponent } from '#app/ui/button/button';
import { DistributorChangeService } from '../distributor-change/distributor-change-service';

/** Confirms the choice of a distributor from the bar at the foot of the selection page. */
@Component({
  selector: 'kav-warehouse-select-button',
  imports: [ButtonComponent, TranslatePipe],
  template: `
    <div class="order-total">
      <div class="order-total__sum">
        @if (selected(); as depot) {
          <span class="order-total__label">{{ 'shared.w-selector.title' | translate }}</span>
          <b>{{ nameOf()(depot) }}</b>
        }
      </div>
      <kav-button
        buttonType="button"
        modifier="rounded common"
        pageName="Warehouses"
        [caption]="'account.distr-selection.button' | translate"
        [disabled]="!selected()"
        (kavClick)="confirm()"
      />
    </div>
  `,
})
export class DepotSelectButton {
  private readonly distributorChangeService = inject(DistributorChangeService);
  private readonly warehouseService = inject(WarehouseService);

  protected readonly selected = this.warehouseService.currentSelected;
  protected readonly nameOf = depotName();
  /** The first one marked, against which others are compared. */
  private readonly first = signal<FulfillmentCenter | null>(null);

  constructor() {
    // Without a marked depot the memory is cleared, and the next one marked becomes the first.
    // Marking north and then south leaves north in place. untracked keeps the effect from
    // depending on the signal that it sets itself.
    effect(() => {
      const depot = this.selected();
      if (!depot || !untracked(this.first)) this.first.set(depot);
    });
  }

  protected async confirm(): Promise<void> {
    // Read before the question, as the effect may clear or replace it while the answer is awaited.
    const first = this.first();
    const isOtherStore = first?.storeId !== this.selected()?.storeId;
    // Who sends the rewards changes nothing for orders.
    const changesOrders = isOtherStore && !this.warehouseService.isRewardsFfc();
    if (changesOrders && !(await this.distributorChangeService.isConfirmed())) {
      return this.warehouseService.setWarehouse(first);
    }
    this.warehouseService.selectFulfillmentCenter();
  }
}
