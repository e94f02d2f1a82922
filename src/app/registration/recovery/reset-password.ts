import { Component, inject, input, OnInit, signal, viewChild } from '@angular/core';
import { Router } from '@angular/router';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import type { AccountReply } from '#app/api/security/types';
import { TokenLink, UserService } from '#app/auth/index';
import { AnalyticService } from '#app/core/analytics/index';
import { selectSettingsData } from '#app/core/settings/selectors';
import { StoreService } from '#app/core/store/store-service';
import { escapeHtml } from '#app/core/text/string-helpers';
import { AlertComponent } from '#app/ui/alert/alert';
import { AlertService } from '#app/core/messages/alert-service';
import { ButtonComponent } from '#app/ui/button/button';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { BackToSignIn } from '../back-to-sign-in';
import { FormRequest } from '../form-request';
import { NewPassword } from '../new-password/new-password';
import { perhapsSet } from '../new-password/perhaps-set';

const errorTexts = 'account.reset-password.errors-messages.';
const successTexts = 'shared.modals.change-password-successful.';

/**
 * Sets a new password for whoever has proved whose account it is, or the first one of a child contact. It is a page
 * of its own, or stands within the profile.
 */
@Component({
  selector: 'app-reset-password',
  imports: [AlertComponent, BackToSignIn, ButtonComponent, NewPassword, TranslatePipe],
  template: `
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
  `,
})
export class ResetPassword implements OnInit {
  private readonly alertService = inject(AlertService);
  private readonly analyticService = inject(AnalyticService);
  private readonly modalService = inject(ModalService);
  private readonly newPassword = viewChild.required(NewPassword);
  private readonly router = inject(Router);
  private readonly storeService = inject(StoreService);
  private readonly tokenLink = inject(TokenLink);
  private readonly translateService = inject(TranslateService);
  private readonly userService = inject(UserService);

  /** False within the profile, which says whose password it is. The router leaves it open. */
  readonly isAccountPasswordForm = input(true, { transform: (value?: boolean) => value ?? true });
  readonly userIdPass = input<string>();
  readonly tokenPass = input<string>();

  private userId = '';
  private token = '';
  private isChildContactActivation = false;
  protected readonly request = new FormRequest();
  protected readonly canBeSet = signal(false);

  ngOnInit(): void {
    const link = this.isAccountPasswordForm() ? this.tokenLink.queryOf('/account/reset-password') : null;
    this.userId = String(link?.['userId'] ?? this.userIdPass() ?? '');
    this.token = String(link?.['token'] ?? this.tokenPass() ?? '');
    this.isChildContactActivation = Boolean(link?.['childContactActivation']);
    this.canBeSet.set(Boolean(this.userId && this.token));
    if (this.canBeSet()) return;
    this.alertService.error(null, false, `${errorTexts}${this.userId ? 'token' : 'user_id'}_required`);
  }

  protected async onSubmitResetPassword(): Promise<void> {
    const newPassword = this.newPassword().password();
    if (!this.canBeSet() || !newPassword || this.request.isBusy()) return;
    const change = { userId: this.userId, newPassword, token: this.token };
    if (this.isChildContactActivation) {
      const reply = await this.request.send(this.userService.activateChildAccount(change));
      if (reply) this.followActivation(reply);
    } else {
      this.analyticService.sendFormSubmitInfo(this.newPassword().form, 'resetpassword');
      const reply = await this.request.send(this.userService.resetPassword(change));
      if (reply) this.followReset(reply);
    }
  }

  private followReset(reply: AccountReply): void {
    if (!reply.succeeded) return this.alertService.error(this.reasonOf(reply));
    if (this.isAccountPasswordForm()) return this.leave('/account/sign-in');
    this.modalService.toggleModal(ModalId.profileUpdate, true, {
      title: this.text(`${successTexts}title-change-password`),
      content: this.text(`${successTexts}content`),
    });
  }

  private followActivation(reply: AccountReply): void {
    const { succeeded, errors, errorCodes } = reply;
    if (succeeded) return this.leave('/child-account-activated');
    const key = perhapsSet(this.request, reply) ?? `account.child-accout-activate.errors.${errorCodes?.[0]}`;
    const text = this.text(key, this.settings().passwordOptions);
    const otherText = errors?.[0] ? escapeHtml(errors[0]) : this.text('shared.errors.request-failed');
    this.alertService.error(text === key ? otherText : text);
  }

  private leave(page: string): void {
    this.tokenLink.forget();
    void this.router.navigate([page], { queryParams: { successfullyReset: true } });
  }

  /** The server refuses passwords that were used before, and tokens that are too old. */
  private reasonOf(reply: AccountReply): string {
    const key = perhapsSet(this.request, reply);
    if (key) return this.text(key);
    const [error = ''] = reply.errors ?? [];
    if (error && (!this.isAccountPasswordForm() || /token/i.test(error))) return escapeHtml(error);
    return [
      this.text('account.change-password.password-history-content-1'),
      this.settings().passwordHistoryLength,
      this.text('account.change-password.password-history-content-2'),
    ].join('');
  }

  private settings() {
    return this.storeService.getSelector(selectSettingsData);
  }

  private text(key: string, parameters?: object): string {
    return this.translateService.instant(key, parameters) as string;
  }
}
