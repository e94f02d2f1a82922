/*
 * Offers a save button that can be pressed only while there are changes. The service is the link
 * to the catalogue: isChanged comes from it, and a press sends true through its saveEvent.
 */
import { Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { TranslatePipe } from '@ngx-translate/core';
import { DistributorCatalogService } from '#app/layout/index';
import { Bar } from './bar';

/** Saves what a distributor has changed in his catalogue. */
@Component({
  selector: 'kav-catalog-changes-bar',
  imports: [Bar, TranslatePipe],
  template: `
    <kav-bar
      pageName="Distributor catalog"
      [caption]="'distributor.catalog.save-changes' | translate"
      [isDisabled]="!isChanged()"
      (pressed)="distributorCatalogService.saveEvent.next(true)"
    >
      @if (!isChanged()) {
        <span class="order-total__label">{{ 'order-details.edit.unchanged' | translate }}</span>
      }
    </kav-bar>
  `,
})
export class CatalogChangesBar {
  protected readonly distributorCatalogService = inject(DistributorCatalogService);
  /**
   * With requireSync the observable must emit as soon as it is subscribed to, or toSignal throws;
   * in return the signal has a value from the start.
   */
  protected readonly isChanged = toSignal(this.distributorCatalogService.isChanged, { requireSync: true });
}
