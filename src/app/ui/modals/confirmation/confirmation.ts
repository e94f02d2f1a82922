import { Component, inject } from '@angular/core';
import { ModalId } from '../modal-id';
import { ModalService } from '../modal-service';
import { SaveQuestion } from '../save-question/save-question';

/** Asked before a dialog with unsaved changes is closed. Its opener reads the answer from the entry's data. */
@Component({
  selector: 'kav-theme-confirmation-modal',
  imports: [SaveQuestion],
  template: `<kav-save-question (answered)="agreeConfirmation($event)" />`,
})
export class ConfirmationModalComponent {
  private readonly modalService = inject(ModalService);

  protected agreeConfirmation(closeWithSave: boolean): void {
    this.modalService.toggleModal(ModalId.confirmationModal, false, { closeWithSave });
  }
}
