/*
 * Checks what `tellFailure` says and who gets to hear it: first by the status of the failure, then
 * by who is signed in when the answer to an order arrives.
 */
import { HttpErrorResponse } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { NEVER, Subject, throwError } from 'rxjs';
import { shownAlert } from '../../../testing/shown-alert';
import { noteRunOut } from '../session/run-out';
import { AlertService } from './alert-service';
import { tellDoubt } from './tell-doubt';
import { tellFailure } from './tell-failure';

it.each([
  ['a server that breaks', 500, 'shared.errors.request-failed'],
  ['a right that is missing', 403, 'shared.errors.not-permitted'],
  ['a session that has run out, of which the sign-in page tells', 401, undefined],
  ['a password that has expired, which has a dialog', 409, undefined],
])('tells of %s until the next attempt', (_, status, key) => {
  const alertService = TestBed.inject(AlertService);
  // A 401 is left to the sign-in page only where `hasRunOut()` confirms it; otherwise it would
  // raise an alert.
  if (status === 401) noteRunOut();
  const failing = throwError(() => new HttpErrorResponse({ status }));
  failing.pipe(tellFailure(alertService)).subscribe({ error: () => undefined });
  expect(shownAlert()?.key).toBe(key);
  // Subscribing is already the next attempt. It clears 'not-permitted' as well, which `withdraw`
  // knows as another wording of a failed request.
  NEVER.pipe(tellFailure(alertService)).subscribe();
  expect(shownAlert()).toBeNull();
});

it.each([
  ['is told that it has failed', { userId: 'u-1' }, ['done', 'failed'], 'Order 1'],
  ['learns nothing where another one has signed in', { userId: 'u-2' }, [], undefined],
  ['learns nothing at the sign-in form, where the session has run out', { bearer_token: '' }, [], undefined],
])('whoever is there when an order is answered %s', (_, present, expected, about) => {
  const alertService = TestBed.inject(AlertService);
  Object.assign(localStorage, { bearer_token: '{}', userId: 'u-1' });
  // Has to come before the storage changes, since `tellDoubt` starts to watch the owner when it is
  // called, not when `begin` is.
  const doubt = tellDoubt(alertService, 'Order 1');
  const answer = new Subject<string>();
  const heard: string[] = [];
  answer
    .pipe(tellFailure(alertService, 'Order 1'))
    .subscribe({ next: (news) => heard.push(news), error: () => heard.push('failed') });
  Object.assign(localStorage, present);
  doubt.begin();
  answer.next('done');
  answer.error(new Error('lost'));
  // For the same user the failure replaces the doubt, as both are about 'Order 1'. For the others
  // neither was said, so there is no alert to have a name.
  expect([heard, shownAlert()?.about]).toEqual([expected, about]);
  localStorage.clear();
});
