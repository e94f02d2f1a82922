import { Component, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { ButtonComponent } from '#app/ui/button/button';
import { ModalId } from '../modal-id';
import { ModalService } from '../modal-service';

/** Asked before a page with unsaved changes is left. The page reads the answer from the entry's data. */
@Component({
  selector: 'kav-transition-confirmation-modal',
  imports: [ButtonComponent, TranslatePipe],
  templateUrl: './transition-confirmation.html',
})
export class TransitionConfirmationModalComponent {
  private readonly modalService = inject(ModalService);

  protected agreeTransitionWithSave(transitionWithSave: boolean): void {
    this.modalService.toggleModal(ModalId.transitionConfirmation, false, { transitionWithSave });
  }
}
