/*
 * Holds the state of the whole registration and moves its pages from identifiers to code to
 * password to sign-in by setting `step`. Its methods send their requests through `ask`, treat null
 * as nothing more to do, and either advance or explain the refusal. The state is kept after each
 * success, so a new instance can resume at the code or the password. Sending codes again and
 * counting them down builds on the base class, which reads the texts and the form name overridden
 * here.
 */
import { HttpErrorResponse } from '@angular/common/http';
import { inject, Injectable, signal } from '@angular/core';
import { Router } from '@angular/router';
import { Store } from '@ngrx/store';
import { catchError, defer, Observable, of, throwError } from 'rxjs';
import { isRefused } from '#app/api/lost-answer';
import { KavApiCustomerRegistrationService } from '#app/api/registration/client';
import type { RegistrationReply, SimplifiedCustomer } from '#app/api/registration/types';
import type { TokenRefusal } from '#app/api/security/types';
import {
  countDownLength,
  PhoneNames,
  RememberedAccount,
  SignInMessages,
  SignInService,
} from '#app/auth/index';
import { signInRefused } from '#app/core/auth-state/actions';
import { signInPage } from '#app/core/routing/sign-in-page';
import { UserDataLoader } from '#app/core/session/user-data-loader';
import { selectSettingsData } from '#app/core/settings/selectors';
import { KeptRegistration } from '../codes/kept-registration';
import { errorOf, RefusalTexts, RegistrationCode } from '../codes/registration-code';

/**
 * The first three follow one another; `phone` and `phone-needed` are side steps that lead back to
 * them.
 */
type SimplifiedStep = 'sign-up' | 'code' | 'password' | 'phone' | 'phone-needed';

const errorTexts = 'account.simplified-customer-self-registration.errors.';

/** The requests for a code word these otherwise than the later ones. */
const codeRefusals: RefusalTexts = {
  cannot_send_otp: 'account.self-registration.errors.cannot_send_otp',
  resend_token_not_enough_time: 'account.activate.resend_token_not_enough_time',
};

/** The server takes a code once. The password may be set already, and only the answer have been lost. */
const servedCode = ['InvalidToken', 'username_verified', 'invalid_username'];

/** Another password counts, or none does yet. */
function isOtherPassword(refusal: unknown): boolean {
  // The error body may be null, and a reply that is no HTTP error yields `false`, so neither
  // matches a reason.
  const reason =
    refusal instanceof HttpErrorResponse && (refusal.error as Partial<TokenRefusal> | null)?.error;
  return reason === 'invalid_grant' || reason === 'unknown_user';
}

/** The texts of these refusals offer the page anew. */
const restarts = ['bad-request', 'register_again', 'verify_token_exceeded'];

/**
 * What is kept between instances. The password is not among it, and an empty token means that the
 * code has not been confirmed yet.
 */
interface Typed {
  customer: SimplifiedCustomer;
  phoneNumber: string;
  codeLength: number;
  codeEnd: number | null;
  /** The code, once it was right. */
  token: string;
}

/** Leads an outlet that the sales team has set up from its identifiers, by a code to the phone, to its sign-in. */
@Injectable()
export class SimplifiedFlow extends RegistrationCode {
  private readonly kavApiCustomerRegistrationService = inject(KavApiCustomerRegistrationService);
  private readonly phoneNames = inject(PhoneNames);
  private readonly rememberedAccount = inject(RememberedAccount);
  private readonly router = inject(Router);
  private readonly store = inject(Store);
  private readonly settings = this.store.selectSignal(selectSettingsData);
  private readonly signInMessages = inject(SignInMessages);
  private readonly signInService = inject(SignInService);
  private readonly userDataLoader = inject(UserDataLoader);

  readonly step = signal<SimplifiedStep>('sign-up');
  /** Where the codes go. */
  readonly phoneNumber = signal('');
  /** The account is ready; only the sign-in is left. */
  readonly isPasswordSet = signal(false);

  /** For whom the last code was sent. */
  customer: SimplifiedCustomer = { username: '', referralCode: '' };
  protected override readonly kept = new KeptRegistration<Typed>('simplified');
  /**
   * The countdown of the first code, used for later codes to the same customer, too.
   */
  private codeLength = 0;
  private token = '';
  /**
   * Stays in memory only, so that a failed sign-in can be repeated after the password fields are
   * gone.
   */
  private password = '';

