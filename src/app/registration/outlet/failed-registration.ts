/*
 * Shows a question with a single button, and closes its own modal through the modal service when
 * it is answered.
 */
import { Component, inject } from '@angular/core';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { Question } from '#app/ui/modals/question/question';

/** Says that the server has refused an outlet. The form, still filled in, says why. */
@Component({
  selector: 'kav-theme-nx-outlet-failed-registration-modal',
  imports: [Question],
  template: `
    <kav-question
      confirm="account.self-registration.failed-registration.buttons.ok"
      text="account.self-registration.failed-registration.text"
      title="account.self-registration.failed-registration.title"
      (answered)="close()"
    />
  `,
})
export class FailedRegistration {
  private readonly modalService = inject(ModalService);

  /**
   * What was answered is not passed on, as there is only one choice. The id must be the one under
   * which the modal is opened, or another would be closed.
   */
  protected close(): void {
    this.modalService.toggleModal(ModalId.failedOutletRegistration, false);
  }
}
