import { Component, inject } from '@angular/core';
import { Router } from '@angular/router';
import type { ClosingContent } from '#app/ui/modals/modal-definition';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { Question } from '#app/ui/modals/question/question';

/** Some lines cannot be delivered as ordered; the cart shows which. */
@Component({
  selector: 'kav-cart-has-unavailable-products-modal',
  imports: [Question],
  template: `
    <kav-question
      confirm="cart.summary-page.some-products-are-unavailable-warning.go-to-cart-button"
      text="cart.summary-page.some-products-are-unavailable-warning.content"
      title="cart.summary-page.some-products-are-unavailable-warning.title"
      (answered)="closeRequested()"
    />
  `,
})
export class UnavailableProducts implements ClosingContent {
  private readonly modalService = inject(ModalService);
  private readonly router = inject(Router);

  closeRequested(): void {
    this.modalService.toggleModal(ModalId.cartHasUnavailableProductsModal, false);
    void this.router.navigateByUrl('/cart');
  }
}
