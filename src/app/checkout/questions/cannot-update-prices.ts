import { Component, inject } from '@angular/core';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { Question } from '#app/ui/modals/question/question';

/** The back office has not worked out the taxes. The user may order without them. */
@Component({
  selector: 'kav-cannot-update-prices-modal',
  imports: [Question],
  template: `
    <kav-question
      cancel="cart.summary-page.modal-popup-cancel"
      confirm="cart.summary-page.modal-popup-confirm"
      pageName="Prices update Modal"
      text="cart.summary-page.cannot-update-prices-popup-description"
      title="cart.summary-page.cannot-update-prices-popup-title"
      (answered)="answer($event)"
    />
  `,
})
export class CannotUpdatePrices {
  private readonly modalService = inject(ModalService);

  protected answer(isConfirmed: boolean): void {
    this.modalService.toggleModal(ModalId.CannotUpdatePricesModal, false, { isConfirmed });
  }
}
