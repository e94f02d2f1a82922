/*
 * Chooses a translation key by the payment rights of an order and shows its text as a paragraph,
 * or shows nothing when the key is null.
 */
import { Component, computed, inject, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { Order } from '#app/api/orders/types';
import { PaymentRights } from '#app/order-history/index';

/** Reminds whoever cancels an order or turns it down of the customer's money. */
@Component({
  selector: 'kav-paid-note',
  imports: [TranslatePipe],
  template: `
    @if (text(); as text) {
      <p>{{ text | translate }}</p>
    }
  `,
  host: { style: 'display: contents' },
})
export class PaidNote {
  private readonly paymentRights = inject(PaymentRights);

  readonly order = input.required<Order>();

  protected readonly text = computed(() => {
    const order = this.order();
    // Leaves before the payment rights are asked at all.
    if (order.isBonusPointsOrder) return null;
    const { hasMoney, mayGetMoney } = this.paymentRights.of(order);
    // Comes first on purpose: with both flags set, giving money back matters more than a payment
    // that is pending.
    if (hasMoney) return 'distributor.order-dialog.money-back';
    return mayGetMoney ? 'shared.order-list.table.payment-column-pending' : null;
  });
}
