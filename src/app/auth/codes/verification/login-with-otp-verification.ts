/*
 * Hands the typed code to the flow it is given, and can ask that flow for a new one. The flow
 * holds the phone number and the end of the code, and the waiting time and both forms of the
 * number are derived from it. After either request the component decides where the cursor goes and
 * whether the boxes are emptied.
 */
import { Component, computed, inject, input, viewChild } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { hidePhone, leftToRight } from '#app/core/text/string-helpers';
import { AccordionComponent } from '#app/ui/accordion/accordion';
import { BackButton } from '#app/ui/back-button/back-button';
import { ButtonComponent } from '#app/ui/button/button';
import { CodeStep } from '#app/ui/code-boxes/code-step';
import { MarkedText } from '#app/ui/marked-text/marked-text';
import { BackToLogin } from '../back-to-login';
import type { CodeFlow } from '../code-flow';
import { CodeSignIn } from '../code-sign-in';
import { codeWait } from '../code-wait';
import { GenerationBlocked } from '../generation-blocked';

/** Takes the code of the message, for as long as it is valid. */
@Component({
  selector: 'kav-login-with-otp-verification',
  imports: [
    AccordionComponent,
    BackButton,
    BackToLogin,
    ButtonComponent,
    CodeStep,
    GenerationBlocked,
    MarkedText,
    TranslatePipe,
  ],
  templateUrl: './login-with-otp-verification.html',
})
export class LoginWithOtpVerification {
  private readonly codeStep = viewChild.required(CodeStep);
  protected readonly codeSignIn = inject(CodeSignIn);

  readonly flow = input.required<CodeFlow>();

  /**
   * A function, because a required input throws when it is read while the fields are still being
   * set up.
   */
  protected readonly wait = codeWait(() => this.flow().codeEnd());
  protected readonly maskedNumber = computed(() => leftToRight(hidePhone(this.flow().phoneNumber())));
  protected readonly wholeNumber = computed(() => leftToRight(this.flow().phoneNumber()));

  protected async verify(code: string): Promise<void> {
    await this.flow().verify(code);
    this.codeStep().focus();
  }

  protected async resendOtpCode(): Promise<void> {
    // Taken before sendCode, which may move the end: the comparison below tells by it whether a
    // new code went out.
    const lastEnd = this.flow().codeEnd();
    await this.flow().sendCode();
    // Where no new code was sent, the typed one stays.
    if (this.flow().codeEnd() === lastEnd) this.codeStep().focus();
    else this.codeStep().clear();
  }
}
