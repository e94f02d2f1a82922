import { Component, computed, inject, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { Order } from '#app/api/orders/types';
import { PaymentRights } from '#app/order-history/index';

/** Reminds whoever cancels an order or turns it down of the customer's money. */
@Component({
  selector: 'kav-paid-note',
  imports: [TranslatePipe],
  template: `
    @if (isPaid()) {
      <p>{{ 'distributor.order-dialog.money-back' | translate }}</p>
    }
  `,
  host: { style: 'display: contents' },
})
export class PaidNote {
  private readonly paymentRights = inject(PaymentRights);

  readonly order = input.required<Order>();

  protected readonly isPaid = computed(() => {
    const { isPartPaid, isSettled } = this.paymentRights.of(this.order());
    return (isSettled || isPartPaid) && !this.order().isBonusPointsOrder;
  });
}
