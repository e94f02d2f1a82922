/*
 * Asks whether the cart may be cleared for an uploaded order and closes the modal with the answer;
 * it does not touch the cart itself.
 */
import { Component, inject } from '@angular/core';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { Question } from '#app/ui/modals/question/question';

/** An uploaded order takes the place of what is in the cart. */
@Component({
  selector: 'kav-clear-cart-from-file-modal',
  imports: [Question],
  template: `
    <kav-question
      cancel="shared.mass-order.keep-cart"
      confirm="cart.main.button.clear-cart"
      pageName="Cart Confirmation Modal"
      text="shared.mass-order.pop-up-description"
      title="shared.mass-order.pop-up-title"
      (answered)="answer($event)"
    />
  `,
})
export class ClearCartQuestion {
  private readonly modalService = inject(ModalService);

  /**
   * Closes the modal for a yes and a no alike; the upload page goes on only when isAgreed is true.
   */
  protected answer(isAgreed: boolean): void {
    this.modalService.toggleModal(ModalId.clearCartFromFileModal, false, { isAgreed });
  }
}
