/*
 * Hands texts given as inputs on to the question and turns its answer into the closing of one
 * fixed entry. That entry's id is shared by such questions, so opening another replaces the entry
 * and the answer of the one before.
 */
import { Component, inject, input } from '@angular/core';
import { ModalId } from '../modal-id';
import { ModalService } from '../modal-service';
import { Question } from './question';

/** A question of any area that needs no dialog of its own. `ModalService.ask` opens it. */
@Component({
  selector: 'kav-common-question',
  imports: [Question],
  template: `
    <kav-question
      [cancel]="cancel()"
      [confirm]="confirm()"
      [text]="content()"
      [textParameters]="values()"
      [title]="title()"
      (answered)="answer($event)"
    />
  `,
})
export class CommonQuestion {
  private readonly modalService = inject(ModalService);

  /** Translation keys. */
  readonly title = input.required<string>();
  readonly content = input.required<string>();
  readonly cancel = input.required<string>();
  readonly confirm = input.required<string>();

  /**
   * They fill the placeholders of the content only; title and captions are translated without
   * them.
   */
  readonly values = input<Record<string, unknown>>();

  /**
   * True comes from the confirming button, false from the cancelling one.
   */
  protected answer(isAgreed: boolean): void {
    this.modalService.toggleModal(ModalId.confirmationModelCommon, false, { isAgreed });
  }
}
