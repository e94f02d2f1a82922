/*
 * Feeds failed answers to `explainFailure` and compares the alert that comes of each.
 */
import { HttpErrorResponse } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { shownAlert } from '../../../testing/shown-alert';
import { AlertService } from './alert-service';
import { explainFailure } from './explain-failure';

// Status 0 is looked at first, then the body, and only then the other statuses. 'Ask Ann' passes
// as a text because of its space: a single word would count as a server code.
it.each([
  [{ status: 0, error: new ProgressEvent('error') }, { key: 'account.login.errors-messages.undefined' }],
  [{ status: 400, error: 'Ask Ann' }, { text: 'Ask Ann' }],
  [{ status: 500, error: { trace: 'x' } }, { key: 'shared.errors.request-failed' }],
  [{ status: 403, error: '{"succeeded":false}' }, { key: 'shared.errors.not-permitted' }],
  [{ status: 502, error: '<html><body>Bad gateway</body></html>' }, { key: 'shared.errors.request-failed' }],
])('explains %j', (failure, message) => {
  explainFailure(TestBed.inject(AlertService), new HttpErrorResponse(failure));
  expect(shownAlert()).toMatchObject({ type: 'error', ...message });
});
