/*
 * Passes the answer of the age dialog on to LegalAcceptance. Agreeing closes the dialog only after
 * the request has succeeded, while asking to close it without an answer signs the user out.
 */
import { Component, inject, signal } from '@angular/core';
import { AlertComponent } from '#app/ui/alert/alert';
import { ClosingContent } from '#app/ui/modals/modal-definition';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { Question } from '#app/ui/modals/question/question';
import { LegalAcceptance } from '../legal-acceptance';

/** Asks once whether the user is old enough to buy alcohol. Whoever does not say so is signed out. */
@Component({
  selector: 'kav-age-confirmation-modal',
  imports: [AlertComponent, Question],
  templateUrl: './age-confirmation.html',
})
export class AgeConfirmation implements ClosingContent {
  protected readonly legalAcceptance = inject(LegalAcceptance);
  private readonly modalService = inject(ModalService);

  protected readonly hasFailed = signal(false);

  closeRequested(): void {
    this.legalAcceptance.signOut();
  }

  protected async agreeAge(): Promise<void> {
    this.hasFailed.set(false);
    try {
      // Comes before the closing, because it writes the date to the user in the store. Without
      // that date, LegalAcceptance would open the dialog again as soon as it closed.
      await this.legalAcceptance.confirmAge();
      this.modalService.toggleModal(ModalId.ageConfirmationModal, false);
    } catch {
      this.hasFailed.set(true);
    }
  }
}
