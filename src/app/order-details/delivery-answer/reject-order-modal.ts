/*
 * Lets a customer refuse an order: the reasons are loaded when the dialog is created, offered in a
 * choice, and sent as one text with the id of the order. Going back closes this dialog alone,
 * while a rejection also closes the order beneath it.
 */
import { Component, computed, inject, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { Order } from '#app/api/orders/types';
import { rejectOrderByCustomer } from '#app/order-history/index';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { MoneyBack } from '../cancel/money-back';
import { RejectionReasons } from '../cancel/rejection-reasons';
import { OrderAnswers } from '../order-answers';
import type { GivenReasons } from '../reasons/chosen-reasons';
import { ReasonChoice } from '../reasons/reason-choice';

/** Sends back an order that is on its way. */
@Component({
  selector: 'kav-theme-reject-list-modal',
  imports: [MoneyBack, ReasonChoice, TranslatePipe],
  template: `
    <kav-reason-choice
      confirm="reject-button"
      texts="shared.modals.reject-order-customer-modal."
      [orderId]="order().id"
      [reasons]="reasons()"
      (back)="close()"
      (given)="reject($event)"
    >
      <p>{{ 'shared.modals.reject-order-customer-modal.title-text' | translate }}</p>
      <kav-money-back [order]="order()" />
    </kav-reason-choice>
  `,
})
export class RejectOrderModal {
  private readonly modalService = inject(ModalService);
  private readonly orderAnswers = inject(OrderAnswers);
  private readonly rejectionReasons = inject(RejectionReasons);

  readonly order = input.required<Order>();

  protected readonly reasons = computed(() => this.rejectionReasons.texts());

  constructor() {
    this.rejectionReasons.load();
  }

  protected close(): void {
    this.modalService.toggleModal(ModalId.rejectListModal, false);
  }

  protected reject({ listed, other }: GivenReasons): void {
    // Chosen reasons come first, the customer's own words last. The filter runs before the join,
    // so an empty field leaves no stray separator: two chosen reasons and no words give two parts
    // with one "|" between them.
    const rejectionReason = [...listed, other]
      .filter(Boolean)
      .map((text) => this.rejectionReasons.write(text))
      .join('|');
    const order = this.order();
    // The result is not awaited: both dialogs close at once, however the request ends.
    this.orderAnswers.answer(order, rejectOrderByCustomer({ orderId: order.id, rejectionReason }));
    this.close();
    this.modalService.toggleModal(ModalId.order, false);
  }
}
