import type { HttpErrorResponse } from '@angular/common/http';
import { AlertService } from './alert-service';
import { sayFailed } from './tell-failure';

/** The page of a gateway that stands before the server is none, nor is a record. */
export const isReason = (body: unknown): body is string =>
  typeof body === 'string' && /^\s*[^<{[\s]/.test(body);

/** Says why a request has failed, where the server puts it into words or there is no connection. */
export function explainFailure(alertService: AlertService, failure: HttpErrorResponse): void {
  const { error, status } = failure;
  if (status === 0) alertService.say('error', 'account.login.errors-messages.undefined');
  else if (isReason(error)) alertService.error(error);
  else sayFailed(alertService, failure);
}
