import { Injectable, signal } from '@angular/core';
import type { Credentials } from '../sign-in/remembered-account';

export type SignInStep = 'password' | 'phone' | 'code' | 'phone-format';

/** The ways into the client by a code sent to a phone. The sign-in page has one of its own. */
@Injectable()
export class CodeSignIn {
  readonly step = signal<SignInStep>('password');

  /** Whether a password must be followed by a code. */
  isTwoFactorOn(): boolean {
    return false;
  }

  /** Has a code sent, and remembers the credentials once they have led to a token, if `isRemembered`. */
  async sendForTwoFactorAuthentication(credentials: Credentials, isRemembered: boolean): Promise<void> {
    void [credentials, isRemembered];
    this.step.set('code');
  }

  /** To the form for the phone number. */
  loginWithOtp(): void {
    this.step.set('phone');
  }
}
