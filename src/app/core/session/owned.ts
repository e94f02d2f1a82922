import { inject, signal, type WritableSignal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Store } from '@ngrx/store';
import { skip } from 'rxjs';

/** A signal of a root service that belongs to one user, outlet, basket or page, named by this id, and begins anew with the next. */
export function ownedSignal<Value>(
  selectOwnerId: (state: object) => string | undefined,
  initial: () => Value,
): WritableSignal<Value> {
  const value = signal(initial());
  // Nobody may look while another one comes and goes.
  const nextOwner$ = inject(Store).select(selectOwnerId).pipe(skip(1), takeUntilDestroyed());
  nextOwner$.subscribe(() => value.set(initial()));
  return value;
}
