/*
 * Shows a question with one confirm text and closes its own dialog once it is answered. The
 * answered event runs close(), which switches off the modal under ModalId.networkUnavailable; what
 * the answer was is not looked at.
 */
import { Component, inject } from '@angular/core';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { Question } from '#app/ui/modals/question/question';

/** Says why something does not open while there is no network. */
@Component({
  selector: 'kav-network-unavailable-modal',
  imports: [Question],
  template: `
    <kav-question
      confirm="shared.modals.network-unavailable.buttons.ok"
      pageName="Network Unavailable"
      text="shared.modals.network-unavailable.text"
      title="shared.modals.network-unavailable.title"
      (answered)="close()"
    />
  `,
})
export class NetworkUnavailable {
  private readonly modalService = inject(ModalService);

  protected close(): void {
    this.modalService.toggleModal(ModalId.networkUnavailable, false);
  }
}
