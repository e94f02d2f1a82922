import { Component, inject } from '@angular/core';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { Question } from '#app/ui/modals/question/question';

@Component({
  selector: 'kav-unsent-changes-modal',
  imports: [Question],
  template: `
    <kav-question
      cancel="cart.unsent.stay"
      confirm="cart.unsent.leave"
      text="cart.unsent.text"
      title="cart.unsent.title"
      (answered)="answer($event)"
    />
  `,
})
export class UnsentChangesModal {
  private readonly modalService = inject(ModalService);

  protected answer(mayLeave: boolean): void {
    this.modalService.toggleModal(ModalId.unsentCartChanges, false, { mayLeave });
  }
}
