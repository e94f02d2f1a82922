import { inject, Service } from '@angular/core';
import type { OutletRegistrationResult } from '#app/api/registration/types';
import { injectCodeTexts } from '#app/core/language/texts';
import { AlertService } from '#app/core/messages/alert-service';

/** Perhaps just now: browsers send a request again by themselves when the connection breaks before its answer. */
export const isRegistered = ({ errors }: OutletRegistrationResult): boolean =>
  'outlet-exists' in (errors ?? {});

/** Says in the alert strip why the server has refused an outlet. Where we have no words for it, its own count. */
@Service()
export class RefusedOutlet {
  private readonly alertService = inject(AlertService);
  private readonly codeTextOf = injectCodeTexts();

  explain({ errors = {} }: OutletRegistrationResult): void {
    const lines = Object.keys(errors)
      .sort()
      .map((code) => this.codeTextOf(`account.self-registration.validation.${code}`, String(errors[code])))
      .filter(Boolean);
    if (lines.length) this.alertService.error(lines.join('\n'));
    else this.alertService.say('error', 'shared.errors.request-failed');
  }
}
