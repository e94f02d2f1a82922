/*
 * Shows one step of the sign-up at a time: the template renders the component whose case matches
 * `flow.step()`, and a value without a case leaves the place empty. SimplifiedFlow is provided
 * here, so step components below, such as SmsVerification, inject the same instance, and a new
 * visit starts with a new one.
 */
import { Component, inject } from '@angular/core';
import { registrationCodeLimits } from '../codes/registration-code';
import { PhoneNeeded } from './phone-needed';
import { ReEnterNumber } from './re-enter-number';
import { SetPassword } from './set-password';
import { SignUp } from './sign-up';
import { SimplifiedFlow } from './simplified-flow';
import { SmsVerification } from './sms-verification';

/** Gives an outlet that the sales team has set up its sign-in, by a code to the phone. */
@Component({
  selector: 'kav-theme-nx-simplified-customer-self-registration',
  imports: [PhoneNeeded, ReEnterNumber, SetPassword, SignUp, SmsVerification],
  providers: [...registrationCodeLimits, SimplifiedFlow],
  template: `
    @switch (flow.step()) {
      @case ('sign-up') {
        <kav-simplified-customer-sign-up />
      }
      @case ('code') {
        <kav-simplified-customer-sms-verification />
      }
      @case ('password') {
        <kav-simplified-customer-set-password />
      }
      @case ('phone') {
        <kav-simplified-customer-re-enter-no />
      }
      @case ('phone-needed') {
        <kav-theme-nx-simplified-phone-no-needed />
      }
    }
  `,
})
export class SimplifiedRegistration {
  /**
   * Resolves to the instance from `providers` above, not to one from further up.
   */
  protected readonly flow = inject(SimplifiedFlow);
}
