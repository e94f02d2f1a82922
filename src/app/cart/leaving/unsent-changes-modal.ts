/*
 * Asks whether the user leaves although something is still unsent. The text input picks the set of
 * translations, as in cart.unsent.title, and the answer goes back through the modal service.
 */
import { Component, inject, input } from '@angular/core';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { Question } from '#app/ui/modals/question/question';

@Component({
  selector: 'kav-unsent-changes-modal',
  imports: [Question],
  template: `
    <kav-question
      [cancel]="'cart.' + text() + '.stay'"
      [confirm]="'cart.' + text() + '.leave'"
      [text]="'cart.' + text() + '.text'"
      [title]="'cart.' + text() + '.title'"
      (answered)="answer($event)"
    />
  `,
})
export class UnsentChangesModal {
  private readonly modalService = inject(ModalService);

  /** What the server does not know yet. */
  readonly text = input.required<'orders-wait' | 'unsent'>();

  /**
   * UnsentChanges reads mayLeave, and takes a missing answer for a wish to stay.
   */
  protected answer(mayLeave: boolean): void {
    this.modalService.toggleModal(ModalId.unsentCartChanges, false, { mayLeave });
  }
}
