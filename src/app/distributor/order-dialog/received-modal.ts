/*
 * Asks the distributor what has arrived of an order and sends the answer as a delivery. The child
 * form gives what was entered to `confirm`, which sends the request through `UnansweredOrders` and
 * leaves the outcome to `StepNews`. The component does not close itself after sending: the
 * answered step is dispatched as an action, and the subscription made in the constructor closes
 * it.
 */
import { Component, inject, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { Order } from '#app/api/orders/types';
import { type Received, ReceivedGoods, UnansweredOrders } from '#app/order-details/index';
import { ButtonComponent } from '#app/ui/button/button';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { OrderSteps } from './order-steps';
import { closeWhenAnswered, StepNews } from './step-news';

/** The distributor says itself what has arrived. Without an answer of the server all stays as it was entered. */
@Component({
  selector: 'kav-theme-distributor-order-confirm-received-condition-modal',
  imports: [ButtonComponent, ReceivedGoods, TranslatePipe],
  template: `
    <kav-received-goods
      texts="shared.modals.confirm-order-distributor-modal."
      [isWaiting]="unanswered.has(order())"
      [order]="order()"
      [reasons]="reasons"
      (given)="confirm($event)"
    >
      <kav-button
        buttonType="button"
        modifier="rounded bordered responsive"
        [caption]="'shared.modals.distributor-order-confirm-edit.buttons.cancel' | translate"
        (kavClick)="close()"
      />
    </kav-received-goods>
  `,
})
export class ReceivedModal {
  private readonly modalService = inject(ModalService);
  private readonly news = inject(StepNews);
  private readonly steps = inject(OrderSteps);
  /**
   * Field initialisers run from top to bottom, so this has to stay below `steps`.
   */
  protected readonly reasons = this.steps.getPartialDeliveryReasons();
  protected readonly unanswered = inject(UnansweredOrders);

  readonly order = input.required<Order>();

  constructor() {
    // The signal itself is passed, not its value: a required input has none yet in the
    // constructor, and reading it here would throw.
    closeWhenAnswered(ModalId.distributorOrderConfirmReceivedCondition, this.order);
  }

  protected close(): void {
    this.modalService.toggleModal(ModalId.distributorOrderConfirmReceivedCondition, false);
  }

  protected async confirm(received: Received): Promise<void> {
    const order = this.order();
    // `tell` gets the promise unawaited and ends quietly on null, so no action goes out and the
    // dialog stays open.
    await this.news.tell(
      order,
      this.unanswered.send(order, this.steps.confirmDelivery(order, received)),
      'delivered',
    );
  }
}
