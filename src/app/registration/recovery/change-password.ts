/*
 * Checks the three passwords in the browser, sends them, and either marks the field at fault or
 * signs the user out with a message of success. Refusals are written onto the controls as errors
 * of their own, beside the validators, so each attempt starts by validating afresh. The request
 * object guards against a second submit while the first is under way.
 */
import { Component, inject, signal } from '@angular/core';
import { FormControl, FormGroup, ReactiveFormsModule, Validators } from '@angular/forms';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import type { AccountReply } from '#app/api/security/types';
import { AuthenticationService, UserService } from '#app/auth/index';
import { AlertComponent } from '#app/ui/alert/alert';
import { AlertService } from '#app/core/messages/alert-service';
import { ButtonComponent } from '#app/ui/button/button';
import { FocusInvalid } from '#app/ui/forms/focus-invalid';
import { InputComponent } from '#app/ui/input/input';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { FormRequest } from '../form-request';

/**
 * A function and not a shared constant, because each field needs a control of its own.
 * Non-nullable controls also make getRawValue return plain strings.
 */
const required = () => new FormControl('', { nonNullable: true, validators: Validators.required });

/** Replaces a password that its user still knows. */
@Component({
  selector: 'app-change-password',
  imports: [
    AlertComponent,
    ButtonComponent,
    FocusInvalid,
    InputComponent,
    ReactiveFormsModule,
    TranslatePipe,
  ],
  template: `
    <form class="login" kavFocusInvalid novalidate [formGroup]="changePasswordForm" (ngSubmit)="onSubmit()">
      <kav-alert />
      <h1>{{ 'account.reset-password.title' | translate }}</h1>
      <kav-input
        autocomplete="current-password"
        formControlName="currentPassword"
        modifier="account"
        name="currentPassword"
        type="password"
        [caption]="'account.profile.password.old-password' | translate"
        [isSubmitted]="isSubmitted()"
      />
      <kav-input
        autocomplete="new-password"
        formControlName="newPassword"
        modifier="account"
        name="newPassword"
        type="password"
        [caption]="'account.reset-password.new-password' | translate"
        [isSubmitted]="isSubmitted()"
      />
      <kav-input
        autocomplete="new-password"
        formControlName="repeatNewPassword"
        modifier="account"
        name="repeatNewPassword"
        type="password"
        [caption]="'account.reset-password.password-confirmation' | translate"
        [isSubmitted]="isSubmitted()"
      />
      <kav-button
        modifier="rounded responsive common bigFont"
        pageName="Change Password"
        [caption]="'account.reset-password.reset-button' | translate"
        [disabled]="request.isBusy()"
      />
    </form>
  `,
})
export class ChangePassword {
  private readonly alertService = inject(AlertService);
  private readonly authenticationService = inject(AuthenticationService);
  private readonly modalService = inject(ModalService);
  private readonly translateService = inject(TranslateService);
  private readonly userService = inject(UserService);

  protected readonly changePasswordForm = new FormGroup({
    currentPassword: required(),
    newPassword: required(),
    repeatNewPassword: required(),
  });
  /**
   * Turns true with the first attempt and stays so; the inputs receive it together with their
   * controls.
   */
  protected readonly isSubmitted = signal(false);
  protected readonly request = new FormRequest();

  /**
   * Goes from the cheap checks to the costly one: empty fields, then two new passwords that
   * differ, then the server. A new password 'abc' repeated as 'abd' is marked here and no request
   * is made.
   */
  protected async onSubmit(): Promise<void> {
    this.isSubmitted.set(true);
    // What the last attempt objected to may have been put right in another field.
    Object.values(this.changePasswordForm.controls).forEach((control) => control.updateValueAndValidity());
    // Since the controls have just been validated again, only an empty field or a running request
    // can stop the attempt here. Errors set by mark no longer count.
    if (this.changePasswordForm.invalid || this.request.isBusy()) return;
    const { currentPassword, newPassword, repeatNewPassword } = this.changePasswordForm.getRawValue();
    // Both are known to be filled in by now, so two empty fields never pass as equal.
    if (newPassword !== repeatNewPassword) {
      return this.mark('newPassword', 'account.change-password.password-does-not-match');
    }
    const change = {
      oldPassword: currentPassword,
      newPassword,
      newPasswordConfirmation: repeatNewPassword,
    };
    const reply = await this.request.send(this.userService.changePassword(change));
    // Without a reply nothing is marked, and the typed passwords stay for another try.
    if (reply) await this.follow(reply);
  }

  /**
   * Only the first error code is looked at. PasswordMismatch points to the current password; any
   * other code, or none at all, points to the new one. The text is the same in both cases, so the
   * marked field is what tells the user where to look.
   */
  private async follow({ succeeded, errorCodes }: AccountReply): Promise<void> {
    if (!succeeded) {
      const field = errorCodes?.[0] === 'PasswordMismatch' ? 'currentPassword' : 'newPassword';
      return this.mark(field, 'account.change-password.incorrect-password');
    }
    this.modalService.toggleModal(ModalId.passwordExpired, false);
    // Awaited so that the message is said after the logout is over, not while it is still running.
    await this.authenticationService.logout();
    // The sign-in page shows it.
    this.alertService.say('success', 'account.profile.password.confirm-success-message', { isKept: true });
  }

  /**
   * Replaces all errors of the control and makes the form invalid until that control is validated
   * again, by typing or by the next submit. The text is translated once, so it does not follow a
   * later change of language.
   */
  private mark(field: 'currentPassword' | 'newPassword', key: string): void {
    this.changePasswordForm.controls[field].setErrors({ custom: this.translateService.instant(key) });
  }
}
