/*
 * Picks the words and the way onward after a registration from the inputs, the activation features
 * and the sign-in state. An address in email means that the outlet still waits for confirmation,
 * and this takes precedence over any text about activation. With canGoOn a button tells the parent
 * to continue; otherwise a link leads to the home page or to the sign-in.
 */
import { Component, computed, inject, input, output } from '@angular/core';
import { RouterLink } from '@angular/router';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { selectAuthLoggedIn } from '#app/core/auth-state/selectors';
import { FeaturesService } from '#app/core/features/features-service';
import { ButtonComponent } from '#app/ui/button/button';
import { MarkedText } from '#app/ui/marked-text/marked-text';

/** Congratulates on a registered outlet and says what comes next. */
@Component({
  selector: 'kav-registered-outlet',
  imports: [ButtonComponent, MarkedText, RouterLink, TranslatePipe],
  template: `
    @let texts = 'account.new-activation.';
    <h1>{{ 'account.self-registration.completed' | translate }}</h1>
    <img alt="" src="/assets/static/svg/congratulations.colored.svg" />
    <p role="status"><kav-marked-text [text]="text()" [values]="{ email: email() }" /></p>
    @if (isAccountAwaited()) {
      <p>{{ 'account.self-registration.account-follows' | translate }}</p>
    }
    @if (canGoOn()) {
      <kav-button
        buttonType="button"
        modifier="rounded responsive common"
        [caption]="texts + 'back-to-home' | translate"
        (kavClick)="another.emit()"
      />
    } @else {
      <a
        class="button button--rounded button--responsive button--common"
        [routerLink]="isSignedIn() ? '/' : '/account/sign-in'"
      >
        {{ texts + (isSignedIn() ? 'back-to-home' : 'back-to-login') | translate }}
      </a>
    }
  `,
  host: { class: 'login' },
})
export class RegisteredOutlet {
  private readonly features = inject(FeaturesService);

  /** Where the link went with which the outlet is still to be confirmed. */
  readonly email = input('');
  /** The form is the user's home page. */
  readonly canGoOn = input(false);
  /**
   * Fires only from the button that canGoOn brings up. The component itself changes nothing, so
   * the parent has to lead back to the form.
   */
  readonly another = output();

  protected readonly isSignedIn = inject(Store).selectSignal(selectAuthLoggedIn);
  /**
   * With an address the key ends in confirm-request. Without one and with only SMS activation
   * switched on, it ends in completed-desc-sms.
   */
  protected readonly text = computed(
    () =>
      'account.self-registration.' +
      (this.email() ? 'confirm-request' : `completed-desc-${this.activationType()}`),
  );

  /** Somebody has to create it first, and hand over its name. */
  protected readonly isAccountAwaited = computed(
    () => !this.isSignedIn() && !this.email() && this.activationType() === 'success',
  );

  /**
   * Turns two switches into four endings of a translation key. 'success' stands for neither of
   * them, and isAccountAwaited compares with that very word, so the two must change together.
   */
  private activationType(): string {
    const { SmsActivateAccount, EmailActivateAccount } = this.features;
    if (SmsActivateAccount) return EmailActivateAccount ? 'both' : 'sms';
    return EmailActivateAccount ? 'mail' : 'success';
  }
}
