import { Component, computed, effect, inject, input, linkedSignal, output, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import type { CurrentUser } from '#app/api/security/types';
import {
  type ForgotPasswordUserData,
  PasswordResetService,
  PasswordTimerService,
  UserService,
} from '#app/auth/index';
import { FeaturesService } from '#app/core/features/features-service';
import { leftToRight } from '#app/core/text/string-helpers';
import { AlertComponent } from '#app/ui/alert/alert';
import { ButtonComponent } from '#app/ui/button/button';
import { RadioComponent } from '#app/ui/radio/radio';
import { BackToSignIn } from '../back-to-sign-in';
import { NoAccess } from '../codes/no-access';
import { IdentityChoice } from './identity-choice';
import { Channel } from './recovery-code';

const missing = {
  sms: 'account.forgot-password.phone-required-error',
  email: 'account.forgot-password.email-required-error',
};

/** Lets the user choose where the code goes: on a page of its own, or within the profile, which sends it itself. */
@Component({
  selector: 'verify-identity',
  imports: [AlertComponent, BackToSignIn, ButtonComponent, NoAccess, RadioComponent, TranslatePipe],
  providers: [IdentityChoice],
  templateUrl: './verify-identity.html',
})
export class VerifyIdentity {
  private readonly features = inject(FeaturesService);
  private readonly identityChoice = inject(IdentityChoice);
  private readonly passwordResetService = inject(PasswordResetService);
  private readonly passwordTimerService = inject(PasswordTimerService);
  private readonly query = inject(ActivatedRoute).snapshot.queryParamMap;
  private readonly userName = this.query.get('userName') ?? '';
  private readonly held = toSignal(inject(UserService).getForgotPasswordUserData(this.userName), {
    requireSync: true,
  });

  /** The signed-in user, within the profile. */
  readonly userDetails = input<Pick<CurrentUser, 'email' | 'phones'>>();
  /** The profile wants the present password first. */
  readonly changeInPassword = input(false);
  readonly sendingVerification = output<'send-email' | 'send-sms'>();
  /** No code can be sent. */
  readonly ErrorMessageDetailsNotAvailable = output<true>();

  protected readonly isPage = computed(() => !this.userDetails());
  /** For the eye only. Empty where there is none. */
  protected readonly contacts = computed((): Record<Channel, string> => {
    const user = this.userDetails();
    // What is held may be of an earlier recovery.
    const own = user && { phoneNumber: user.phones?.[0], emailId: user.email };
    const { securePhone, phoneNumber, secureEmail, emailId }: Partial<ForgotPasswordUserData> =
      own ?? this.held() ?? {};
    const { passwordTimerService: timer } = this;
    return {
      sms: leftToRight(securePhone ?? timer.partiallyHidePhone(phoneNumber) ?? ''),
      email: leftToRight(secureEmail ?? timer.partiallyHideEmail(emailId) ?? ''),
    };
  });
  /** The channels of the country. The one that the account has comes first. */
  protected readonly channels = computed(() => {
    const { SmsResetPassword, EmailResetPassword } = this.features;
    const offered: Channel[] = [];
    if (SmsResetPassword || this.isPage()) offered.push('sms');
    if (EmailResetPassword || this.isPage()) offered.push('email');
    return offered.toSorted((a, b) => Number(!this.contacts()[a]) - Number(!this.contacts()[b]));
  });
  protected readonly usable = computed(() => this.channels().filter((channel) => this.contacts()[channel]));
  /** Chosen for the user where there is no choice. */
  protected readonly channel = linkedSignal(() =>
    this.usable().length === 1 ? this.usable()[0] : undefined,
  );
  protected readonly isBusy = this.identityChoice.request.isBusy;
  protected readonly missing = missing;

  /** Which of the texts fits: for one channel, or for both. */
  protected readonly textEnd = computed(() => (this.channels().length === 1 ? `-${this.channels()[0]}` : ''));

  protected readonly isUnknown = computed(() => Boolean(this.userName) && !this.held());
  protected readonly isLoading = signal(false);

  constructor() {
    if (this.isUnknown()) void this.loadContacts();
    effect(() => {
      const isKnown = Boolean(this.held() ?? this.userDetails());
      if (isKnown && !this.usable().length) this.ErrorMessageDetailsNotAvailable.emit(true);
    });
  }

  /** A reload forgets them. Asking for them again sends no code. */
  protected async loadContacts(): Promise<void> {
    this.isLoading.set(true);
    await this.passwordResetService.sendResetPassword(this.userName, this.query.get('pageName') ?? '');
    this.isLoading.set(false);
  }

  protected async onClickSendCode(): Promise<void> {
    const channel = this.channel();
    if (!channel) return;
    if (!this.isPage()) return this.sendingVerification.emit(`send-${channel}`);
    await this.identityChoice.send(this.userName, this.query.get('pageName'), channel);
  }
}
