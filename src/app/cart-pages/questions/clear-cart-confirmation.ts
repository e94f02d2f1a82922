/*
 * Passes a yes or no from the shared question dialog on to the cart. A yes hands the work to
 * CartClearing, and either answer then closes the modal by its id, so the dialog keeps no state of
 * its own.
 */
import { Component, inject, input } from '@angular/core';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { Question } from '#app/ui/modals/question/question';
import { CartClearing } from '../lines/cart-clearing';

/** Asks before the whole cart is thrown away. */
@Component({
  selector: 'kav-clear-cart-confirmation-modal',
  imports: [Question],
  template: `
    <kav-question
      pageName="Cart Confirmation Modal"
      cancel="shared.modals.buttons.cancel"
      confirm="cart.main.button.clear-cart"
      text="shared.cart-sidebar.clear-cart-confirmation-modal.content"
      title="shared.cart-sidebar.clear-cart-confirmation-modal.title"
      (answered)="answer($event)"
    />
  `,
})
export class ClearCartConfirmation {
  private readonly clearing = inject(CartClearing);
  private readonly modalService = inject(ModalService);

  /**
   * Required, so whoever opens the modal has to bind it: Angular throws when a required input is
   * read without a value.
   */
  readonly isCartPage = input.required<boolean>();

  protected answer(isAgreed: boolean): void {
    if (isAgreed) this.clearing.clear(this.isCartPage());
    this.modalService.toggleModal(ModalId.clearCartConfirmation, false);
  }
}
