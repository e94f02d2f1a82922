import { TranslateService } from '@ngx-translate/core';
import type { OutletRegistrationResult } from '#app/api/registration/types';
import { AlertService } from '#app/core/messages/alert-service';
import { escapeHtml } from '#app/core/text/string-helpers';

/** Says in the alert strip why the server has refused an outlet. Where we have no words for it, its own count. */
export function explainRefusedOutlet(
  alertService: AlertService,
  translateService: TranslateService,
  { errors = {} }: OutletRegistrationResult,
): void {
  const lines = Object.keys(errors)
    .sort()
    .map((code) => {
      const key = `account.self-registration.validation.${code}`;
      const text = translateService.instant(key) as string;
      return ['', key].includes(text) ? escapeHtml(String(errors[code])) : text;
    })
    .filter(Boolean);
  if (lines.length) alertService.error(lines.join('<br>'));
  else alertService.error(null, false, 'shared.errors.request-failed');
}
