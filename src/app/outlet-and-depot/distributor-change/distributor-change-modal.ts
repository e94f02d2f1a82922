/*
 * Puts the change of distributor to the customer as a question and passes the answer on. Yes and
 * no take the same path: answer() switches the modal off through ModalService and sends the
 * boolean along as isConfirmed.
 */
import { Component, inject } from '@angular/core';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { Question } from '#app/ui/modals/question/question';

@Component({
  selector: 'kav-distributor-change-modal',
  imports: [Question],
  template: `
    <kav-question
      cancel="shared.distributor-warehouse-selector.modal-cancel"
      confirm="shared.distributor-warehouse-selector.modal-confirm"
      pageName="Cart Confirmation Modal"
      text="shared.distributor-warehouse-selector.modal-content"
      title="shared.distributor-warehouse-selector.modal-title"
      (answered)="answer($event)"
    />
  `,
})
export class DistributorChangeModalComponent {
  private readonly modalService = inject(ModalService);

  protected answer(isConfirmed: boolean): void {
    this.modalService.toggleModal(ModalId.distributorChangeModal, false, { isConfirmed });
  }
}
