import { Component, computed, inject, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { Order } from '#app/api/orders/types';
import { OrderAmount, type PaymentText, PaymentRights } from '#app/order-history/index';
import { isUnheard } from '#app/payments/index';

/** What a customer has paid for an order, and may be paying now. Points are no money. */
export function injectMoney(): (order: Order) => PaymentText[] {
  const orderAmount = inject(OrderAmount);
  const paymentRights = inject(PaymentRights);
  return (order) => {
    if (order.isBonusPointsOrder) return [];
    const { isSettled, mayGetMoney } = paymentRights.of(order);
    const mayCome = mayGetMoney || (!isSettled && isUnheard(order));
    const underWay = mayCome ? { text: 'shared.order-list.table.payment-column-pending' } : null;
    return [orderAmount.paid(order), underWay].filter((text) => text !== null);
  };
}

/** Says whom to ask for the money of an order that ends. */
@Component({
  selector: 'kav-money-back',
  imports: [TranslatePipe],
  template: `
    @if (money().length) {
      <p role="status">
        @for (payment of money(); track payment.text) {
          <b>{{ payment.text | translate: payment }}. </b>
        }
        {{ advice() | translate }}
      </p>
    }
  `,
  host: { style: 'display: contents' },
})
export class MoneyBack {
  private readonly moneyOf = injectMoney();
  private readonly paymentRights = inject(PaymentRights);

  readonly order = input.required<Order>();

  protected readonly money = computed(() => this.moneyOf(this.order()));
  /** Many have only looked at the provider's page. */
  protected readonly advice = computed(() =>
    this.paymentRights.of(this.order()).hasMoney
      ? 'order-details.money-back'
      : 'order-details.money-back-if-charged',
  );
}
