/*
 * Offers a way to a new password once the old one has expired. A signed-in user gets a token from
 * the server, is signed out and lands on the reset page with it. A visitor has a code sent to the
 * name last used for signing in, or is asked for a name. If the token request fails, the dialog
 * stays open and shows the failure.
 */
import { Component, DestroyRef, inject, input, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import { Store } from '@ngrx/store';
import { Subscription } from 'rxjs';
import { isAnswer } from '#app/api/lost-answer';
import type { UserToken } from '#app/api/security/types';
import { selectAuthUser } from '#app/core/auth-state/selectors';
import { AlertComponent } from '#app/ui/alert/alert';
import { ClosingContent } from '#app/ui/modals/modal-definition';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { Question } from '#app/ui/modals/question/question';
import { PasswordResetService } from '../password-reset/password-reset-service';
import { AuthenticationService } from '../session/authentication-service';
import { BrowserSession } from '../session/browser-session';
import { SignInService } from '../session/sign-in-service';

/** Opened on any page, mostly the one for the sign-in, when the server refuses an expired password. */
@Component({
  selector: 'kav-password-reset-modal, kav-password-expired-modal',
  imports: [AlertComponent, Question],
  template: `
    <kav-question
      confirm="shared.modals.password-expired.button-text"
      pageName="Password Expired Modal"
      text="shared.modals.password-expired.text"
      title="shared.modals.password-expired.title"
      (answered)="onChangePasswordClick()"
    >
      @if (failure(); as key) {
        <kav-alert [message]="{ type: 'error', key }" />
      }
    </kav-question>
  `,
})
export class PasswordExpiredModal implements ClosingContent {
  private readonly authenticationService = inject(AuthenticationService);
  private readonly browserSession = inject(BrowserSession);
  private readonly destroyRef = inject(DestroyRef);
  private readonly modalService = inject(ModalService);
  private readonly passwordResetService = inject(PasswordResetService);
  private readonly router = inject(Router);
  private readonly signInService = inject(SignInService);
  private readonly user = inject(Store).selectSignal(selectAuthUser);

  /**
   * Kept so that a second click can cancel the request of the first.
   */
  private tokenRequest?: Subscription;

  /**
   * Tells under which of its two ids the dialog was opened, and so which entry to close and
   * whether a refusal signs the user out.
   */
  readonly modalId = input<ModalId>(ModalId.passwordResetModal);

  /** Translation key. */
  protected readonly failure = signal<string | null>(null);

  closeRequested(): void {
    this.close();
    // Under passwordResetModal a refusal has no consequence beyond closing.
    if (this.modalId() === ModalId.passwordExpired) void this.authenticationService.logout();
  }

  protected onChangePasswordClick(): void {
    // The server gives the token to nobody but its own user.
    if (!this.signInService.isAuthenticated()) return this.sendCode();
    // Takes away the alert of an earlier attempt while the new one runs.
    this.failure.set(null);
    this.tokenRequest?.unsubscribe();
    // This runs in a click handler, outside an injection context, so takeUntilDestroyed needs the
    // DestroyRef passed in. A reply that comes after the dialog is gone then leads nowhere.
    this.tokenRequest = this.passwordResetService
      .requestToken()
      .pipe(takeUntilDestroyed(this.destroyRef))
      .subscribe({
        next: (reply) => void this.leadOn(reply),
        // Chooses the text by whether isAnswer takes the error for an answer. The dialog stays
        // open in both cases.
        error: (error: unknown) =>
          this.failure.set(
            isAnswer(error) ? 'shared.errors.request-failed' : 'account.login.errors-messages.undefined',
          ),
      });
  }

  /** To whoever has just tried to sign in. */
  private sendCode(): void {
    // Closed before the request, since a refusal is told in the alert strip of the page and not in
    // this dialog.
    this.close();
    // Empty for a visitor who has not given a name, who then gets the page that asks for one.
    const { lastUserName } = this.signInService;
    if (lastUserName) void this.passwordResetService.sendResetPassword(lastUserName, 'password-reset');
    else void this.router.navigate(['/account/forgot-password']);
  }

  /**
   * The name is read before the session ends and the navigation starts only afterwards. The reply
   * u-1 and t-1 for the user ann opens /account/reset-password?userId=u-1&token=t-1&username=ann;
   * an empty token leads to the page for a forgotten password instead.
   */
  private async leadOn({ userId, token }: UserToken): Promise<void> {
    // The sign-in form is to offer it afterwards.
    const username = this.user()?.userName;
    // The pages of the password are open to signed-out users only.
    await this.browserSession.end('run-out');
    this.close();
    if (token)
      void this.router.navigate(['/account/reset-password'], { queryParams: { userId, token, username } });
    else void this.router.navigate(['/account/forgot-password']);
  }

  private close(): void {
    // Must use the id under which the dialog was opened, or another entry would be closed and this
    // one would stay.
    this.modalService.toggleModal(this.modalId(), false);
  }
}
