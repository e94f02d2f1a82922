/*
 * Puts a single question and acts on the reply: a truthy answer closes the dialog and opens the
 * account section of the profile, while any other answer just closes it.
 */
import { Component, inject } from '@angular/core';
import { Router } from '@angular/router';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { Question } from '#app/ui/modals/question/question';

/** Suggests a new password before the present one runs out. */
@Component({
  selector: 'kav-remind-me-later-modal',
  imports: [Question],
  template: `
    <kav-question
      cancel="shared.modals.password-remind-me-later.button-text-remind-me-later"
      confirm="shared.modals.password-remind-me-later.button-text-yes"
      pageName="RemindMeLater"
      text="shared.modals.password-remind-me-later.text"
      title="shared.modals.password-remind-me-later.title"
      (answered)="$event ? changePassword() : close()"
    />
  `,
})
export class RemindMeLaterModalComponent {
  private readonly modalService = inject(ModalService);
  private readonly router = inject(Router);

  protected close(): void {
    this.modalService.toggleModal(ModalId.remindMeLaterModal, false);
  }

  protected changePassword(): void {
    // Closing comes first and does not wait for the route, so the question goes away however the
    // navigation ends; nobody waits for its promise.
    this.close();
    void this.router.navigate(['/profile'], { queryParams: { section: 'account' } });
  }
}
