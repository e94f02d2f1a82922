/*
 * Puts a question about one line to the user, passes that line on for removal if they agree, and
 * closes the dialog after either answer.
 */
import { Component, inject, input } from '@angular/core';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { Question } from '#app/ui/modals/question/question';
import { LineRemoval, RemovableLine } from './line-removal';

/** Asks before a line leaves the cart or a list. */
@Component({
  selector: 'kav-remove-line-modal',
  imports: [Question],
  template: `
    <kav-question
      cancel="shared.cart-sidebar.clear-cart-confirmation-modal-single.keep"
      confirm="shared.cart-sidebar.clear-cart-confirmation-modal-single.remove"
      pageName="Cart Confirmation Modal"
      [text]="innerHtmlContent()"
      [textParameters]="{ name: line().product.name }"
      [title]="innerHtmlTitle()"
      (answered)="answer($event)"
    />
  `,
})
export class RemoveLineModal {
  private readonly lineRemoval = inject(LineRemoval);
  private readonly modalService = inject(ModalService);

  /** Translation keys. */
  readonly innerHtmlTitle = input.required<string>();
  readonly innerHtmlContent = input.required<string>();
  /**
   * Its `staysInCart` decides what agreeing does: the product is either announced on
   * `removedProduct` or taken out of the cart.
   */
  readonly line = input.required<RemovableLine>();

  /**
   * `remove` returns nothing to wait for, so the dialog closes at once, whatever becomes of the
   * removal. A refusal only closes it.
   */
  protected answer(isAgreed: boolean): void {
    if (isAgreed) this.lineRemoval.remove(this.line());
    this.modalService.toggleModal(ModalId.clearCartConfirmationSingle, false);
  }
}
