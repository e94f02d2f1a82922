/*
 * Supplies what CodeRoad needs for the activation by SMS: how a code is checked, how another is
 * requested and which texts explain a refusal. Both requests are only handed over as observables.
 */
import { inject } from '@angular/core';
import { Observable } from 'rxjs';
import type { AccountReply, OtpGenerationResponse } from '#app/api/security/types';
import { activationLimits, UserService } from '#app/auth/index';
import { FeaturesService } from '#app/core/features/features-service';
import { signInPage } from '#app/core/routing/sign-in-page';
import { CodeRoad } from '../codes/code-road';

/** This road words it more exactly. */
export const activationRefusals = {
  resend_token_not_enough_time: 'account.activate.resend_token_not_enough_time',
};

/** The code by which a new user may choose the first password. */
export class ActivationCode extends CodeRoad {
  private readonly fastOnboardingRequest = inject(FeaturesService).FastCustomerOnboarding;
  private readonly userService = inject(UserService);

  protected override readonly wrongCode = 'account.activate.errors.sms-invalid-account-activation-token';
  protected override readonly refusalTexts = activationRefusals;

  /**
   * Needs an injection context, such as a field initializer of a component, because the fields
   * above call inject().
   */
  constructor(
    private readonly userName: string,
    protected override readonly isFresh: boolean,
    protected override readonly accept: (reply: AccountReply) => void,
  ) {
    super(activationLimits, signInPage);
  }

  /**
   * Activation checks its links by the same call. Here the name says whose code it is, and isSms
   * is true in every case.
   */
  protected override check(token: string): Observable<AccountReply> {
    const { userName, fastOnboardingRequest } = this;
    return this.userService.validateAccountToken({
      userId: '',
      userName,
      expirationDate: '',
      token,
      isSms: true,
      fastOnboardingRequest,
    });
  }

  /**
   * The same request by which ActivationRequest has a code sent, so both meet the same refusals.
   */
  protected override requestCode(): Observable<OtpGenerationResponse> {
    return this.userService.phoneActivationToken(this.userName);
  }
}
