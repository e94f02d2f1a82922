import { Component, inject, input, viewChild } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { codeWait, GenerationBlocked } from '#app/auth/index';
import { AlertService } from '#app/core/messages/alert-service';
import { ButtonComponent } from '#app/ui/button/button';
import { CodeStep } from '#app/ui/code-boxes/code-step';
import { RegistrationCode } from './registration-code';

/** Takes the code of a registration. Between the tags stand a back button, where the code went (`sent`), and help. */
@Component({
  selector: 'kav-registration-code-step',
  imports: [ButtonComponent, CodeStep, GenerationBlocked, TranslatePipe],
  template: `
    <kav-code-step
      pageName="Sms Verification"
      [caption]="caption() | translate"
      [isBlocked]="wait.isBlocked()"
      [isBusy]="code().isBusy()"
      [isRefused]="code().codeEnd() === null"
      [secondsLeft]="wait.secondsLeft()"
      [title]="title() | translate"
      (entered)="verify($event)"
    >
      <ng-content ngProjectAs="kav-back-button" select="kav-back-button" />
      <kav-generation-blocked blocked [text]="blocked()" />
      <ng-content ngProjectAs="[sent]" select="[sent]" />
      <kav-button
        buttonType="button"
        modifier="rounded responsive bordered"
        pageName="Sms Verification"
        [caption]="resendCaption() | translate"
        [disabled]="!wait.canResend() || code().isBusy()"
        (kavClick)="resend()"
      />
      <ng-content />
    </kav-code-step>
  `,
})
export class RegistrationCodeStep {
  private readonly alertService = inject(AlertService);
  private readonly codeStep = viewChild.required(CodeStep);

  readonly code = input.required<RegistrationCode>();
  /** Translation keys, as the next ones. */
  readonly title = input.required<string>();
  readonly caption = input.required<string>();
  readonly resendCaption = input.required<string>();
  /** Visitors read it in place of the code while new ones are blocked. */
  readonly blocked = input.required<string>();

  readonly wait = codeWait(() => this.code().codeEnd());

  protected async verify(code: string): Promise<void> {
    await this.code().verify(code);
    this.codeStep().focus();
  }

  protected async resend(): Promise<void> {
    const lastEnd = this.code().codeEnd();
    await this.code().sendCode();
    const codeEnd = this.code().codeEnd();
    // Where no new code was sent, the typed one stays.
    if (codeEnd === lastEnd) return this.codeStep().focus();
    this.codeStep().clear();
    if (codeEnd) this.alertService.say('success', 'registration.sent-again');
  }
}
