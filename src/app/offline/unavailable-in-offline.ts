/*
 * Asks whether to go online, and closes with the outcome either way. The closing hands isOnline to
 * whoever opened the dialog, and the router then follows itemUrl if there is one.
 */
import { Component, inject, input } from '@angular/core';
import { Router } from '@angular/router';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { Question } from '#app/ui/modals/question/question';
import { ModeChange } from './mode-change';

/** Offers to go online for what cannot do without the server. */
@Component({
  selector: 'kav-unavailable-in-offline-modal',
  imports: [Question],
  template: `
    <kav-question
      cancel="shared.modals.unavailable-in-offline-modal.stay"
      confirm="shared.modals.unavailable-in-offline-modal.go-online"
      pageName="Modal"
      text="shared.modals.unavailable-in-offline-modal.content"
      title="shared.modals.unavailable-in-offline-modal.title"
      (answered)="answer($event)"
    />
  `,
})
export class UnavailableInOfflineModalComponent {
  private readonly modalService = inject(ModalService);
  private readonly modeChange = inject(ModeChange);
  private readonly router = inject(Router);

  /** Empty where no page follows, but whoever has asked. */
  readonly itemUrl = input.required<string>();

  protected async answer(goesOnline: boolean): Promise<void> {
    // goOnline is called only after a yes, and its own result counts: if it returns false, the
    // dialog closes as if the customer had stayed offline.
    const isOnline = goesOnline && this.modeChange.goOnline();
    // Read before the closing, so that the navigation does not depend on the dialog's input
    // afterwards.
    const page = this.itemUrl();
    this.modalService.toggleModal(ModalId.unavailableInOffline, false, { isOnline });
    if (isOnline && page) await this.router.navigateByUrl(page);
  }
}
