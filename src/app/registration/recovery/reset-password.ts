/*
 * Sets a password from a user id, a token and what is typed into the form. ngOnInit takes the id
 * and token from the link on a page, or from the inputs within the profile, and without both of
 * them nothing can be submitted. A submit goes either to the activation of a child contact or to
 * the reset, and both share one request and one way of handling refusals. Success leads away from
 * a page, but within the profile a reset ends in a dialog. A token that has served is told apart
 * from other refusals, since trying again cannot help there.
 */
import { Component, inject, input, OnInit, signal, viewChild } from '@angular/core';
import { Params, Router } from '@angular/router';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { Observable } from 'rxjs';
import type { AccountReply } from '#app/api/security/types';
import { hasServed, RememberedAccount, TokenLink, UserService } from '#app/auth/index';
import { AnalyticService } from '#app/core/analytics/index';
import { injectCodeTexts, injectTexts } from '#app/core/language/texts';
import { selectSettingsData } from '#app/core/settings/selectors';
import { AlertComponent } from '#app/ui/alert/alert';
import { AlertService } from '#app/core/messages/alert-service';
import { ButtonComponent } from '#app/ui/button/button';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { BackToSignIn } from '../back-to-sign-in';
import { askedTwice } from '../asked-twice';
import { ClosedForm } from '../closed-form';
import { FormRequest } from '../form-request';
import { NewPassword } from '../new-password/new-password';

const errorTexts = 'account.reset-password.errors-messages.';
const successTexts = 'shared.modals.change-password-successful.';

/**
 * Sets a new password for whoever has proved whose account it is, or the first one of a child contact. It is a page
 * of its own, or stands within the profile.
 */
@Component({
  selector: 'app-reset-password',
  imports: [AlertComponent, BackToSignIn, ButtonComponent, ClosedForm, NewPassword, TranslatePipe],
  template: `
    @if (isAccountPasswordForm() && tokenLink.isOvertaken()) {
      <kav-closed-form />
    } @else if (isSet()) {
      <p>{{ 'shared.modals.change-password-successful.content' | translate }}</p>
    } @else {
      <form class="login stack" novalidate (submit)="$event.preventDefault(); onSubmitResetPassword()">
        <h1>{{ 'account.reset-password.title' | translate }}</h1>
        <kav-new-password
          #newPassword
          pageName="Reset Password"
          [caption]="'account.reset-password.new-password' + (isAccountPasswordForm() ? '' : '-title')"
          [repeatCaption]="
            'account.reset-password.' +
            (isAccountPasswordForm() ? 'password-confirmation' : 'confirm-new-password-title')
          "
          [userName]="userName"
        />
        <kav-alert />
        <kav-button
          modifier="rounded responsive common bigFont"
          pageName="Reset Password"
          [caption]="
            'account.reset-password.' + (isAccountPasswordForm() ? 'reset-button' : 'Save') | translate
          "
          [disabled]="!canBeSet() || !newPassword.password() || request.isBusy()"
        />
        @if (isAccountPasswordForm()) {
          <kav-back-to-sign-in />
        }
      </form>
    }
  `,
})
export class ResetPassword implements OnInit {
  private readonly alertService = inject(AlertService);
  private readonly analyticService = inject(AnalyticService);
  private readonly codeTextOf = injectCodeTexts();
  private readonly modalService = inject(ModalService);
  /**
   * Required, yet the form is not in the template once isSet is true or the link is overtaken, so
   * read it only from the form's own submit.
   */
  private readonly newPassword = viewChild.required(NewPassword);
  private readonly rememberedAccount = inject(RememberedAccount);
  private readonly router = inject(Router);
  private readonly settings = inject(Store).selectSignal(selectSettingsData);
  private readonly textOf = injectTexts();
  private readonly userService = inject(UserService);
  protected readonly tokenLink = inject(TokenLink);

  /** False within the profile, which says whose password it is. The router leaves it open. */
  readonly isAccountPasswordForm = input(true, { transform: (value?: boolean) => value ?? true });
  readonly userIdPass = input<string>();
  readonly tokenPass = input<string>();

  /** Known where a code or a failed sign-in has led here. */
  protected userName: string | null = null;
  /**
   * The id and token are empty strings rather than null when absent, which is what canBeSet tests.
   */
  private userId = '';
  private token = '';
  private isChildContactActivation = false;
  protected readonly request = new FormRequest();
  protected readonly canBeSet = signal(false);
  /** Within the profile, where the user stays. */
  protected readonly isSet = signal(false);

