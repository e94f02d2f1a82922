/*
 * Fills up the given texts with default captions, shows them as a question, and closes the entry
 * named by `id` with the answer as its data. Unlike the common question it works for whichever id
 * it is given.
 */
import { Component, computed, inject, input } from '@angular/core';
import type { ModalId } from '../modal-id';
import { ModalService } from '../modal-service';
import type { QuestionTexts } from '../modal-types';
import { Question } from './question';

/** A dialog that only asks or tells. `question` defines it. */
@Component({
  selector: 'kav-question-modal',
  imports: [Question],
  template: `
    <kav-question
      [cancel]="shown().cancel"
      [confirm]="shown().confirm"
      [pageName]="shown().pageName"
      [text]="shown().content"
      [textParameters]="shown().values"
      [title]="shown().title"
      (answered)="answer($event)"
    />
  `,
})
export class QuestionModal {
  private readonly modalService = inject(ModalService);

  readonly id = input.required<ModalId>();
  readonly texts = input.required<QuestionTexts>();

  /**
   * The given texts are spread last and win over the defaults. A key that is there but null wins,
   * too: a `cancel` of null leaves only the confirming button.
   */
  protected readonly shown = computed(() => ({
    cancel: 'shared.modals.buttons.cancel',
    confirm: 'shared.modals.buttons.confirm',
    pageName: '',
    ...this.texts(),
  }));

  protected answer(isAgreed: boolean): void {
    this.modalService.toggleModal(this.id(), false, { isAgreed });
  }
}
