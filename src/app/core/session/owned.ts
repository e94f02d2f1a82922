import { inject, signal, type WritableSignal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ofType } from '@ngrx/effects';
import { ActionsSubject, Store } from '@ngrx/store';
import { filter, merge, pairwise } from 'rxjs';
import { authUserLogout } from '#app/core/auth-state/actions';

/**
 * A signal of a root service that belongs to one user, outlet, cart or page, named by this id, and begins anew when
 * that goes. What was chosen before anybody knew the id stays when it comes.
 */
export function ownedSignal<Value>(
  selectOwnerId: (state: object) => string | undefined,
  initial: () => Value,
): WritableSignal<Value> {
  const value = signal(initial());
  const ownerGone$ = inject(Store)
    .select(selectOwnerId)
    .pipe(
      pairwise(),
      filter(([before]) => before !== undefined),
    );
  // Earlier than `signedOut`, which speaks once the store has changed.
  const signedOut$ = inject(ActionsSubject).pipe(ofType(authUserLogout));
  // Nobody may look while another one comes and goes.
  merge(ownerGone$, signedOut$)
    .pipe(takeUntilDestroyed())
    .subscribe(() => value.set(initial()));
  return value;
}