  ngOnInit(): void {
    // Within the profile no link is asked for, so the inputs below supply both values.
    const link = this.isAccountPasswordForm() ? this.tokenLink.queryOf('/account/reset-password') : null;
    // The link comes first, then the input, then ''. An empty string from the link stands, since
    // ?? passes over only null and undefined, and canBeSet is then false.
    this.userId = String(link?.['userId'] ?? this.userIdPass() ?? '');
    this.token = String(link?.['token'] ?? this.tokenPass() ?? '');
    this.userName = (link?.['username'] as string | undefined) ?? null;
    this.isChildContactActivation = Boolean(link?.['childContactActivation']);
    this.canBeSet.set(Boolean(this.userId && this.token));
    if (this.canBeSet()) return;
    // The user id is looked at first: if both are missing the key ends in 'user_id_required', and
    // in 'token_required' only if the id is there.
    this.alertService.say('error', `${errorTexts}${this.userId ? 'token' : 'user_id'}_required`);
  }

  protected async onSubmitResetPassword(): Promise<void> {
    const newPassword = this.newPassword().password();
    // Repeats what disables the button, because the form's submit event is handled whatever raised
    // it. The test of isBusy keeps a second submit from sending the same token while the first is
    // under way.
    if (!this.canBeSet() || !newPassword || this.request.isBusy()) return;
    // Asked only on a page and only after the checks above; a false answer ends the submit before
    // any request.
    if (this.isAccountPasswordForm() && !this.tokenLink.mayServe()) return;
    const change = { userId: this.userId, newPassword, token: this.token };
    if (this.isChildContactActivation) {
      // A null reply leaves the form as it stands; only a real reply goes on to the follow-up.
      const reply = await this.send(this.userService.activateChildAccount(change));
      if (reply) this.followActivation(reply);
    } else {
      // Reported before the request, so a reset that the server refuses is reported too.
      this.analyticService.sendFormSubmitInfo(this.newPassword().form, 'resetpassword');
      const reply = await this.send(this.userService.resetPassword(change));
      if (reply) this.followReset(reply);
    }
  }

  private send(change: Observable<AccountReply>): Promise<AccountReply | null> {
    // A second reply saying that the token has served is read as success, because the first
    // request may have used it up and set the password. Both follow-ups then see succeeded as
    // true.
    return this.request.send(
      askedTwice(change, (second) => (hasServed(second) ? { succeeded: true } : second)),
    );
  }

  private followReset(reply: AccountReply): void {
    // The reason passed here is shown only if the token has not served; otherwise refuse puts its
    // own message in its place.
    if (!reply.succeeded) return this.refuse(reply, this.earlierPasswords());
    if (this.isAccountPasswordForm()) return this.leave('/account/sign-in', { successfullyReset: true });
    // Behind the dialog, which can be closed.
    this.isSet.set(true);
    this.modalService.toggleModal(ModalId.profileUpdate, true, {
      title: this.textOf(`${successTexts}title-change-password`),
      content: this.textOf(`${successTexts}content`),
    });
  }

  private followActivation(reply: AccountReply): void {
    if (reply.succeeded) return this.leave('/child-account-activated', { successfullyReset: true });
    // With errors missing or empty, error becomes '' and the general text is used for words.
    const [error = ''] = reply.errors ?? [];
    const words = error || this.textOf('shared.errors.request-failed');
    const key = `account.child-accout-activate.errors.${reply.errorCodes?.[0]}`;
    this.refuse(reply, this.codeTextOf(key, words, this.settings().passwordOptions));
  }

  /** The sign-in page leads on whoever has a password already, and whoever needs another link. */
  private refuse(reply: AccountReply, reason: string): void {
    // Any other refusal ends here without navigation, so the user stays with the form and can
    // submit another password.
    if (!hasServed(reply)) return this.alertService.error(reason);
    // isKept is true just where the navigation follows the message; within the profile the user
    // stays beside it.
    this.alertService.say('error', 'registration.token-has-served', { isKept: this.isAccountPasswordForm() });
    if (this.isAccountPasswordForm()) this.leave('/account/sign-in');
  }

  /** Nobody comes back to a form that can only fail. */
  private leave(page: string, queryParams: Params = {}): void {
    this.tokenLink.forget();
    // An unknown name is passed on as an empty string.
    this.rememberedAccount.offer(this.userName ?? '');
    // The new page takes the place of the form in the browser's history, so going back does not
    // open the form again.
    void this.router.navigate([page], { queryParams, replaceUrl: true });
  }

  /** What the form lets through the server refuses for one reason only, and says so in English. */
  private earlierPasswords(): string {
    const count = this.settings().passwordHistoryLength;
    // A length of 0 and a missing one are treated alike: there is no number to name, so the
    // general text is used. A length of 5 gives the history text with count 5.
    if (!count) return this.textOf('shared.errors.request-failed');
    return this.textOf('account.change-password.password-history-content-1', { count });
  }
}