  constructor() {
    super();
    // `kept` is initialised after `super()` returns, so reading it has to wait until here and
    // cannot move into the base constructor.
    const typed = this.kept.read();
    if (typed) this.resume(typed);
    else this.analyticService.pageDataEvent('login', 'create account');
  }

  /** The phone number serves as the referral code, too. */
  isPhoneReferralCode(): boolean {
    return this.settings().enablePhoneNumberSelfRegistrationAsReferralCode;
  }

  /**
   * Clears the alert along with the step, so a message for the next page has to be given after
   * this call.
   */
  goTo(step: SimplifiedStep): void {
    this.alertService.reset();
    this.step.set(step);
  }

  toCode(): void {
    this.goTo('code');
    this.analyticService.pageDataEvent('login', 'enter code');
  }

  async register(customer: SimplifiedCustomer): Promise<void> {
    // A customer whose code still counts goes straight to the code step, without using up another
    // one.
    if (this.hasCodeFor(customer, this.customer)) return this.toCode();
    const reply = await this.ask(this.kavApiCustomerRegistrationService.registerSimplifiedCustomer(customer));
    if (!reply) return;
    if (reply.succeeded) return this.awaitCode(customer, reply);
    // This one refusal gets a page instead of an alert, but only if the reply names no phone
    // number either.
    const lacksPhone = !reply.phoneNumber && errorOf(reply) === 'invalid_referral_code-phoneNumAsRefCode';
    if (lacksPhone) this.goTo('phone-needed');
    else this.explain(reply, codeRefusals);
  }

  async verify(token: string): Promise<void> {
    const reply = await this.ask(
      this.kavApiCustomerRegistrationService.verifySimplifiedTokenAsync({ token, ...this.customer }),
    );
    if (!reply) return;
    // Comes before the general refusal, which would treat it as a mistyped code and invite another
    // try.
    if (errorOf(reply) === 'username_verified') return this.beginAnew();
    if (!reply.succeeded) return this.refuseCode(reply);
    // The token is set and the code forgotten before `keep`, so a resumed flow opens at the
    // password and not at the code.
    this.token = token;
    this.forgetCode();
    this.keep();
    this.goTo('password');
    this.analyticService.pageDataEvent('login', 'set password');
  }

  async sendCode(): Promise<void> {
    const reply = await this.ask(
      this.kavApiCustomerRegistrationService.resendOtpRequest({
        username: this.customer.username,
        PhoneNumberforSelfRegistration: this.phoneNumber(),
      }),
    );
    if (reply?.succeeded) {
      // Passes the first code's length instead of the new validity. `keep` follows because it
      // stores the end that belongs to the new code.
      this.accept(reply, this.codeLength);
      this.keep();
    } else if (reply) this.explain(reply, codeRefusals);
  }

  async changePhone(phoneNumber: string): Promise<void> {
    // Works on a copy: the flow's customer changes only in `awaitCode`, so after a refusal the old
    // number and its code still belong together.
    const customer = { ...this.customer, phoneNumber };
    const reply = await this.ask(this.kavApiCustomerRegistrationService.changePhoneNumberRequest(customer));
    if (reply?.succeeded) this.awaitCode(customer, reply);
    else if (reply) this.explain(reply);
  }

  /** Sets the password, once, and signs in with it. */
  async finish(password: string, isRemembered: boolean): Promise<void> {
    // On a second call the password is already set: the request is skipped, the argument ignored
    // and the stored password used.
    if (!this.isPasswordSet()) {
      const { customer, token } = this;
      const reply = await this.ask(
        this.kavApiCustomerRegistrationService.updateSimplifiedPassword({ token, ...customer, password }),
      );
      if (!reply) return;
      // Stored before the reply is judged, since a code that has served leads to a sign-in with
      // this password as well. Any other refusal ends in an alert.
      this.password = password;
      if (reply.succeeded) {
        this.isPasswordSet.set(true);
        this.analyticService.sendFormSelfActivation('self_activation');
      } else if (!servedCode.includes(errorOf(reply) ?? '')) return this.explain(reply);
    }
    await this.signIn(isRemembered);
  }

  /** Under which the new customer signs in. */
  userName(): string {
    const { referralCode, username } = this.customer;
    // With phone referral codes the account goes by the phone number, in the form that `nameOf`
    // gives it.
    return this.isPhoneReferralCode() ? this.phoneNames.nameOf(referralCode) : username;
  }

  protected override get formName(): string {
    return this.step() === 'sign-up' ? 'self_activation' : 'registration form';
  }

