/*
 * Takes a user name, prefilled if the page before passed one along, and hands it to the password
 * reset service. The instruction above the field depends on which ways of resetting the country's
 * features allow. The page reads no result from the service: once the call ends it merely becomes
 * usable again, and anything further is up to the service.
 */
import { Location } from '@angular/common';
import { Component, inject, signal } from '@angular/core';
import { FormControl, FormGroup, ReactiveFormsModule, Validators } from '@angular/forms';
import { TranslatePipe } from '@ngx-translate/core';
import { PasswordResetService } from '#app/auth/index';
import { AnalyticService } from '#app/core/analytics/index';
import { FeaturesService } from '#app/core/features/features-service';
import { AlertComponent } from '#app/ui/alert/alert';
import { ButtonComponent } from '#app/ui/button/button';
import { FocusInvalid } from '#app/ui/forms/focus-invalid';
import { InputComponent } from '#app/ui/input/input';
import { BackToSignIn } from '../back-to-sign-in';

/** Asks who has forgotten the password, and has a code sent. */
@Component({
  selector: 'app-forgot-password',
  imports: [
    AlertComponent,
    BackToSignIn,
    ButtonComponent,
    FocusInvalid,
    InputComponent,
    ReactiveFormsModule,
    TranslatePipe,
  ],
  template: `
    <form
      class="login"
      kavFocusInvalid
      novalidate
      [formGroup]="forgotPasswordForm"
      (ngSubmit)="sendResetPassword()"
    >
      <h1>{{ 'account.forgot-password.forgot-your-password' | translate }}</h1>
      <p>{{ instruction | translate }}</p>
      <kav-input
        autocomplete="username"
        formControlName="userName"
        modifier="account"
        name="userName"
        [caption]="'account.forgot-password.user-name' | translate"
        [isSubmitted]="isSubmitted()"
      />
      <kav-alert />
      <kav-button
        modifier="rounded responsive common bigFont"
        pageName="Forgot Password"
        [caption]="'account.forgot-password.next-button' | translate"
        [disabled]="isBusy()"
      />
      <kav-back-to-sign-in />
    </form>
  `,
})
export class ForgotPassword {
  private readonly analyticService = inject(AnalyticService);
  private readonly features = inject(FeaturesService);
  private readonly passwordResetService = inject(PasswordResetService);

  /** The sign-in page hands over what was typed there. */
  private readonly state = inject(Location).getState() as { userName?: string } | null;
  /**
   * Navigation state can be null or lack the name, and then the field starts empty and invalid.
   * The type of the state is only asserted, not checked.
   */
  protected readonly forgotPasswordForm = new FormGroup({
    userName: new FormControl(this.state?.userName ?? '', {
      nonNullable: true,
      validators: Validators.required,
    }),
  });
  protected readonly isSubmitted = signal(false);
  protected readonly isBusy = signal(false);
  /**
   * Worked out once during construction, so features has to be declared above it.
   */
  protected readonly instruction = this.instructionFor();

  /**
   * The flag is set and analytics told before the validity check, so an attempt with an empty name
   * shows its error and is reported too.
   */
  protected async sendResetPassword(): Promise<void> {
    this.isSubmitted.set(true);
    this.analyticService.sendFormSubmitInfo(this.forgotPasswordForm, 'forgotpassword');
    if (this.forgotPasswordForm.invalid || this.isBusy()) return;
    // Set before the await, so that another submit in the meantime ends at the check above and no
    // second message is asked for.
    this.isBusy.set(true);
    await this.passwordResetService.sendResetPassword(
      this.forgotPasswordForm.getRawValue().userName,
      'forgot-password',
    );
    this.isBusy.set(false);
  }

  /**
   * Two equal switches, both on or both off, get the text that names neither way. Past that line
   * exactly one is on, so looking at EmailResetPassword is enough: on gives message-email, off
   * gives message-sms.
   */
  private instructionFor(): string {
    const { EmailResetPassword, SmsResetPassword } = this.features;
    if (EmailResetPassword === SmsResetPassword) return 'account.forgot-password.message';
    return EmailResetPassword
      ? 'account.forgot-password.message-email'
      : 'account.forgot-password.message-sms';
  }
}
