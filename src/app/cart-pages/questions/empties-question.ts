import { Component, inject } from '@angular/core';
import { Router } from '@angular/router';
import { Store } from '@ngrx/store';
import { selectStoreSettings } from '#app/core/settings/selectors';
import { ClosingContent } from '#app/ui/modals/modal-definition';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { Question } from '#app/ui/modals/question/question';
import { autoAddEmptiesKey } from '../empties/auto-add';

/** Asks before the checkout whether empties go back. Every other way out than yes leads on to the checkout. */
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

  closeRequested(): void {
    this.answer(false);
  }

  protected answer(returnsEmpties: boolean): void {
    if (returnsEmpties) {
      localStorage.setItem(autoAddEmptiesKey, JSON.stringify(this.settings()?.autoAddEmpties ?? false));
    }
    this.modalService.toggleModal(ModalId.empties, false);
    void this.router.navigateByUrl(returnsEmpties ? '/empties' : '/checkout');
  }
}
