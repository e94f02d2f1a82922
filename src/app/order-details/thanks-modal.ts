/*
 * Passes its inputs to a question dialog and closes the modal as soon as that reports an answer,
 * whichever it is.
 */
import { Component, inject, input } from '@angular/core';
import { Question } from '#app/ui/modals/question/question';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';

/** Says that what the customer told has arrived. */
@Component({
  selector: 'kav-thanks-modal',
  imports: [Question],
  template: `
    <kav-question
      [confirm]="confirm()"
      [pageName]="pageName()"
      [text]="text()"
      [title]="title()"
      (answered)="close()"
    />
  `,
})
export class ThanksModal {
  private readonly modalService = inject(ModalService);

  /**
   * Closing goes by this id alone, so it has to be the one that the modal was opened under.
   */
  readonly modalId = input.required<ModalId>();
  /** Translation keys. */
  readonly title = input.required<string>();
  readonly text = input.required<string>();
  readonly confirm = input.required<string>();
  readonly pageName = input('');

  protected close(): void {
    this.modalService.toggleModal(this.modalId(), false);
  }
}
