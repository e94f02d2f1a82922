/*
 * Takes a single phone number and hands it to the shared flow, which asks the server to send a
 * code there. On success the flow itself moves on to the code step; on a refusal it shows an alert
 * and this form stays with what was typed. Going back or cancelling leaves the flow's customer and
 * its last code as they were.
 */
import { Component, inject } from '@angular/core';
import { FormControl, ReactiveFormsModule, Validators } from '@angular/forms';
import { TranslatePipe } from '@ngx-translate/core';
import { GenerationBlocked } from '#app/auth/index';
import { AlertComponent } from '#app/ui/alert/alert';
import { BackButton } from '#app/ui/back-button/back-button';
import { ButtonComponent } from '#app/ui/button/button';
import { phoneRule } from '../fields/phone-rule';
import { RegistrationField } from '../fields/registration-field';
import { HaveAccount } from '../have-account';
import { SimplifiedFlow } from './simplified-flow';

/** Has the code sent to another phone. */
@Component({
  selector: 'kav-simplified-customer-re-enter-no',
  imports: [
    AlertComponent,
    BackButton,
    ButtonComponent,
    GenerationBlocked,
    HaveAccount,
    ReactiveFormsModule,
    RegistrationField,
    TranslatePipe,
  ],
  template: `
    @let texts = 'account.simplified-customer-self-registration.re-enter-mobile.';
    <form class="login" novalidate (submit)="$event.preventDefault(); submit()">
      <kav-back-button customAction hideBreadcrumbs (beforeAction)="flow.goTo('code')" />
      <h1>{{ texts + 'title-1' | translate }}</h1>
      <p>{{ texts + 'title-2' | translate }}</p>
      <kav-alert />
      <kav-registration-field
        name="phoneNumber"
        type="tel"
        [caption]="'account.simplified-customer-self-registration.sign-up.phone-number' | translate"
        [control]="phoneNumber"
        [patternErrors]="phone.hints()"
      />
      <kav-generation-blocked
        text="account.simplified-customer-self-registration.errors.generation_blocked"
      />
      <kav-button
        modifier="rounded responsive common bigFont"
        pageName="Create Account"
        [caption]="texts + 'update-button' | translate"
        [disabled]="phoneNumber.invalid || flow.isBusy()"
      />
      <kav-button
        buttonType="button"
        modifier="rounded responsive bordered"
        pageName="Create Account"
        [caption]="texts + 'cancel-button' | translate"
        (kavClick)="flow.toCode()"
      />
      <kav-have-account />
    </form>
  `,
})
export class ReEnterNumber {
  protected readonly flow = inject(SimplifiedFlow);
  /**
   * Has to stand above the control, as fields are set in order and the control's validators read
   * it.
   */
  protected readonly phone = phoneRule(true);

  protected readonly phoneNumber = new FormControl('', {
    nonNullable: true,
    validators: [Validators.required, this.phone.validator],
  });

  /**
   * Answers the form's own submit event, so it checks the control again instead of relying on the
   * disabled button. The typed text goes through `numberIn` first, because the flow stores what it
   * is given as the customer's number and shows the same value as the target of the code.
   */
  protected submit(): void {
    if (this.phoneNumber.valid) void this.flow.changePhone(this.phone.numberIn(this.phoneNumber.value));
  }
}
