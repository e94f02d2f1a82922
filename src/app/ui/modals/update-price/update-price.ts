/*
 * Asks a question with one confirm text and turns its answer into closing the modal. The value of
 * the answer is not looked at: close() toggles updatePriceModal off in ModalService whatever it
 * was.
 */
import { Component, inject, input } from '@angular/core';
import { ModalId } from '../modal-id';
import { ModalService } from '../modal-service';
import { Question } from '../question/question';

/** Says that prices were saved. */
@Component({
  selector: 'kav-theme-update-price-modal',
  imports: [Question],
  template: `
    <kav-question
      confirm="shared.modals.update-pice.ok"
      [text]="content()"
      [title]="title()"
      (answered)="close()"
    />
  `,
})
export class UpdatePriceModalComponent {
  private readonly modalService = inject(ModalService);

  /** Translation keys. */
  readonly title = input.required<string>();
  /**
   * Whoever shows the modal has to give this and the title.
   */
  readonly content = input.required<string>();

  protected close(): void {
    this.modalService.toggleModal(ModalId.updatePriceModal, false);
  }
}
