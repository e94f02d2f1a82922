/*
 * Takes the user name from the address into a read-only field and, on submit, hands it to
 * ActivationRequest, which has the code sent and chooses the next page. The component provides its
 * own ActivationRequest, so the busy state that disables the button belongs to this form alone.
 */
import { Component, inject, signal } from '@angular/core';
import { FormControl, FormGroup, ReactiveFormsModule, Validators } from '@angular/forms';
import { ActivatedRoute } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { AlertComponent } from '#app/ui/alert/alert';
import { ButtonComponent } from '#app/ui/button/button';
import { InputComponent } from '#app/ui/input/input';
import { BackToSignIn } from '../back-to-sign-in';
import { ActivationRequest } from './activation-request';

/** A message has brought a new user here, who confirms the user name and gets a code. */
@Component({
  selector: 'activate-via-sms',
  imports: [
    AlertComponent,
    BackToSignIn,
    ButtonComponent,
    InputComponent,
    ReactiveFormsModule,
    TranslatePipe,
  ],
  providers: [ActivationRequest],
  template: `
    <form class="login" novalidate [formGroup]="activateViaSMSForm" (ngSubmit)="sendCode()">
      <h1>{{ 'account.activate.activation-code' | translate }}</h1>
      <p>{{ 'account.activate.sms.text-1' | translate }}</p>
      <kav-input
        formControlName="userName"
        modifier="account"
        name="userName"
        readonly
        [caption]="'account.activate.sms.user-name' | translate"
        [isSubmitted]="isSubmitted()"
      />
      <kav-alert />
      <kav-button
        modifier="rounded responsive common bigFont"
        [caption]="'account.activate.sms.confirm-button' | translate"
        [disabled]="isBusy()"
      />
      <kav-back-to-sign-in />
    </form>
  `,
})
export class ActivateViaSms {
  private readonly activationRequest = inject(ActivationRequest);

  /**
   * ' ann ' becomes 'ann'. A missing or blank name becomes empty and fails the required check, and
   * as the field is read-only, the user cannot fill it in here.
   */
  protected readonly activateViaSMSForm = new FormGroup({
    userName: new FormControl(inject(ActivatedRoute).snapshot.queryParamMap.get('userName')?.trim() ?? '', {
      nonNullable: true,
      validators: Validators.required,
    }),
  });
  protected readonly isSubmitted = signal(false);
  /**
   * The request's own signal and not a copy, so the button follows it without further code.
   */
  protected readonly isBusy = this.activationRequest.request.isBusy;

  protected async sendCode(): Promise<void> {
    // Comes before the check, so that the input learns of the submit even when the form is invalid
    // and nothing is sent.
    this.isSubmitted.set(true);
    if (this.activateViaSMSForm.invalid) return;
    // Nothing comes back to be looked at: ActivationRequest handles the reply itself, with its
    // messages and navigation.
    await this.activationRequest.send(this.activateViaSMSForm.getRawValue().userName);
  }
}