  /**
   * Lists the special key first and the general one as fallback:
   * `invalid_referral_code-phoneNumAsRefCode`, then `invalid_referral_code`.
   */
  protected override textsFor(error: string): string[] {
    const text = errorTexts + error;
    return this.isPhoneReferralCode() ? [`${text}-phoneNumAsRefCode`, text] : [text];
  }

  protected override explain(reply: RegistrationReply, ownTexts?: RefusalTexts): void {
    // The page that opens then would go on from here.
    if (restarts.includes(errorOf(reply) ?? '')) this.kept.forget();
    super.explain(reply, ownTexts);
  }

  /**
   * Common end of `register` and `changePhone`. A token from an earlier code is dropped, as it
   * would make a resumed flow skip the code step. The customer's own number goes before the one in
   * the reply.
   */
  private awaitCode(customer: SimplifiedCustomer, reply: RegistrationReply): void {
    this.customer = customer;
    this.token = '';
    this.phoneNumber.set(customer.phoneNumber ?? reply.phoneNumber ?? '');
    this.codeLength = countDownLength(reply.otpValidity);
    this.accept(reply, this.codeLength);
    this.keep();
    this.toCode();
  }

  private keep(): void {
    const { customer, codeLength, token } = this;
    this.kept.keep({ customer, codeLength, token, phoneNumber: this.phoneNumber(), codeEnd: this.codeEnd() });
  }

  private resume({ customer, phoneNumber, codeLength, codeEnd, token }: Typed): void {
    Object.assign(this, { customer, codeLength, token });
    this.phoneNumber.set(phoneNumber);
    this.codeEnd.set(codeEnd);
    // A token is kept only once its code was right, so it alone decides between the two steps.
    this.step.set(token ? 'password' : 'code');
    this.analyticService.pageDataEvent('login', token ? 'set password' : 'enter code');
  }

  /** A bad request has words of its own here, as the server's refusals have. */
  private ask(request: Observable<RegistrationReply>): Promise<RegistrationReply | null> {
    const badRequest = { succeeded: false, errors: ['bad-request'] };
    // Turns only status 400 into an ordinary refusal, which then finds its text like the others;
    // other failures are left to `send`.
    return this.request.send(
      request.pipe(
        catchError((failure: HttpErrorResponse) =>
          failure.status === 400 ? of(badRequest) : throwError(() => failure),
        ),
      ),
    );
  }

  private async signIn(isRemembered: boolean): Promise<void> {
    this.rememberedAccount.offer(this.userName());
    // `defer` puts off the call until `send` subscribes.
    const reply = await this.request.send(
      defer(() => this.signInService.authenticate(this.userName(), this.password, '/')),
    );
    if (!reply) return;
    // A refusal comes in two shapes, as an HTTP error or as a reply without an access token.
    if (reply instanceof HttpErrorResponse || !reply.access_token) {
      this.store.dispatch(signInRefused());
      // If the password was never confirmed as set and the sign-in rejects it, the used code led
      // to some other password or to none, so only a new start helps.
      const isCodeLost = !this.isPasswordSet() && isOtherPassword(reply);
      if (isCodeLost) return this.beginAnew();
      // Where a code follows the password, only the sign-in page has it sent.
      if (isRefused(reply) && this.signInService.isTwoFactorOn()) return this.toSignIn();
      return this.signInMessages.explain(reply);
    }
    // From here on the customer is signed in, and nothing is left to resume.
    this.kept.forget();
    const credentials = { userName: this.userName(), password: this.password };
    // Null is passed where the customer does not want to be remembered.
    void this.rememberedAccount.remember(isRemembered ? credentials : null);
    await this.userDataLoader.loadAfterSignIn();
  }

  private toSignIn(): void {
    this.kept.forget();
    if (this.isPasswordSet()) {
      this.alertService.say('success', 'registration.password-is-set', { isKept: true });
    } else this.alertService.say('error', 'registration.token-has-served', { isKept: true });
    // Replaces the history entry, so going back does not lead to this page again.
    void this.router.navigateByUrl(signInPage, { replaceUrl: true });
  }

  /** This code has served: only another one helps, or the password that it has led to. */
  private beginAnew(): void {
    this.forgetCode();
    this.kept.forget();
    // The customer stays set and fills the form again. The message comes last because `goTo`
    // clears alerts.
    this.goTo('sign-up');
    this.tell('registration.token-has-served');
  }
}
