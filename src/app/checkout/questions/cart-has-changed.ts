import { Component, inject } from '@angular/core';
import { Router } from '@angular/router';
import { Store } from '@ngrx/store';
import { cartOrderPlacementError } from '#app/cart/index';
import type { ClosingContent } from '#app/ui/modals/modal-definition';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { Question } from '#app/ui/modals/question/question';

/** The server has another cart than the user has seen, so he looks at it before he orders. */
@Component({
  selector: 'kav-cart-has-changed-modal',
  imports: [Question],
  template: `
    <kav-question
      confirm="cart.summary-page.edit-order"
      text="shared.modals.cart-changed.message"
      title="shared.modals.cart-changed.title"
      (answered)="closeRequested()"
    />
  `,
})
export class CartHasChanged implements ClosingContent {
  private readonly modalService = inject(ModalService);
  private readonly router = inject(Router);
  private readonly store = inject(Store);

  closeRequested(): void {
    this.modalService.toggleModal(ModalId.cartHasChangedModal, false);
    this.store.dispatch(cartOrderPlacementError());
    void this.router.navigateByUrl('/cart');
  }
}
