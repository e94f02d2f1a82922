import { Component, computed, inject, ViewEncapsulation } from '@angular/core';
import { RouterLink } from '@angular/router';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { selectUserContact } from '#app/core/auth-state/selectors';
import { FeaturesService } from '#app/core/features/features-service';
import { depotName, selectDepot, selectWarehouses } from '#app/depots/index';
import { Icon } from '#app/ui/icon/icon';
import { OutletSelector } from '#app/outlet-and-depot/index';
import { DepotSelector } from '#app/outlet-and-depot/index';

/** For whom the next order is and who delivers it, each one tap away from another choice. */
@Component({
  selector: 'kav-order-context',
  imports: [Icon, OutletSelector, RouterLink, TranslatePipe, DepotSelector],
  template: `
    @if (userOutlets(); as userOutlets) {
      <kav-outlet-selector [userOutlets]="userOutlets" />
    }
    @if (depot() && switchesInPlace) {
      <kav-warehouse-selector />
    } @else if (hasChoice()) {
      <a class="w-select w-select__selected" routerLink="/warehouses">
        <kav-icon name="truck" />
        <span class="w-select__text">
          <span class="w-select__title">{{ 'shared.w-selector.title' | translate }}</span>
          <span class="w-select__name">{{ name() ?? ('shared.w-selector.choose' | translate) }}</span>
        </span>
      </a>
    }
  `,
  styleUrl: './order-context.css',
  encapsulation: ViewEncapsulation.None,
})
export class OrderContext {
  private readonly depots = inject(Store).selectSignal(selectWarehouses);
  private readonly nameOf = depotName();
  private readonly contact = inject(Store).selectSignal(selectUserContact);

  /** Elsewhere the selection page is the only place for it. */
  protected readonly switchesInPlace = inject(FeaturesService).BuildFulfillmentCentersUsingOutletStores;
  protected readonly depot = inject(Store).selectSignal(selectDepot);
  /** Nobody has to choose between one. */
  protected readonly hasChoice = computed(() => this.depot() || this.depots().length > 1);
  /** Nobody is named who delivers to this outlet no longer: the list proposes another one. */
  protected readonly name = computed(() => {
    const depot = this.depot();
    const hasLeft = depot && this.depots().length > 0 && !this.depots().includes(depot);
    return depot && !hasLeft ? this.nameOf()(depot) : null;
  });
  protected readonly userOutlets = computed(() => {
    const contact = this.contact();
    return contact?.outlet && { currentOutlet: contact.outlet, outlets: contact.outlets ?? [] };
  });
}
