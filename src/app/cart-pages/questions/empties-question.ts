import { Component, inject, input } from '@angular/core';
import { Router } from '@angular/router';
import { Store } from '@ngrx/store';
import { StorageKey } from '#app/core/config/storage-key';
import { selectStoreSettings } from '#app/core/settings/selectors';
import { ClosingContent } from '#app/ui/modals/modal-definition';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { Question } from '#app/ui/modals/question/question';

/** Asks before the checkout whether empties go back. Every other way out of the dialog than yes leads on there. */
@Component({
  selector: 'kav-empties-modal',
  imports: [Question],
  template: `
    <kav-question
      pageName="Empties Modal"
      cancel="shared.modals.empties.no"
      confirm="shared.modals.empties.yes"
      text="shared.modals.empties.text"
      title="shared.modals.empties.title"
      (answered)="answer($event)"
    />
  `,
})
export class EmptiesQuestion implements ClosingContent {
  private readonly modalService = inject(ModalService);
  private readonly router = inject(Router);
  private readonly settings = inject(Store).selectSignal(selectStoreSettings);

  /** Opened from the sheet with the cart, to which closing leads back. */
  readonly isSheet = input.required<boolean>();

  closeRequested(): void {
    if (!this.isSheet()) {
      this.answer(false);
      return;
    }
    this.modalService.toggleModal(ModalId.confirmationOverlay, false);
    this.modalService.toggleModal(ModalId.basketOverlayPopup, true, 'widget');
  }

  protected answer(returnsEmpties: boolean): void {
    // On a phone people choose the empties themselves.
    if (returnsEmpties && !this.isSheet()) {
      localStorage.setItem(
        StorageKey.autoAddEmpties,
        JSON.stringify(this.settings()?.autoAddEmpties ?? false),
      );
    }
    this.modalService.toggleModal(this.isSheet() ? ModalId.confirmationOverlay : ModalId.empties, false);
    void this.router.navigateByUrl(returnsEmpties ? '/empties' : '/checkout');
  }
}
