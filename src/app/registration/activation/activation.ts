import { HttpErrorResponse } from '@angular/common/http';
import { inject, Injectable, signal } from '@angular/core';
import { Router } from '@angular/router';
import type { AccountReply, ActivationTokenReply } from '#app/api/security/types';
import { RememberedAccount, SignInService, TokenLink, UserService } from '#app/auth/index';
import { StorageKey } from '#app/core/config/storage-key';
import { FeaturesService } from '#app/core/features/features-service';
import { UserDataLoader } from '#app/core/session/user-data-loader';
import { AlertService } from '#app/core/messages/alert-service';
import { askedTwice } from '../asked-twice';
import { FormRequest } from '../form-request';

const page = '/account/activate';
const sentPage = '/account/activation/resend-activation';
const errorTexts = 'account.activate.errors.';

/** Activates the account that a link or a code by SMS has led to. */
@Injectable()
export class Activation {
  private readonly alertService = inject(AlertService);
  private readonly features = inject(FeaturesService);
  private readonly rememberedAccount = inject(RememberedAccount);
  private readonly request = new FormRequest();
  private readonly router = inject(Router);
  private readonly signInService = inject(SignInService);
  private readonly tokenLink = inject(TokenLink);
  private readonly userDataLoader = inject(UserDataLoader);
  private readonly userService = inject(UserService);

  private readonly link = this.tokenLink.queryOf(page) ?? {};
  private readonly userId = String(this.link['userId'] ?? '');
  private readonly token = String(this.link['token'] ?? '');
  /** Users may get both messages. Only the link has an expiry; a code was checked before it led here. */
  private readonly isLink = Boolean(this.link['expirationDate']) || !this.features.SmsActivateAccount;
  private readonly fastOnboardingRequest = this.isLink
    ? this.link['fastOnboardingRequest'] === 'true'
    : this.features.FastCustomerOnboarding;
  private readonly isSms = !this.isLink || this.fastOnboardingRequest;

  readonly isBusy = this.request.isBusy;
  readonly userName = signal((this.link['username'] as string | undefined) ?? null);
  /** Whether a password may be chosen. */
  readonly isOpen = signal(!this.isLink);
  /** What is wrong with the link, as a translation key. A new one helps. */
  readonly problem = signal('');
  /** The server has not said what the link is worth. */
  readonly isUnchecked = signal(false);

  constructor() {
    if (this.isLink) void this.checkLink();
  }

  async checkLink(): Promise<void> {
    const reply = await this.askAboutLink();
    this.isUnchecked.set(!reply);
    if (!reply) return;
    if (reply.isAlreadyActivated) {
      const userName = reply.userName || (this.userName() ?? '');
      // Perhaps a moment ago, on a device of somebody else. On his own one the user finds his password.
      const last = await this.rememberedAccount.restore();
      if (last.userName !== userName) this.rememberedAccount.offer(userName);
      this.alertService.say('error', `${errorTexts}is-already-activated`, { isKept: true });
      return void this.router.navigate(['/account/sign-in'], { skipLocationChange: true });
    }
    if (reply.userName) this.userName.set(reply.userName);
    this.isOpen.set(reply.succeeded);
    this.problem.set(problemOf(reply));
    if (!reply.succeeded && !this.problem()) this.explain(reply);
  }

  async activate(newPassword: string): Promise<void> {
    if (!this.userId || !this.token) {
      const key = this.userId ? 'token_required' : 'user_id_required';
      return this.alertService.say('error', `account.reset-password.errors-messages.${key}`);
    }
    if (!this.tokenLink.mayServe()) return;
    const activation = this.userService.activateAccount({
      userId: this.userId,
      token: this.token,
      newPassword,
      preferredLanguageCode: localStorage.getItem(StorageKey.currentLanguage),
      isSms: this.isSms,
      fastOnboardingRequest: this.fastOnboardingRequest,
    });
    const reply = await this.request.send(askedTwice(activation));
    if (reply?.succeeded) {
      const userName = (reply.isAutoLogin && reply.user?.userName) || '';
      const tellSet = () =>
        this.alertService.say('success', 'registration.password-is-set', { isKept: true });
      return this.conclude(userName, newPassword, tellSet, reply.redirectUrl);
    }
    // An earlier request may have done it, whose answer was lost, and with another password.
    const link = reply && (await this.askAboutLink());
    const tellServed = () =>
      this.alertService.say('error', 'registration.token-has-served', { isKept: true });
    if (link?.isAlreadyActivated) await this.conclude(this.userName() ?? '', newPassword, tellServed);
    else if (link) this.explain(reply);
  }

  async resendActivationEmail(): Promise<void> {
    const reply = await this.request.send(this.userService.resendActivationLink(this.userId));
    // Whoever comes back here after the activation must not read that a link is on its way.
    if (reply) void this.router.navigate([sentPage], { skipLocationChange: true });
  }

  private askAboutLink(): Promise<ActivationTokenReply | null> {
    return this.request.send(
      this.userService.validateAccountToken({
        userId: this.userId,
        userName: this.userName(),
        expirationDate: (this.link['expirationDate'] as string | undefined) ?? null,
        token: this.token,
        isSms: this.isSms,
        fastOnboardingRequest: this.fastOnboardingRequest,
      }),
    );
  }

  /** The account is active. Who is known by name need not type it, unless somebody has signed in meanwhile. */
  private async conclude(
    userName: string,
    password: string,
    tell: () => void,
    redirectUrl = '/',
  ): Promise<void> {
    if (!this.tokenLink.mayServe()) {
      tell();
      return void this.router.navigate(['/'], { replaceUrl: true });
    }
    this.tokenLink.forget();
    this.rememberedAccount.offer(userName || (this.userName() ?? ''));
    const tokens = userName && (await this.signInService.authenticate(userName, password, redirectUrl));
    if (tokens === null) return;
    if (!tokens || tokens instanceof HttpErrorResponse || !tokens.access_token) {
      tell();
      return void this.router.navigate(['/account/sign-in'], { replaceUrl: true });
    }
    await this.userDataLoader.loadAfterSignIn();
  }

  private explain(reply: AccountReply): void {
    const [text] = reply.errors ?? [];
    if (text) this.alertService.error(text);
    else this.alertService.say('error', 'shared.errors.request-failed');
  }
}

function problemOf({ isExpired, isOutdated, errors }: ActivationTokenReply): string {
  if (isExpired) return `${errorTexts}is-expired`;
  if (isOutdated) return `${errorTexts}is-outdated`;
  const isUnknown = ['Invalid token', 'Token is required'].includes(errors?.[0] ?? '');
  return isUnknown ? `${errorTexts}is-invalid-token` : '';
}
