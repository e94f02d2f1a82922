/*
 * Shows the entry for a recovery code and passes on the reply that the server accepts. ngOnInit
 * gathers the query parameters and the profile's inputs into a RecoveryCode, which the code entry
 * works with and which calls leadOn on success. On a page leadOn navigates with the user id and
 * token in the query; within the profile it fills a signal, and the template swaps the entry for
 * the form for the new password. The texts follow from the channel and from the contacts that the
 * RecoveryCode holds.
 */
import {
  Component,
  computed,
  inject,
  Injector,
  input,
  OnInit,
  runInInjectionContext,
  signal,
} from '@angular/core';
import { ActivatedRoute, Router } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import type { AccountReply } from '#app/api/security/types';
import { PasswordTimerService } from '#app/auth/index';
import { FeaturesService } from '#app/core/features/features-service';
import { signInPage } from '#app/core/routing/sign-in-page';
import { leftToRight } from '#app/core/text/string-helpers';
import { MarkedText } from '#app/ui/marked-text/marked-text';
import { BackToSignIn } from '../back-to-sign-in';
import { CodeEntry } from '../codes/code-entry';
import { Channel, RecoveryCode } from './recovery-code';
import { ResetPassword } from './reset-password';

/** Takes the code that proves whose account it is, before a new password: on a page, or within the profile. */
@Component({
  selector: 'kav-recovery-code-step',
  imports: [BackToSignIn, CodeEntry, MarkedText, ResetPassword, TranslatePipe],
  template: `
    @if (accepted(); as reply) {
      <app-reset-password
        [isAccountPasswordForm]="false"
        [tokenPass]="reply.token"
        [userIdPass]="reply.userId"
      />
    } @else if (road(); as road) {
      <kav-code-entry
        title="account.forgot-password.enter-code"
        [blocked]="
          'account.activate.errors.' + (isAccountForm() ? 'sms-block-forget-Password' : 'sms-block-password')
        "
        [help]="help()"
        [road]="road"
      >
        <p>{{ sentTo().key | translate: sentTo() }}</p>
        @if (isAccountForm() && userName && !isReset) {
          <p>
            <kav-marked-text text="account.forgot-password.sms-verification.text-2" [values]="{ userName }" />
          </p>
        }
        @if (channel() === 'sms') {
          <p class="code-step__note">{{ 'account.forgot-password.sms-verification.text-3' | translate }}</p>
        }
      </kav-code-entry>
      @if (isAccountForm()) {
        <kav-back-to-sign-in />
      }
    }
  `,
})
export class RecoveryCodeStep implements OnInit {
  private readonly features = inject(FeaturesService);
  private readonly injector = inject(Injector);
  private readonly passwordTimerService = inject(PasswordTimerService);
  private readonly query = inject(ActivatedRoute).snapshot.queryParamMap;
  private readonly router = inject(Router);

  /** What the profile knows of the code that it has had sent. */
  readonly inputUserName = input<string>();
  readonly sendOtpMode = input<Channel>();
  readonly firstOTPGeneratedChangePwd = input<number>();
  /** False within the profile. The router leaves it open. */
  readonly isAccountForm = input(true, { transform: (value?: boolean) => value ?? true });

  /**
   * Null until ngOnInit, because the inputs have no values yet while the fields are set up. The
   * template shows nothing until then.
   */
  protected readonly road = signal<RecoveryCode | null>(null);
  protected readonly accepted = signal<AccountReply | null>(null);
  protected readonly isReset = this.router.url.includes('/reset-password');
  protected userName = '';

  private readonly chosen = computed(() => {
    // The selectedOption counts only beside page=verify-identity, the pair that IdentityChoice
    // puts into the query. Otherwise sendOtpMode decides, which may be undefined.
    const selected = this.query.get('page') === 'verify-identity' ? this.query.get('selectedOption') : null;
    return (selected as Channel | null) ?? this.sendOtpMode();
  });
  /** None where the country has both and nobody has chosen. */
  protected readonly channel = computed((): Channel | undefined => {
    const { SmsResetPassword, EmailResetPassword } = this.features;
    // Equal flags, both on or both off, give no preference, so the result is the user's choice or
    // undefined. With EmailResetPassword alone the answer is 'email', with SmsResetPassword alone
    // 'sms'.
    if (this.chosen() || SmsResetPassword === EmailResetPassword) return this.chosen();
    return EmailResetPassword ? 'email' : 'sms';
  });
  protected readonly help = computed(() => {
    // This reads pageName, the page where the road began, and not the page parameter that chosen
    // looks at. The help for the channel 'sms' goes by the name 'phone'.
    if (this.query.get('pageName') === 'verify-identity' || !this.channel()) return '';
    return this.channel() === 'email' ? 'email' : 'phone';
  });
  protected readonly sentTo = computed(() => {
    // The road is null at first and its contacts are null after a reload; the empty object keeps
    // the destructuring from throwing.
    const { emailId, phoneNumber, securePhone } = this.road()?.contacts() ?? {};
    const texts = 'account.forgot-password.';
    // A securePhone is shown as it is held, while a phoneNumber first goes through
    // partiallyHidePhone.
    const phone = securePhone ?? this.passwordTimerService.partiallyHidePhone(phoneNumber);
    const email = this.passwordTimerService.partiallyHideEmail(emailId);
    if (this.channel() === 'email') {
      return email
        ? { key: `${texts}mail-security-code`, email: leftToRight(email) }
        : { key: `${texts}mail-security-code-text` };
    }
    return phone
      ? { key: `${texts}sms-verification.text-1`, sms: leftToRight(phone) }
      : { key: `${texts}sms-security-code-text` };
  });

  ngOnInit(): void {
    // With || an empty userName in the query gives way to the input, which ?? would not do. The
    // template leaves out the line with the name if both are empty.
    this.userName = this.query.get('userName') || (this.inputUserName() ?? '');
    const isFresh = Boolean(this.firstOTPGeneratedChangePwd() || this.query.get('OTPGenerationAttemptsLeft'));
    const sent = {
      userName: this.userName,
      channel: this.chosen(),
      isFresh,
      startPage: this.startPage(),
    };
    const accept = (reply: AccountReply) => this.leadOn(reply);
    // RecoveryCode calls inject() in its fields and toSignal in its constructor, and ngOnInit runs
    // outside an injection context, so without this wrapper the construction would throw. The
    // component's own injector also ends the toSignal subscription together with the component.
    this.road.set(runInInjectionContext(this.injector, () => new RecoveryCode(sent, accept)));
  }

  private startPage(): string | undefined {
    if (!this.isAccountForm()) return undefined;
    // A pageName of 'forgot-password' begins anew at that page, anything else at the sign-in page.
    return this.query.get('pageName') === 'forgot-password' ? '/account/forgot-password' : signInPage;
  }

  private leadOn(reply: AccountReply): void {
    if (!this.isAccountForm()) return this.accepted.set(reply);
    const page = this.query.get('activateBySms') ? 'activate' : 'reset-password';
    const { userId, token } = reply;
    // The code has served, so there is no way back to it.
    const username = this.userName || this.road()?.contacts()?.userName;
    // ResetPassword reads the parameters by these exact names; username is in lower case here,
    // unlike userName in the query of this page.
    const queryParams = { userId, token, username, isSms: true };
    void this.router.navigate([`/account/${page}`], { queryParams, replaceUrl: true });
  }
}
