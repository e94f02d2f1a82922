/*
 * Puts one fixed question on the screen and, whatever the answer, switches the modal off by its id
 * through ModalService, so the component keeps no open or closed state and the service decides
 * when it is gone.
 */
import { Component, inject } from '@angular/core';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { Question } from '#app/ui/modals/question/question';

/** Says that the rewards are closed for a while. */
@Component({
  selector: 'kav-theme-nx-reward-maintainance-modal',
  imports: [Question],
  template: `
    <kav-question
      confirm="rewards.reward-maintainance.buttons.ok"
      text="rewards.reward-maintainance.text"
      title="rewards.reward-maintainance.title"
      (answered)="close()"
    />
  `,
})
export class RewardMaintenanceModal {
  private readonly modalService = inject(ModalService);

  protected close(): void {
    this.modalService.toggleModal(ModalId.rewardMaintainance, false);
  }
}
