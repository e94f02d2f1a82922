import { inject, type Signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { Observable, switchMap } from 'rxjs';
import { KavApiSecurityService } from '#app/api/security/client';
import type { AccountReply, OtpGenerationResponse } from '#app/api/security/types';
import { type ForgotPasswordUserData, recoveryLimits, UserService } from '#app/auth/index';
import { CodeRoad } from '../codes/code-road';

export type Channel = 'sms' | 'email';

/** How the code came that is asked for. */
interface SentCode {
  /** The one of the contacts, unless the page knows it. */
  userName?: string;
  /** Where the user, or the profile, has chosen one. */
  channel?: Channel;
  isFresh: boolean;
  /** Where to begin anew after a wait for new ones. */
  startPage?: string;
}

/** The code by which somebody who has forgotten the password may choose a new one. */
export class RecoveryCode extends CodeRoad {
  private readonly kavApiSecurityService = inject(KavApiSecurityService);
  private readonly userService = inject(UserService);

  protected override readonly wrongCode = 'account.activate.errors.sms-invalid-token-new';
  protected override readonly isFresh: boolean;

  /** Null after a reload: contacts are kept in memory only. */
  readonly contacts: Signal<ForgotPasswordUserData | null>;

  constructor(
    private readonly sent: SentCode,
    private readonly onAccepted: (reply: AccountReply) => void,
  ) {
    super(recoveryLimits, sent.startPage);
    this.isFresh = sent.isFresh;
    const contacts$ = this.userService.getForgotPasswordUserData(sent.userName);
    this.contacts = toSignal(contacts$, { requireSync: true });
  }

  protected override check(token: string): Observable<AccountReply> {
    const { channel } = this.sent;
    return this.kavApiSecurityService.validatePhoneToken({
      userName: this.userName(),
      token,
      ...(channel && { otpMode: channel }),
    });
  }

  protected override requestCode(): Observable<OtpGenerationResponse> {
    const { channel } = this.sent;
    const userName = this.userName();
    const request = (contacts: Contacts | null) =>
      this.kavApiSecurityService.forgotPassword({
        userName,
        retrieveUserInfo: false,
        ...contactsFor(channel, contacts),
      });
    if (this.contacts() || !channel) return request(this.contacts());
    // The way that was chosen needs its contact. Asking for it sends no code.
    return this.kavApiSecurityService
      .forgotPassword({ userName, retrieveUserInfo: true })
      .pipe(switchMap(request));
  }

  protected override accept(reply: AccountReply): void {
    this.onAccepted(reply);
  }

  private userName(): string {
    return this.sent.userName ?? this.contacts()?.userName ?? '';
  }
}

interface Contacts {
  phoneNumber?: string;
  emailId?: string;
}

/** The server sends the code to the contact that is not empty. */
export const contactsFor = (channel: Channel | undefined, contacts: Contacts | null): Contacts => ({
  phoneNumber: channel === 'email' ? '' : contacts?.phoneNumber,
  emailId: channel === 'sms' ? '' : contacts?.emailId,
});
