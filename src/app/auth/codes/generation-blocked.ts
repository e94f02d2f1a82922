/*
 * Shows a warning with the minutes left until new codes may be asked for, taken from the
 * LoginWithOtpService that the injector finds. The signal alone drives it: 0 is falsy, so the
 * alert goes when the wait ends.
 */
import { Component, inject, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { AlertComponent } from '#app/ui/alert/alert';
import { waitValues } from './code-wait';
import { LoginWithOtpService } from './login-with-otp-service';

/** Says how long nobody gets a new code, and nothing at other times. */
@Component({
  selector: 'kav-generation-blocked',
  imports: [AlertComponent, TranslatePipe],
  template: `
    @if (minutesLeft(); as minutes) {
      <kav-alert [message]="{ type: 'warning' }">
        {{ text() | translate: waitValues(minutes) }}
      </kav-alert>
    }
  `,
})
export class GenerationBlocked {
  /** A translation key. */
  readonly text = input('account.login.errors-messages.generation_blocked');

  /**
   * Templates see only members of their class, so the imported function needs a field.
   */
  protected readonly waitValues = waitValues;
  protected readonly minutesLeft = inject(LoginWithOtpService).minutesLeft;
}
