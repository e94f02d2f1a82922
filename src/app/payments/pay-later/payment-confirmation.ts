/*
 * Puts a yes-or-no question about the payment to the customer in a modal. The question component
 * gets its texts as translation keys and emits a boolean; on either answer the modal is closed
 * through the modal service, with that boolean as its result.
 */
import { Component, inject } from '@angular/core';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { Question } from '#app/ui/modals/question/question';

/** The distributor checks the customer's credit before he takes the order or the payment. */
@Component({
  selector: 'kav-payment-confirmation-modal',
  imports: [Question],
  template: `
    <kav-question
      cancel="shared.modals.order.buttons.no"
      confirm="shared.modals.order.buttons.yes"
      text="shared.modals.order.payment-confirmation-text"
      title="shared.modals.order.payment-confirmation-title"
      (answered)="answer($event)"
    />
  `,
})
export class PaymentConfirmation {
  private readonly modalService = inject(ModalService);

  protected answer(isConfirmed: boolean): void {
    this.modalService.toggleModal(ModalId.paymentConfirmation, false, { isConfirmed });
  }
}
