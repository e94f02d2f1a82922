import { computed, inject, Service } from '@angular/core';
import { Store } from '@ngrx/store';
import { type Order, OrderStatus } from '#app/api/orders/types';
import { injectTexts } from '#app/core/language/texts';
import { selectStoreSettings } from '#app/core/settings/selectors';
import { OrderAmount, PaymentRights } from '#app/order-history/index';
import type { PossibleFact } from '#app/ui/fact-list/fact-list';

/** Whether whoever brings an order has to ask for its money. */
@Service()
export class PaymentFact {
  private readonly amount = inject(OrderAmount);
  private readonly rights = inject(PaymentRights);
  private readonly settings = inject(Store).selectSignal(selectStoreSettings);
  private readonly textOf = injectTexts();
  private readonly methods = computed(() => this.settings()?.paymentMethods ?? []);

  of(order: Order): PossibleFact {
    if (order.isBonusPointsOrder) return null;
    return { icon: 'pay-default', title: 'cart.payment-method.title', lines: this.linesOf(order) };
  }

  /** A provider may tell of its money any moment. What customers on account pay, none tells. */
  isAwaited(order: Order): boolean {
    const { canPay, isUnderWay } = this.rights.of(order);
    return (canPay || isUnderWay) && Boolean(order.hasPaymentProvider);
  }

  private linesOf(order: Order): (string | undefined)[] {
    const { isUnderWay } = this.rights.of(order);
    const paid = this.amount.paid(order);
    const money = [
      paid ? this.textOf(paid.text, paid) : '',
      isUnderWay ? this.textOf('shared.order-list.table.payment-column-pending') : '',
    ].filter(Boolean);
    if (money.length || order.status === OrderStatus.Cancelled) return money;
    return [
      // Customers on account are not asked for money at the door.
      this.isAwaited(order) ? this.textOf('distributor.order-dialog.not-paid') : undefined,
      this.methods().find(({ code }) => code === order.paymentMethod)?.name,
    ];
  }
}
