import { Component, computed, inject, ViewEncapsulation } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { FeaturesService } from '#app/core/features/features-service';
import { routerUrlSelector } from '#app/core/router-state/router-state';
import { ButtonComponent } from '#app/ui/button/button';
import { DistributorOrdersService } from '../distributor/distributor-orders-service';

/** One button for all orders that a distributor has ticked. */
@Component({
  selector: 'kav-order-actions',
  imports: [ButtonComponent, TranslatePipe],
  template: `
    @if (action(); as action) {
      <div class="action-panel">
        <div class="order-total">
          <span class="order-total__sum">{{
            'distributor.distributor-orders-page.dispatch-orders.selected'
              | translate: { count: selected().length }
          }}</span>
          <kav-button
            buttonType="button"
            modifier="rounded big-font common"
            [caption]="'distributor.distributor-orders-page.dispatch-orders.' + action | translate"
            (kavClick)="start(action)"
          />
        </div>
      </div>
    }
  `,
  styleUrl: './order-actions.css',
  encapsulation: ViewEncapsulation.None,
})
export class OrderActions {
  private readonly distributorOrdersService = inject(DistributorOrdersService);
  private readonly features = inject(FeaturesService);
  private readonly url = inject(Store).selectSignal(routerUrlSelector);

  protected readonly selected = toSignal(this.distributorOrdersService.selectedOrders, { requireSync: true });
  protected readonly action = computed<'confirm' | 'dispatch' | null>(() => {
    if (!this.selected().length) return null;
    const isOn = (page: string) => this.url().includes(`/distributor/${page}`);
    if (this.features.AllowDispatchingMultipleOrders && isOn('confirmed-orders')) return 'dispatch';
    return this.features.AllowConfirmingMultipleOrdersForNewOrders && isOn('new-orders') ? 'confirm' : null;
  });

  protected start(action: 'confirm' | 'dispatch'): void {
    const { confirmAllEvent, dispatchAllEvent } = this.distributorOrdersService;
    (action === 'dispatch' ? dispatchAllEvent : confirmAllEvent).next(true);
  }
}
