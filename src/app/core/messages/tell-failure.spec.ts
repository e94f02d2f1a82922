import { HttpErrorResponse } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { NEVER, throwError } from 'rxjs';
import { shownAlert } from '../../../testing/shown-alert';
import { noteRunOut } from '../session/run-out';
import { AlertService } from './alert-service';
import { tellFailure } from './tell-failure';

it.each([
  ['a server that breaks', 500, 'shared.errors.request-failed'],
  ['a right that is missing', 403, 'shared.errors.not-permitted'],
  ['a session that has run out, of which the sign-in page tells', 401, undefined],
])('tells of %s until the next attempt', (_, status, key) => {
  const alertService = TestBed.inject(AlertService);
  if (status === 401) noteRunOut();
  const failing = throwError(() => new HttpErrorResponse({ status }));
  failing.pipe(tellFailure(alertService)).subscribe({ error: () => undefined });
  expect(shownAlert()?.key).toBe(key);
  NEVER.pipe(tellFailure(alertService)).subscribe();
  expect(shownAlert()).toBeNull();
});
