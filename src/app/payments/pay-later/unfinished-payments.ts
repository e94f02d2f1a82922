import { Component, inject } from '@angular/core';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { Question } from '#app/ui/modals/question/question';

/** A new payment ends the ones that were begun before. */
@Component({
  selector: 'kav-order-has-unfinished-payments-modal',
  imports: [Question],
  template: `
    <kav-question
      cancel="shared.modals.order-has-unfinished-payments.buttons.cancel"
      confirm="shared.modals.order-has-unfinished-payments.buttons.pay-now"
      pageName="Orders"
      text="shared.modals.order-has-unfinished-payments.body"
      title="shared.modals.order-has-unfinished-payments.title"
      (answered)="answer($event)"
    />
  `,
})
export class UnfinishedPayments {
  private readonly modalService = inject(ModalService);

  protected answer(isConfirmed: boolean): void {
    this.modalService.toggleModal(ModalId.orderHasUnfinishedPayments, false, { isConfirmed });
  }
}
