/*
 * Signs somebody in by phone number and code, without a password. The number doubles as the user
 * name and lives in a signal of the base class, so a request for a code reads its current value.
 * Services are injected in the fields, so a flow can only be built in an injection context, as
 * CodeSignIn.begin offers.
 */
import { HttpErrorResponse } from '@angular/common/http';
import { inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { StorageKey } from '#app/core/config/storage-key';
import { injectCountryRules } from '#app/core/country/inject-country-rules';
import { selectCurrentLanguageCode } from '#app/core/settings/selectors';
import { RememberedAccount } from '../sign-in/remembered-account';
import { CodeFlow } from './code-flow';

/** The code alone signs in the owner of the phone. */
export class PhoneFlow extends CodeFlow {
  private readonly rememberedAccount = inject(RememberedAccount);
  private readonly language = inject(Store).selectSignal(selectCurrentLanguageCode);

  readonly name = 'phone';
  /**
   * Where the country asks for the password first, the way back skips the phone form.
   */
  readonly previousStep = injectCountryRules().asksPasswordBeforeCode ? 'password' : 'phone';
  protected readonly grant = { isSmsToken: true };

  constructor(
    phoneNumber: string,
    protected readonly isRemembered: boolean,
  ) {
    super();
    this.phoneNumber.set(phoneNumber);
  }

  protected override userName(): string {
    return this.phoneNumber();
  }

  /** The form may hold his user name from before. */
  protected override onSignedIn(): void {
    if (this.isRemembered) localStorage.setItem(StorageKey.rememberMe, 'true');
    else void this.rememberedAccount.remember(null);
  }

  protected override async requestCode(): Promise<void> {
    const userLanguage = this.language() ?? 'en-US';
    const reply = await this.ask(
      this.signInService.getOtp({ phoneNumber: this.phoneNumber(), userLanguage }),
    );
    // A failed request comes back as a value, so it has to be sorted out before the fields of a
    // reply are read.
    if (!reply) return;
    if (reply instanceof HttpErrorResponse) return this.messages.explain(reply);
    const { succeeded, error, errorCodes } = reply;
    const limits = {
      validity: reply.otpValidity,
      attemptsLeft: reply.totalGenerationAttemptsLeft,
      nextAttempt: reply.nextPossibleGenerationAttempt,
    };
    // The order counts: a refusal with 0 codes left leads to the wait, whatever error comes with
    // it. A missing count is not 0 and goes on to the error itself.
    if (succeeded) this.accept(limits);
    else if (limits.attemptsLeft === 0) this.block(limits.nextAttempt);
    else if (error?.description === 'activate_child_account') this.navigateToResetPassword(error);
    else this.messages.handleErrorResponse(errorCodes?.[0] ?? 'cannot_send_otp');
  }
}
