/*
 * Asks for the code that proves a new contact and sends it together with that contact.
 * PersonalInfo opens the dialog through ModalService and waits for the result that apply() hands
 * over on closing. A refused code leaves the dialog open with an error on the field. The store is
 * updated by ContactChanges, so nothing is written here.
 */
import { Component, inject, input, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormControl, ReactiveFormsModule, Validators } from '@angular/forms';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { latinDigits, leftToRight } from '#app/core/text/string-helpers';
import { FormRequest } from '#app/registration/index';
import { ButtonComponent } from '#app/ui/button/button';
import { InputComponent } from '#app/ui/input/input';
import { MarkedText } from '#app/ui/marked-text/marked-text';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { ContactChanges } from './contact-changes';
import { type ContactMethod, contactWays } from './contact-method';

/** Takes the code that has gone to a new phone number or e-mail address. How long it is depends on the country. */
@Component({
  selector: 'kav-verification-code-modal',
  imports: [ButtonComponent, InputComponent, MarkedText, ReactiveFormsModule, TranslatePipe],
  template: `
    <form class="verification-code-modal" novalidate (submit)="$event.preventDefault(); apply()">
      <header class="modal__head">
        <h2 class="modal__title">{{ 'shared.modals.verification.title' | translate }}</h2>
      </header>
      <div class="modal__content stack">
        <p>
          <kav-marked-text
            [text]="'shared.modals.verification.text.' + ways[type()].codeText"
            [values]="{ contact: leftToRight(stringToVerify()) }"
          />
        </p>
        <kav-input
          autocomplete="one-time-code"
          cdkFocusInitial
          inputmode="numeric"
          name="code"
          pageName="modal"
          [caption]="'account.profile.contact-info.verification-code' | translate"
          [formControl]="code"
          [isSubmitted]="isSubmitted()"
        />
      </div>
      <footer class="modal__foot">
        <kav-button
          modifier="rounded common responsive"
          pageName="Verification Modal"
          [caption]="'shared.modals.buttons.apply' | translate"
          [disabled]="!typed().trim() || request.isBusy()"
        />
      </footer>
    </form>
  `,
})
export class VerificationCodeModal {
  private readonly contactChanges = inject(ContactChanges);
  private readonly modalService = inject(ModalService);
  private readonly translateService = inject(TranslateService);

  /**
   * Sent again along with the code, so it has to be the contact that the first request was about.
   */
  readonly stringToVerify = input.required<string>();
  readonly type = input.required<ContactMethod>();

  /**
   * Templates reach only members of their class, so this imported function and the table below are
   * exposed as fields.
   */
  protected readonly leftToRight = leftToRight;
  protected readonly ways = contactWays;
  protected readonly code = new FormControl('', { nonNullable: true, validators: Validators.required });
  /**
   * Makes the control's value a signal, so the button is enabled as soon as something other than
   * blanks is typed.
   */
  protected readonly typed = toSignal(this.code.valueChanges, { initialValue: '' });
  protected readonly isSubmitted = signal(false);
  protected readonly request = new FormRequest();

  protected async apply(): Promise<void> {
    // Codes are often pasted in groups: `12 34` is sent as `1234`.
    const code = latinDigits(this.code.value.replace(/\s/g, ''));
    // A blank code ends here without a request, and a second submit is ignored while the first is
    // under way.
    if (!code || this.request.isBusy()) return;
    this.isSubmitted.set(true);
    // Read once before the wait, so the result names the type that was sent.
    const type = this.type();
    const reply = await this.request.send(this.contactChanges.send(type, this.stringToVerify(), code));
    if (reply?.succeeded) {
      // Closes the dialog with the result. PersonalInfo checks its `condition` before it shows the
      // tick.
      this.modalService.toggleModal(ModalId.phoneEdit, false, { condition: 'success', type });
    } else if (reply) {
      // Reached only by a refusal. Without any reply the code is not called wrong, because nothing
      // is known about it.
      const custom = this.translateService.instant('shared.modals.verification.token-error') as string;
      // Stays until the control is validated again, which happens at the next typing. The button
      // does not look at this error, so the same code can be sent once more.
      this.code.setErrors({ custom });
    }
  }
}
