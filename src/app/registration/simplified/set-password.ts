/*
 * Collects the new password, the consent and the wish to be remembered, and passes them to the
 * flow's `finish`. Once the flow reports the password as set, the password and consent fields
 * disappear and the same button only repeats the sign-in.
 */
import { Component, inject, viewChild } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { TranslatePipe } from '@ngx-translate/core';
import { AlertComponent } from '#app/ui/alert/alert';
import { ButtonComponent } from '#app/ui/button/button';
import { CheckboxComponent } from '#app/ui/checkbox/checkbox';
import { AcceptTerms } from '../accept-terms';
import { BackToSignIn } from '../back-to-sign-in';
import { NewPassword } from '../new-password/new-password';
import { SimplifiedFlow } from './simplified-flow';

/** Takes the first password and signs in with it. */
@Component({
  selector: 'kav-simplified-customer-set-password',
  imports: [
    AcceptTerms,
    AlertComponent,
    BackToSignIn,
    ButtonComponent,
    CheckboxComponent,
    NewPassword,
    ReactiveFormsModule,
    TranslatePipe,
  ],
  template: `
    @let texts = 'account.simplified-customer-self-registration.set-password.';
    <form class="login" novalidate (submit)="$event.preventDefault(); submit()">
      <h1>{{ texts + 'title-1' | translate }}</h1>
      <p>{{ (flow.isPasswordSet() ? 'registration.password-is-set' : texts + 'title-2') | translate }}</p>
      <kav-alert />
      @if (!flow.isPasswordSet()) {
        <kav-new-password
          countsDifferentCharacters
          pageName="Create Account"
          [caption]="texts + 'password'"
          [repeatCaption]="texts + 'password-confirmation'"
          [userName]="flow.userName()"
        />
      }
      <kav-checkbox modifier="account" [formControl]="rememberMe">
        {{ texts + 'keep-me-logged-in' | translate }}
      </kav-checkbox>
      @if (!flow.isPasswordSet()) {
        <kav-accept-terms [accepted]="acceptTerms" [text]="texts + 'accept'" />
      }
      <kav-button
        modifier="rounded responsive common bigFont"
        pageName="Create Account"
        [caption]="texts + 'done-button' | translate"
        [disabled]="!canSend() || flow.isBusy()"
      />
      @if (flow.isPasswordSet()) {
        <kav-back-to-sign-in />
      }
    </form>
  `,
})
export class SetPassword {
  /**
   * Undefined while the password fields are not rendered, which is the case once the password is
   * set; hence the optional calls below.
   */
  private readonly newPassword = viewChild(NewPassword);
  protected readonly flow = inject(SimplifiedFlow);

  protected readonly rememberMe = new FormControl(true, { nonNullable: true });
  protected readonly acceptTerms = new FormControl(true, { nonNullable: true });
  /**
   * `valueChanges` emits nothing for the starting value, so the initial value has to repeat the
   * control's own `true`. With `false` here the button would stay disabled under a ticked box.
   */
  private readonly isAccepted = toSignal(this.acceptTerms.valueChanges, { initialValue: true });

  /**
   * After the password is set, neither field exists any more, so a retry of the sign-in needs no
   * input. Before that, both a password from the child and the consent are required.
   */
  protected canSend(): boolean {
    return this.flow.isPasswordSet() || (Boolean(this.newPassword()?.password()) && this.isAccepted());
  }

  protected submit(): void {
    // On a retry the child is gone and an empty string is passed. That does no harm, as `finish`
    // then skips the password request and signs in with the password it has stored.
    if (this.canSend()) void this.flow.finish(this.newPassword()?.password() ?? '', this.rememberMe.value);
  }
}
