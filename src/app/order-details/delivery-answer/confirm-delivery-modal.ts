/*
 * Lets the customer confirm a delivery, in full or in part, or go on to reject it. ReceivedGoods
 * collects what has arrived and hands it to confirm, which sends it as an action through
 * OrderAnswers. Each of the three ways out closes this dialog first; rejecting then opens the list
 * of reasons with the same order, and confirming closes the order's dialog too.
 */
import { Component, inject, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { Order } from '#app/api/orders/types';
import { confirmOrderByCustomer } from '#app/order-history/index';
import { ButtonComponent } from '#app/ui/button/button';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { OrderAnswers } from '../order-answers';
import { type Received, ReceivedGoods } from './received-goods';

/** The customer answers for a delivery at the door. */
@Component({
  selector: 'kav-theme-customer-order-confirm-modal',
  imports: [ButtonComponent, ReceivedGoods, TranslatePipe],
  template: `
    <kav-received-goods
      texts="shared.modals.confirm-order-customer-modal."
      [order]="order()"
      [reasons]="reasons"
      (given)="confirm($event)"
    >
      <kav-button
        buttonType="button"
        modifier="rounded bordered responsive"
        [caption]="'shared.modals.confirm-partial-delivery-modal.back-button' | translate"
        (kavClick)="close()"
      />
      <kav-button
        buttonType="button"
        modifier="rounded bordered responsive"
        [caption]="'shared.modals.confirm-order-customer-modal.button-reject' | translate"
        (kavClick)="reject()"
      />
    </kav-received-goods>
  `,
})
export class ConfirmDeliveryModal {
  private readonly modalService = inject(ModalService);
  private readonly orderAnswers = inject(OrderAnswers);
  /**
   * Fetched once at creation; the field has to stay below orderAnswers, which it uses.
   */
  protected readonly reasons = this.orderAnswers.getPartialDeliveryReasons();

  readonly order = input.required<Order>();

  protected reject(): void {
    this.close();
    this.modalService.toggleModal(ModalId.rejectListModal, true, { order: this.order() });
  }

  protected confirm(received: Received): void {
    this.close();
    // A full delivery is sent with null instead of a list of items.
    const items = received.isDeliveredInFull ? null : received.items;
    const order = this.order();
    // items stands after the spread on purpose: the other way round, received.items would
    // overwrite the null of a full delivery.
    this.orderAnswers.answer(order, confirmOrderByCustomer({ orderId: order.id, ...received, items }));
    this.modalService.toggleModal(ModalId.order, false);
  }

  protected close(): void {
    this.modalService.toggleModal(ModalId.customerOrderConfirmModal, false);
  }
}
