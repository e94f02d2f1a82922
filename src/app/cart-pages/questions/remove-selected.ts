/*
 * Works out which cart lines survive when the selected ones are taken out, and acts only after a
 * yes. The cart is read from the store at the moment of the answer, so changes made while the
 * dialog is open still count. Either answer closes the modal.
 */
import { Component, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { CartService, selectCart } from '#app/cart/index';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { Question } from '#app/ui/modals/question/question';
import { CartClearing } from '../lines/cart-clearing';

/** Asks before the lines that the next order would take leave the cart. */
@Component({
  selector: 'kav-remove-selected-item-cart-confirmation-modal',
  imports: [Question],
  template: `
    <kav-question
      cancel="shared.modals.buttons.cancel"
      confirm="shared.modals.buttons.confirm"
      text="shared.cart-sidebar.remove-selected-item-cart-confirmation-modal.content"
      title="shared.cart-sidebar.remove-selected-item-cart-confirmation-modal.title"
      (answered)="answer($event)"
    />
  `,
})
export class RemoveSelected {
  private readonly cartService = inject(CartService);
  private readonly clearing = inject(CartClearing);
  private readonly modalService = inject(ModalService);
  private readonly cart = inject(Store).selectSignal(selectCart);

  protected answer(isAgreed: boolean): void {
    if (isAgreed) this.remove();
    this.modalService.toggleModal(ModalId.removeSelectedItemCartConfirmationModal, false);
  }

  /** All lines count, whichever list shows them: what is not kept here is gone. */
  private remove(): void {
    // Gifts are dropped whether selected or not. From a selected line, an unselected line and a
    // gift, just the unselected line is kept.
    const kept = this.cart().items.filter(({ isSelected, isGift }) => !isSelected && !isGift);
    // The service is handed the lines to keep, not those to remove. With none left, the cart is
    // cleared as a whole instead.
    if (kept.length) this.cartService.removeSelectedItemsCart(kept);
    else this.clearing.clear(false);
  }
}
