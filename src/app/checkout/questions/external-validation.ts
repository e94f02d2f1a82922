import { Component, computed, inject, input } from '@angular/core';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { Question } from '#app/ui/modals/question/question';
import { explainRefusal } from './support-code';

/** Some countries tell only that the sales-order system refuses the order, with a code for the support. */
@Component({
  selector: 'kav-cart-external-validation-modal',
  imports: [Question],
  template: `
    <kav-question
      confirm="checkout.understood"
      title="shared.modals.cart-validation.external-validation.title"
      [text]="refusal().text"
      [textParameters]="{ errorCode: refusal().errorCode }"
      (answered)="modalService.toggleModal(id, false)"
    />
  `,
})
export class ExternalValidation {
  readonly codes = input.required<readonly string[]>();

  protected readonly id = ModalId.cartValidation;
  protected readonly modalService = inject(ModalService);
  protected readonly refusal = computed(() => explainRefusal(this.codes()));
}
