/*
 * Gathers what the sign-in needs once a code comes into play, so that CodeSignIn can load it with
 * one dynamic import. One part rebuilds a flow from session storage after the page was closed, the
 * other shows the form that fits the step and flow signals of CodeSignIn. Apart from the phone
 * form, nothing appears until a flow is set.
 */
import { Component, inject } from '@angular/core';
import { StorageKey } from '#app/core/config/storage-key';
import { readJson } from '#app/core/storage/storage-service';
import type { AwaitedCode, CodeFlow } from './code-flow';
import { CodeSignIn } from './code-sign-in';
import { LoginWithOtp } from './phone-step/login-with-otp';
import { PhoneFlow } from './phone-flow';
import { PhoneFormatIncorrect } from './phone-format-incorrect';
import { TwoFactorFlow } from './two-factor-flow';
import { LoginWithOtpVerification } from './verification/login-with-otp-verification';

export { TwoFactorFlow };

/** The sign-in whose code was on its way when the page closed, as long as that code is valid. */
export function awaitedFlow(): CodeFlow | null {
  // Both flow classes inject services while they are built, so this has to run in an injection
  // context, which CodeSignIn.resume provides.
  const awaited = readJson<AwaitedCode>(StorageKey.signInCode, sessionStorage);
  if (!awaited || awaited.codeEnd <= Date.now()) return null;
  const { isRemembered, phoneNumber, userName } = awaited;
  const flow =
    awaited.flow === 'phone'
      ? new PhoneFlow(phoneNumber, isRemembered)
      : new TwoFactorFlow({ userName, password: '' }, isRemembered);
  // PhoneFlow has set its number already, but TwoFactorFlow learns it only from a reply of the
  // server.
  flow.phoneNumber.set(phoneNumber);
  flow.codeEnd.set(awaited.codeEnd);
  return flow;
}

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
