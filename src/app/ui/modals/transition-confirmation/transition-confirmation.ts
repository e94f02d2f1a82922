import { Component, inject } from '@angular/core';
import { ModalId } from '../modal-id';
import { ModalService } from '../modal-service';
import { SaveQuestion } from '../save-question/save-question';

/** Asked before a page with unsaved changes is left. The page reads the answer from the entry's data. */
@Component({
  selector: 'kav-transition-confirmation-modal',
  imports: [SaveQuestion],
  template: `<kav-save-question (answered)="agreeTransitionWithSave($event)" />`,
})
export class TransitionConfirmationModalComponent {
  private readonly modalService = inject(ModalService);

  protected agreeTransitionWithSave(transitionWithSave: boolean): void {
    this.modalService.toggleModal(ModalId.transitionConfirmation, false, { transitionWithSave });
  }
}
