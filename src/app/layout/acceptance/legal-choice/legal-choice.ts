/*
 * Offers the buttons to decline or accept a legal document, for whichever dialog contains it. Both
 * go through LegalAcceptance, which counts refusals and sends acceptances. A refusal is passed on
 * to the parent only if decline returns true; on false the user is already being signed out.
 * Accepting stays disabled until the document has arrived.
 */
import { Component, computed, inject, input, output, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { AlertComponent } from '#app/ui/alert/alert';
import { ButtonComponent } from '#app/ui/button/button';
import { ModalService } from '#app/ui/modals/modal-service';
import { LegalAcceptance } from '../legal-acceptance';
import { LegalKind, legalKinds } from '../legal-kind';

/** The foot of the dialogs that ask for an acceptance. It closes them once the server has noted it. */
@Component({
  selector: 'kav-legal-choice',
  imports: [AlertComponent, ButtonComponent, TranslatePipe],
  template: `
    <footer class="modal__foot">
      @if (hasFailed()) {
        <kav-alert [message]="{ type: 'error', info: ['shared.errors.request-failed'] }" />
      }
      <ng-content />
      <kav-button
        buttonType="button"
        modifier="rounded bordered responsive"
        pageName="T&C Modal"
        [caption]="texts().texts + 'decline-button' | translate"
        (kavClick)="legalAcceptance.decline(kind()) && declined.emit()"
      />
      <kav-button
        buttonType="button"
        modifier="rounded common responsive"
        [caption]="texts().texts + 'accept-button' | translate"
        [disabled]="!legalAcceptance.documents[kind()]()"
        [pageName]="texts().reportedAs[dialog()]"
        (kavClick)="accept()"
      />
    </footer>
  `,
  styles: `
    kav-alert {
      flex: 1 1 100%;
    }
  `,
})
export class LegalChoice {
  protected readonly legalAcceptance = inject(LegalAcceptance);
  private readonly modalService = inject(ModalService);

  readonly kind = input.required<LegalKind>();
  /**
   * Chooses the name under which the accept button is reported: for the terms, 'update' gives "T&C
   * Modal" and 'document' gives "Modal".
   */
  readonly dialog = input.required<'update' | 'document'>();
  /** For the first time; the second ends the session. */
  readonly declined = output();

  protected readonly texts = computed(() => legalKinds[this.kind()]);
  protected readonly hasFailed = signal(false);

  protected async accept(): Promise<void> {
    this.hasFailed.set(false);
    try {
      // Has to finish before the dialogs close, since it records the acceptance. Closed earlier,
      // the update dialog would be opened again by the watch.
      await this.legalAcceptance.accept(this.kind());
    } catch {
      // Leaves the dialogs open with the alert above the buttons, so the user can try again.
      return this.hasFailed.set(true);
    }
    // Closes both, whichever of them holds this footer.
    const { document, update } = legalKinds[this.kind()];
    this.modalService.toggleModal(document, false);
    this.modalService.toggleModal(update, false);
  }
}
