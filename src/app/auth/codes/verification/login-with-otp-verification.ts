import { Component, computed, inject, input, viewChild } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { hidePhone, leftToRight } from '#app/core/text/string-helpers';
import { AccordionComponent } from '#app/ui/accordion/accordion';
import { BackButton } from '#app/ui/back-button/back-button';
import { ButtonComponent } from '#app/ui/button/button';
import { CodeStep } from '#app/ui/code-boxes/code-step';
import { secondsUntil } from '#app/ui/code-boxes/seconds-until';
import { BackToLogin } from '../back-to-login';
import type { CodeFlow } from '../code-flow';
import { CodeSignIn } from '../code-sign-in';
import { GenerationBlocked } from '../generation-blocked';
import { LoginWithOtpService } from '../login-with-otp-service';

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
    TranslatePipe,
  ],
  templateUrl: './login-with-otp-verification.html',
})
export class LoginWithOtpVerification {
  private readonly codeStep = viewChild.required(CodeStep);
  private readonly minutesLeft = inject(LoginWithOtpService).minutesLeft;
  protected readonly codeSignIn = inject(CodeSignIn);

  readonly flow = input.required<CodeFlow>();

  protected readonly secondsLeft = secondsUntil(() => this.flow().codeEnd());
  /** The last code before a wait can still be typed in. */
  protected readonly isBlocked = computed(() => this.minutesLeft() > 0 && this.secondsLeft() === 0);
  protected readonly canResend = computed(() => this.minutesLeft() === 0 && this.secondsLeft() === 0);
  protected readonly maskedNumber = computed(() => leftToRight(hidePhone(this.flow().phoneNumber())));
  protected readonly wholeNumber = computed(() => leftToRight(this.flow().phoneNumber()));

  protected async verify(code: string): Promise<void> {
    await this.flow().verify(code);
    this.codeStep().focus();
  }

  protected async resendOtpCode(): Promise<void> {
    await this.flow().sendCode();
    this.codeStep().clear();
  }
}
