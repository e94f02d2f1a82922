import { Component, inject } from '@angular/core';
import { CodeSignIn } from './code-sign-in';
import { LoginWithOtp } from './phone-step/login-with-otp';
import { PhoneFormatIncorrect } from './phone-format-incorrect';
import { LoginWithOtpVerification } from './verification/login-with-otp-verification';

export { TwoFactorFlow } from './two-factor-flow';

/** Every step of the sign-in page but the password form. */
@Component({
  selector: 'kav-code-steps',
  imports: [LoginWithOtp, LoginWithOtpVerification, PhoneFormatIncorrect],
  template: `
    @let flow = codeSignIn.flow();
    @if (codeSignIn.step() === 'phone') {
      <kav-login-with-otp />
    } @else if (flow) {
      @if (codeSignIn.step() === 'code') {
        <kav-login-with-otp-verification [flow]="flow" />
      } @else {
        <phone-format-incorrect [flow]="flow" />
      }
    }
  `,
})
export class CodeSteps {
  protected readonly codeSignIn = inject(CodeSignIn);
}
