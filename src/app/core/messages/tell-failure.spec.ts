import { TestBed } from '@angular/core/testing';
import { NEVER, throwError } from 'rxjs';
import { shownAlert } from '../../../testing/shown-alert';
import { AlertService } from './alert-service';
import { tellFailure } from './tell-failure';

it('tells of a failure until the next attempt', () => {
  const alertService = TestBed.inject(AlertService);
  const failing = throwError(() => new Error());
  failing.pipe(tellFailure(alertService)).subscribe({ error: () => undefined });
  expect(shownAlert()?.key).toBe('shared.errors.request-failed');
  NEVER.pipe(tellFailure(alertService)).subscribe();
  expect(shownAlert()).toBeNull();
});
