/*
 * Draws one step of a password change at a time, as the state in PasswordChange dictates. A block
 * comes first and shows the minutes left, then a code that has been sent, and otherwise the form
 * for the old password. Submitting that form calls checkPassword with the user alone; once the
 * password is proved and a contact exists, the choice of channel replaces the button and calls the
 * same method with 'sms' or 'email'. PasswordChange and IdentityChoice are provided here, so the
 * steps below share one instance and a new section starts with fresh state.
 */
import { Component, computed, inject, input } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ReactiveFormsModule } from '@angular/forms';
import { TranslatePipe } from '@ngx-translate/core';
import { map } from 'rxjs';
import type { CurrentUser } from '#app/api/security/types';
import { waitValues } from '#app/auth/index';
import { IdentityChoice, MissingContact, RecoveryCodeStep, VerifyIdentity } from '#app/registration/index';
import { AlertComponent } from '#app/ui/alert/alert';
import { ButtonComponent } from '#app/ui/button/button';
import { InputComponent } from '#app/ui/input/input';
import { contactsOf, PasswordChange } from './password-change';

/** Takes the old password, a code and the new password, one after the other. */
@Component({
  selector: 'kav-profile-password',
  imports: [
    AlertComponent,
    ButtonComponent,
    InputComponent,
    MissingContact,
    ReactiveFormsModule,
    RecoveryCodeStep,
    TranslatePipe,
    VerifyIdentity,
  ],
  providers: [IdentityChoice, PasswordChange],
  template: `
    <h3>{{ 'account.profile.password.change-password' | translate }}</h3>
    @if (change.hasNoContact()) {
      <missing-contact [errorMessageMissingContact]="true" />
    }
    @if (change.isBlocked()) {
      <kav-alert
        [message]="{
          type: 'warning',
          text: 'account.activate.errors.sms-block-password' | translate: waitValues(change.minutesLeft()),
        }"
      />
    } @else if (change.sentCode(); as code) {
      <kav-recovery-code-step
        [firstOTPGeneratedChangePwd]="code.codesLeft"
        [inputUserName]="user().userName"
        [isAccountForm]="false"
        [sendOtpMode]="code.channel"
      />
    } @else {
      @let isChoosing = change.isProved() && !change.hasNoContact();
      <form class="stack" novalidate [formGroup]="change.form" (ngSubmit)="change.checkPassword(user())">
        <kav-input
          autocomplete="current-password"
          formControlName="currentPassword"
          name="currentPassword"
          pageName="profile"
          type="password"
          [caption]="'account.profile.password.old-password' | translate"
          [isSubmitted]="isEdited()"
        />
        <kav-alert />
        @if (!isChoosing) {
          <kav-button
            modifier="rounded common"
            pageName="Profile"
            [caption]="'account.profile.password.continue' | translate"
            [disabled]="isInvalid() || change.isBusy()"
          />
        }
      </form>
      @if (isChoosing) {
        <verify-identity
          [changeInPassword]="!isInvalid() && !change.isBusy()"
          [userDetails]="contacts()"
          (ErrorMessageDetailsNotAvailable)="change.hasNoContact.set(true)"
          (sendingVerification)="change.checkPassword(user(), $event === 'send-sms' ? 'sms' : 'email')"
        />
      }
    }
  `,
  styles: `
    :host {
      display: grid;
      gap: var(--space-4);
      max-inline-size: 26rem;
    }
    form kav-alert:empty {
      display: none;
    }
  `,
})
export class PasswordSection {
  /**
   * Must stay above the fields that read it: edited subscribes to its form while the class is
   * being built.
   */
  protected readonly change = inject(PasswordChange);
  protected readonly waitValues = waitValues;

  readonly user = input.required<CurrentUser>();

  /**
   * Reshapes the user's contacts for the identity step, which takes a list of phones. A user
   * without a phone gives phones: [] and not a list holding an empty entry.
   */
  protected readonly contacts = computed(() => {
    const { phone, email } = contactsOf(this.user());
    return { phones: phone ? [phone] : [], email };
  });
  /**
   * Turns form events into a signal the template can read. The source of an event is the control
   * that raised it, which can be a field inside the form. Until the first event the form counts as
   * untouched and invalid, so the continue button starts out disabled.
   */
  private readonly edited = toSignal(
    this.change.form.events.pipe(
      map(({ source }) => ({ isEdited: source.dirty, isInvalid: source.invalid })),
    ),
    { initialValue: { isEdited: false, isInvalid: true } },
  );
  /**
   * Handed to the field as isSubmitted, so typing is enough to count as submitted there.
   */
  protected readonly isEdited = computed(() => this.edited().isEdited);
  protected readonly isInvalid = computed(() => this.edited().isInvalid);
}
