/*
 * Follows the alerts of two orders and a nameless one through failures, resets and new attempts.
 * None of these may touch a message under another name.
 */
import { TestBed } from '@angular/core/testing';
import { NEVER, throwError } from 'rxjs';
import { shownAlert } from '../../../testing/shown-alert';
import { AlertService } from './alert-service';
import { tellFailure } from './tell-failure';

it('keeps what is said of one order while others fail, work and begin anew', () => {
  const alertService = TestBed.inject(AlertService);
  const said = () => {
    let all: unknown[] = [];
    alertService.getAll().subscribe((messages) => (all = messages.map(({ about, type }) => [about, type])));
    return all;
  };
  const fail = (about?: string) =>
    throwError(() => new Error('lost'))
      .pipe(tellFailure(alertService, about))
      .subscribe({ error: () => undefined });
  fail('Order 1');
  fail();
  alertService.say('success', 'Saved', { about: 'Order 2' });
  expect(said()).toEqual([
    ['Order 1', 'error'],
    [undefined, 'error'],
    ['Order 2', 'success'],
  ]);
  // Without a name only the nameless message goes. The second call ends successes alone, so the
  // failure of 'Order 1' stays.
  alertService.reset();
  alertService.reset('Order 1', 'success');
  // A new attempt withdraws only the text of a failed request, not 'Saved'.
  NEVER.pipe(tellFailure(alertService, 'Order 2')).subscribe();
  expect(said()).toEqual([
    ['Order 1', 'error'],
    ['Order 2', 'success'],
  ]);
  NEVER.pipe(tellFailure(alertService, 'Order 1')).subscribe();
  expect(shownAlert()?.about).toBe('Order 2');
});
