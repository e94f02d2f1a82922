import { Component, computed, inject, input } from '@angular/core';
import { writeTime } from '#app/core/dates/time-of-day';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { Question } from '#app/ui/modals/question/question';

/** The basket has been ordered a few hours ago, and not from here. */
@Component({
  selector: 'kav-ordered-already',
  imports: [Question],
  template: `
    <kav-question
      cancel="cart.ordered-already.no"
      confirm="cart.ordered-already.yes"
      text="cart.ordered-already.text"
      title="cart.ordered-already.title"
      [textParameters]="values()"
      (answered)="answer($event)"
    />
  `,
})
export class OrderedAlready {
  private readonly modalService = inject(ModalService);

  readonly numbers = input.required<readonly string[]>();
  readonly placedAt = input.required<string>();

  protected readonly values = computed(() => ({
    numbers: this.numbers(),
    time: writeTime(this.placedAt()),
  }));

  protected answer(isWanted: boolean): void {
    this.modalService.toggleModal(ModalId.orderedAlready, false, { isWanted });
  }
}
