import { Component, inject, input } from '@angular/core';
import type { Order } from '#app/api/orders/types';
import { type Received, ReceivedGoods, UnansweredOrders } from '#app/order-details/index';
import { ModalId } from '#app/ui/modals/modal-id';
import { OrderSteps } from './order-steps';
import { closeWhenAnswered, StepNews } from './step-news';

/** The distributor says itself what has arrived. Without an answer of the server all stays as it was entered. */
@Component({
  selector: 'kav-theme-distributor-order-confirm-received-condition-modal',
  imports: [ReceivedGoods],
  template: `
    <kav-received-goods
      texts="shared.modals.confirm-order-distributor-modal."
      [isWaiting]="unanswered.has(order())"
      [order]="order()"
      [reasons]="reasons"
      (given)="confirm($event)"
    />
  `,
})
export class ReceivedModal {
  private readonly news = inject(StepNews);
  private readonly steps = inject(OrderSteps);
  protected readonly reasons = this.steps.getPartialDeliveryReasons();
  protected readonly unanswered = inject(UnansweredOrders);

  readonly order = input.required<Order>();

  constructor() {
    closeWhenAnswered(ModalId.distributorOrderConfirmReceivedCondition, this.order);
  }

  protected async confirm(received: Received): Promise<void> {
    const order = this.order();
    await this.news.tell(
      order,
      this.unanswered.send(order, this.steps.confirmDelivery(order, received)),
      'delivered',
    );
  }
}
