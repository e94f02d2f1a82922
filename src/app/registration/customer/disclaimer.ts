/*
 * Shows the disclaimer as HTML with a button to refuse and one to accept. Both end in answer,
 * which closes the modal through ModalService and hands over the choice; askToAccept in
 * CustomerRegistration waits for that object.
 */
import { Component, inject, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { ButtonComponent } from '#app/ui/button/button';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';

/** The country's disclaimer, which comes before the registration. */
@Component({
  selector: 'kav-disclaimer-modal',
  imports: [ButtonComponent, TranslatePipe],
  template: `
    <header class="modal__head">
      <h2 class="modal__title">{{ 'shared.modals.disclaimer.title' | translate }}</h2>
    </header>
    <div class="modal__content" tabindex="0" [innerHTML]="content()"></div>
    <footer class="modal__foot">
      <kav-button
        buttonType="button"
        modifier="rounded bordered responsive"
        [caption]="'shared.modals.disclaimer.buttons.cancel' | translate"
        (kavClick)="answer(false)"
      />
      <kav-button
        buttonType="button"
        modifier="rounded common responsive"
        [caption]="'shared.modals.disclaimer.buttons.accept' | translate"
        (kavClick)="answer(true)"
      />
    </footer>
  `,
})
export class Disclaimer {
  private readonly modalService = inject(ModalService);

  readonly content = input.required<string>();

  protected answer(isAccepted: boolean): void {
    // The waiting caller reads isAccepted from this object, so the name must stay the same on both
    // sides. Refusing passes false rather than nothing, though the caller treats both alike.
    this.modalService.toggleModal(ModalId.disclaimer, false, { isAccepted });
  }
}
