import { Component, computed, DestroyRef, inject, input, signal, viewChild } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { hidePhone, leftToRight } from '#app/core/text/string-helpers';
import { BackButton } from '#app/ui/back-button/back-button';
import { AccordionComponent } from '#app/ui/accordion/accordion';
import { AlertComponent } from '#app/ui/alert/alert';
import { ButtonComponent } from '#app/ui/button/button';
import { BackToLogin } from '../back-to-login';
import type { CodeFlow } from '../code-flow';
import { CodeSignIn } from '../code-sign-in';
import { GenerationBlocked } from '../generation-blocked';
import { LoginWithOtpService } from '../login-with-otp-service';
import { CodeBoxes } from './code-boxes';

/** Takes the code of the message, for as long as it is valid. */
@Component({
  selector: 'kav-login-with-otp-verification',
  imports: [
    AccordionComponent,
    AlertComponent,
    BackButton,
    BackToLogin,
    ButtonComponent,
    CodeBoxes,
    GenerationBlocked,
    TranslatePipe,
  ],
  templateUrl: './login-with-otp-verification.html',
})
export class LoginWithOtpVerification {
  private readonly boxes = viewChild(CodeBoxes);
  private readonly minutesLeft = inject(LoginWithOtpService).minutesLeft;
  private readonly seconds = signal(0);
  protected readonly codeSignIn = inject(CodeSignIn);

  readonly flow = input.required<CodeFlow>();

  protected readonly secondsLeft = computed(() => {
    this.seconds();
    return Math.max(Math.ceil(((this.flow().codeEnd() ?? 0) - Date.now()) / 1000), 0);
  });
  protected readonly timeLeft = computed(() =>
    [Math.floor(this.secondsLeft() / 60), this.secondsLeft() % 60]
      .map((part) => String(part).padStart(2, '0'))
      .join(':'),
  );
  /** The last code before a wait can still be typed in. */
  protected readonly isBlocked = computed(() => this.minutesLeft() > 0 && this.secondsLeft() === 0);
  protected readonly canResend = computed(() => this.minutesLeft() === 0 && this.secondsLeft() === 0);
  protected readonly canVerify = computed(
    () => Boolean(this.boxes()?.isComplete()) && this.flow().codeEnd() !== null,
  );
  protected readonly maskedNumber = computed(() => leftToRight(hidePhone(this.flow().phoneNumber())));
  protected readonly wholeNumber = computed(() => leftToRight(this.flow().phoneNumber()));

  constructor() {
    const clock = setInterval(() => this.seconds.update((count) => count + 1), 1000);
    inject(DestroyRef).onDestroy(() => clearInterval(clock));
  }

  protected async sendVerificationForm(): Promise<void> {
    if (!this.canVerify()) return;
    await this.flow().verify(this.boxes()?.code() ?? '');
    this.boxes()?.focus();
  }

  protected async resendOtpCode(): Promise<void> {
    await this.flow().sendCode();
    this.boxes()?.clear();
  }
}
