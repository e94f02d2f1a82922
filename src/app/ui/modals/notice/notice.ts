/*
 * Shows a question with a single button, whose press closes the entry named by `id`. Its texts
 * come from one prefix with fixed endings, so "a.b." gives "a.b.title", and the prefix has to
 * bring its own last dot.
 */
import { Component, inject, input } from '@angular/core';
import { ModalId } from '../modal-id';
import { ModalService } from '../modal-service';
import { Question } from '../question/question';

/** Says that something is done. */
@Component({
  selector: 'kav-notice',
  imports: [Question],
  template: `
    <kav-question
      [confirm]="texts() + 'ok'"
      [text]="texts() + 'content'"
      [title]="texts() + 'title'"
      (answered)="close()"
    />
  `,
})
export class Notice {
  private readonly modalService = inject(ModalService);

  readonly id = input.required<ModalId>();
  /** The beginning of its translation keys. */
  readonly texts = input.required<string>();

  /**
   * Without a cancel button the answer can only be true, so it is dropped.
   */
  protected close(): void {
    this.modalService.toggleModal(this.id(), false);
  }
}
