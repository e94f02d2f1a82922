/*
 * Asks the user to confirm or cancel a change of distributor and reports the answer through the
 * modal service. Both buttons lead to `answer`, which differs only in the flag it is given. The
 * change itself is not carried out here, so whoever opened the modal has to act on the result.
 */
import { Component, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { ButtonComponent } from '#app/ui/button/button';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import type { DistributorChangeAnswer } from './distributor-change-service';

@Component({
  selector: 'kav-distributor-change-modal',
  imports: [ButtonComponent, TranslatePipe],
  template: `
    <header class="modal__head">
      <h2 class="modal__title">{{ 'shared.distributor-warehouse-selector.modal-title' | translate }}</h2>
    </header>
    <div class="modal__content">
      <p>{{ 'shared.distributor-warehouse-selector.modal-content' | translate }}</p>
    </div>
    <footer class="modal__foot">
      <kav-button
        buttonType="button"
        modifier="rounded bordered responsive"
        pageName="Cart Confirmation Modal"
        [caption]="'shared.distributor-warehouse-selector.modal-cancel' | translate"
        (kavClick)="answer(false)"
      />
      <kav-button
        buttonType="button"
        modifier="rounded common responsive"
        pageName="Cart Confirmation Modal"
        [caption]="'shared.distributor-warehouse-selector.modal-confirm' | translate"
        (kavClick)="answer(true)"
      />
    </footer>
  `,
})
export class DistributorChangeModalComponent {
  private readonly modalService = inject(ModalService);

  protected answer(isConfirmed: boolean): void {
    // The declared type lets the compiler check the answer against the shape that the distributor
    // change service expects. Cancelling sends an answer too, with `isConfirmed` false, rather
    // than none.
    const answer: DistributorChangeAnswer = { isConfirmed };
    this.modalService.toggleModal(ModalId.distributorChangeModal, false, answer);
  }
}
