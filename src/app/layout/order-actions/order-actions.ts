/*
 * Shows a panel with one bulk button while orders are selected and DistributorOrdersService names
 * an action for them. That service holds the selection, the waiting state and the hidden count; a
 * click only sends an event back to it, so no order is changed here.
 */
import { Component, computed, inject, ViewEncapsulation } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { TranslatePipe } from '@ngx-translate/core';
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
          <kav-button
            buttonType="button"
            modifier="rounded big-font common responsive"
            [caption]="'distributor.distributor-orders-page.dispatch-orders.' + action | translate"
            [disabled]="distributorOrdersService.isWaiting()"
            (kavClick)="start(action)"
          />
          <span class="order-total__sum">
            {{
              'distributor.distributor-orders-page.dispatch-orders.selected'
                | translate: { count: selected().length }
            }}
            @if (distributorOrdersService.hiddenCount(); as count) {
              <small>{{
                'distributor.distributor-orders-page.dispatch-orders.not-shown' | translate: { count }
              }}</small>
            }
          </span>
        </div>
      </div>
    }
  `,
  styleUrl: './order-actions.css',
  encapsulation: ViewEncapsulation.None,
})
export class OrderActions {
  protected readonly distributorOrdersService = inject(DistributorOrdersService);

  /**
   * With `requireSync` the stream must emit as soon as it is subscribed to, or `toSignal` throws.
   * In return the signal is never undefined before the first value. The service field has to stand
   * above, since initializers run in order.
   */
  protected readonly selected = toSignal(this.distributorOrdersService.selectedOrders, { requireSync: true });
  /**
   * Null takes the whole panel away, not just the button.
   */
  protected readonly action = computed(() =>
    this.selected().length ? this.distributorOrdersService.bulkAction() : null,
  );

  protected start(action: 'confirm' | 'dispatch'): void {
    const { confirmAllEvent, dispatchAllEvent } = this.distributorOrdersService;
    (action === 'dispatch' ? dispatchAllEvent : confirmAllEvent).next(true);
  }
}
