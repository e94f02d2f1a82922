/*
 * Asks a signed-in user whether to sign out in favour of the link that was opened, or to stay and
 * go to the root address. It names the current user from the store and words the question by the
 * kind of link. Signing out ends the session first and then navigates to the same address again,
 * so that the guards can decide anew.
 */
import { Component, inject, signal } from '@angular/core';
import { Router, RouterLink } from '@angular/router';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { AuthenticationService } from '#app/auth/index';
import { selectAuthUser } from '#app/core/auth-state/selectors';
import { ButtonComponent } from '#app/ui/button/button';
import { MarkedText } from '#app/ui/marked-text/marked-text';
import { impersonation } from './guards';

/** A link for somebody else was opened where one is signed in, perhaps a colleague or the last customer. */
@Component({
  selector: 'kav-other-session',
  imports: [ButtonComponent, MarkedText, RouterLink, TranslatePipe],
  template: `
    <div class="login">
      <h1>{{ 'registration.other-session.title' | translate }}</h1>
      @if (user(); as user) {
        <p>
          <kav-marked-text text="registration.other-session.user" [values]="{ userName: user.userName }" />
        </p>
      }
      <p>{{ 'registration.other-session.' + (isImpersonation ? 'for-customer' : 'text') | translate }}</p>
      <kav-button
        buttonType="button"
        modifier="rounded responsive common bigFont"
        [caption]="'registration.other-session.sign-out' | translate"
        [disabled]="isBusy()"
        (kavClick)="signOut()"
      />
      <a class="button button--rounded button--responsive button--bordered" routerLink="/">
        {{ 'registration.other-session.stay' | translate }}
      </a>
    </div>
  `,
})
export class OtherSession {
  private readonly authenticationService = inject(AuthenticationService);
  private readonly router = inject(Router);
  protected readonly user = inject(Store).selectSignal(selectAuthUser);
  /**
   * Read once, when the page is created. The segment comes from the constant that the guard
   * compares with too, so both recognise the same links.
   */
  protected readonly isImpersonation = this.router.url.startsWith(`/account/${impersonation}/`);
  protected readonly isBusy = signal(false);

  /** The address stays, and then leads to the page of its link. */
  protected async signOut(): Promise<void> {
    // Disables the button, so that a second press cannot start another sign-out.
    this.isBusy.set(true);
    // Must finish before the navigation: isOtherSession answers false only once nobody is signed
    // in. The variant without redirection is used because the address is needed on the next line.
    await this.authenticationService.logoutWithoutRedirection();
    await this.router.navigateByUrl(this.router.url);
  }
}
