import { Component, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { AlertComponent } from '#app/ui/alert/alert';
import { LoginWithOtpService } from './login-with-otp-service';

/** Says how long nobody gets a new code, and nothing at other times. */
@Component({
  selector: 'kav-generation-blocked',
  imports: [AlertComponent, TranslatePipe],
  template: `
    @if (minutesLeft(); as countdownDuration) {
      <kav-alert [message]="{ type: 'warning' }">
        {{ 'account.login.errors-messages.generation_blocked' | translate: { countdownDuration } }}
      </kav-alert>
    }
  `,
})
export class GenerationBlocked {
  protected readonly minutesLeft = inject(LoginWithOtpService).minutesLeft;
}
