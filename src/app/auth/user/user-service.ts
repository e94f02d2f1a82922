import { inject, Service } from '@angular/core';
import { Store } from '@ngrx/store';
import { BehaviorSubject, map, Observable, tap } from 'rxjs';
import { KavApiAccountService } from '#app/api/account/client';
import type { Acceptance, PasswordChange } from '#app/api/account/types';
import { ApiContactService } from '#app/api/child-contacts/client';
import type { ChildContactActivation } from '#app/api/child-contacts/types';
import { KavApiSecurityService } from '#app/api/security/client';
import type {
  AccountReply,
  Activation,
  ActivationReply,
  ActivationTokenReply,
  ActivationTokenRequest,
  CurrentUserReply,
  NewPassword,
  OtpGenerationResponse,
} from '#app/api/security/types';
import { selectUserContact } from '#app/core/auth-state/selectors';
import { FeaturesService } from '#app/core/features/features-service';
import { hasServed } from '../password-reset/served-token';
import { RememberedAccount } from '../sign-in/remembered-account';

/** Whose password is being recovered, and where a code can be sent. */
export interface ForgotPasswordUserData {
  userName: string;
  phoneNumber?: string;
  emailId?: string;
  /** Phone number and address for the eye, with most characters hidden. */
  securePhone?: string;
  secureEmail?: string;
}

/** What people do with their account: activate it, change its password or contacts, accept terms. */
@Service()
export class UserService {
  private readonly apiContactService = inject(ApiContactService);
  private readonly featuresService = inject(FeaturesService);
  private readonly kavApiAccountService = inject(KavApiAccountService);
  private readonly kavApiSecurityService = inject(KavApiSecurityService);
  private readonly rememberedAccount = inject(RememberedAccount);
  private readonly store = inject(Store);

  private readonly forgotPasswordUserData = new BehaviorSubject<ForgotPasswordUserData | null>(null);

  activateAccount(activation: Activation): Observable<ActivationReply> {
    return this.kavApiSecurityService.activate(activation);
  }

  validateAccountToken(request: ActivationTokenRequest): Observable<ActivationTokenReply> {
    return this.kavApiSecurityService.validateActivationToken(request);
  }

  phoneActivationToken(userName: string): Observable<OtpGenerationResponse> {
    return this.kavApiSecurityService.requestPhoneActivationToken({ userName });
  }

  resendActivationLink(userId: string): Observable<unknown> {
    return this.kavApiSecurityService.sendInvitation({ userId });
  }

  /** The sign-in form must not offer the old one any more, also when the answer that it is outdated was lost. */
  resetPassword(password: NewPassword): Observable<AccountReply> {
    return this.kavApiSecurityService
      .resetPassword(password)
      .pipe(
        tap((reply) => (reply.succeeded || hasServed(reply)) && void this.rememberedAccount.forgetPassword()),
      );
  }

  changePassword(change: PasswordChange): Observable<AccountReply> {
    return this.kavApiAccountService.changePassword(change);
  }

  childAccountActivationEmail(requestId: string): Observable<unknown> {
    return this.apiContactService.activateChildAccount(requestId);
  }

  activateChildAccount(activation: ChildContactActivation): Observable<AccountReply> {
    return this.apiContactService.activate(activation);
  }

  /** Without a token the server sends one to the new number; with it the change is made. */
  changePhone(newPhoneNumber: string, token?: string): Observable<AccountReply> {
    return this.kavApiAccountService.changePhoneNumber({ newPhoneNumber, token });
  }

  /** Changes the address in two steps, like the phone number. */
  changeEmail(newEmail: string, token?: string): Observable<AccountReply> {
    return this.kavApiAccountService.changeEmail({ newEmail, token });
  }

  acceptRewardTerms(): Observable<unknown> {
    return this.kavApiAccountService.acceptRewardTerms();
  }

  /** The server sets the date. */
  acceptTermsAndConditions(): Observable<Acceptance> {
    return this.kavApiAccountService.acceptTermsAndConditions({ ovaroTermsAndConditionsAcceptedDate: null });
  }

  acceptPrivacyPolicy(): Observable<Acceptance> {
    return this.kavApiAccountService.acceptPrivacyPolicy({ ovaroPrivacyPolicyAcceptedDate: null });
  }

  getUser(): Observable<CurrentUserReply> {
    return this.kavApiSecurityService.getCurrentUser();
  }

  /** Whether the signed-in user must still accept the terms of the rewards. */
  showRewardsAcceptModal(): Observable<boolean> {
    return this.store
      .select(selectUserContact)
      .pipe(
        map(
          (contact) =>
            this.featuresService.RequireRewardTermsAndConditionsToBeAccepted &&
            contact !== null &&
            !contact.isRewardTermsAccepted,
        ),
      );
  }

  /** Pages hand it on in memory only, since addresses and storage are no place for contact data. */
  setForgotPasswordUserData(data: ForgotPasswordUserData): void {
    this.forgotPasswordUserData.next(data);
  }

  /** Those of this user; without a name, of whoever has asked last. */
  getForgotPasswordUserData(userName?: string): Observable<ForgotPasswordUserData | null> {
    return this.forgotPasswordUserData.pipe(
      map((data) => (userName && data?.userName !== userName ? null : data)),
    );
  }
}
