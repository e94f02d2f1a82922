import { Component, computed, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { OrderAmount } from '#app/order-history/index';
import { amountUnderWay } from '#app/payments/index';
import { OpenOrder } from './open-order';

/**
 * Tells whoever takes out more than is left to pay what becomes of his money, before he saves. Its place is kept all the
 * while, or it would come under the finger that changes the lowest field.
 */
@Component({
  selector: 'kav-overpaid-note',
  imports: [TranslatePipe],
  template: `
    @if (open.edit.isOn() && paid()) {
      <p role="status">
        <span [style.visibility]="isOverpaid() ? null : 'hidden'">
          {{ 'order-details.money-back-if-charged' | translate }}
        </span>
      </p>
    }
  `,
  styles: `
    /* It hides the line above the foot, which goes on from here. */
    p {
      position: relative;
      margin-block-end: -1px;
      padding: var(--space-2) var(--page-gutter) 0;
      border-block-start: 1px solid var(--color-line);
      background: var(--color-ground);
      font-size: var(--text-s);
      line-height: var(--line-s);
    }
  `,
})
export class OverpaidNote {
  private readonly orderAmount = inject(OrderAmount);
  protected readonly open = inject(OpenOrder);

  /** With what is on its way, up to the open rest: a transfer that never came may have been paid anew. */
  protected readonly paid = computed(() => {
    const order = this.open.stored();
    const owed = this.orderAmount.owed(order) ?? 0;
    return (order.paidTotal ?? 0) + Math.min(amountUnderWay(order) ?? 0, owed);
  });
  protected readonly isOverpaid = computed(() => this.orderAmount.cost(this.open.shown()) < this.paid());
}
