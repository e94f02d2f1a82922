import { Component, inject, input } from '@angular/core';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { Question } from '#app/ui/modals/question/question';

/** A new payment ends the ones that were begun before, where they can be ended. */
@Component({
  selector: 'kav-order-has-unfinished-payments-modal',
  imports: [Question],
  template: `
    <kav-question
      cancel="shared.modals.order-has-unfinished-payments.buttons.cancel"
      confirm="shared.modals.order-has-unfinished-payments.buttons.pay-now"
      pageName="Orders"
      title="shared.modals.order-has-unfinished-payments.title"
      [text]="mayBeCharged() ? 'payments.may-be-charged' : 'shared.modals.order-has-unfinished-payments.body'"
      (answered)="answer($event)"
    />
  `,
})
export class UnfinishedPayments {
  private readonly modalService = inject(ModalService);

  /** The earlier payment may take the money all the same. */
  readonly mayBeCharged = input.required<boolean>();

  protected answer(isConfirmed: boolean): void {
    this.modalService.toggleModal(ModalId.orderHasUnfinishedPayments, false, { isConfirmed });
  }
}
