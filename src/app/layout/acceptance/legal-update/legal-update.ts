/*
 * Tells the user of a new version and leads either to the full text or to an answer. Closing it
 * counts as a refusal in LegalAcceptance, which shares that count with the full document, so one
 * refusal in each dialog already makes two.
 */
import { Component, computed, inject, input, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { ButtonComponent } from '#app/ui/button/button';
import { ClosingContent } from '#app/ui/modals/modal-definition';
import { ModalService } from '#app/ui/modals/modal-service';
import { LegalAcceptance } from '../legal-acceptance';
import { LegalChoice } from '../legal-choice/legal-choice';
import { LegalDeclined } from '../legal-declined/legal-declined';
import { LegalKind, legalKinds } from '../legal-kind';

/** Announces a new version of the terms or the privacy policy, and asks for its acceptance. */
@Component({
  selector: 'kav-legal-update',
  imports: [ButtonComponent, LegalChoice, LegalDeclined, TranslatePipe],
  templateUrl: './legal-update.html',
})
export class LegalUpdate implements ClosingContent {
  private readonly legalAcceptance = inject(LegalAcceptance);
  private readonly modalService = inject(ModalService);

  readonly kind = input.required<LegalKind>();

  protected readonly texts = computed(() => legalKinds[this.kind()]);
  protected readonly isWarning = signal(false);

  closeRequested(): void {
    // False means the second refusal, with which the sign-out has begun, so a warning would come
    // too late.
    if (!this.legalAcceptance.decline(this.kind())) return;
    this.modalService.toggleModal(this.texts().declined, true);
  }

  protected read(): void {
    const { document, update, updateFlag } = this.texts();
    // For the terms this passes { isUpdateTerms: true }. The watch opens this dialog again
    // whenever neither it nor a full text is open, so the text is opened first.
    this.modalService.toggleModal(document, true, { [updateFlag]: true });
    this.modalService.toggleModal(update, false);
  }
}
