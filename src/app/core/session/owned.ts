import { inject, linkedSignal, type WritableSignal } from '@angular/core';
import { Store } from '@ngrx/store';

/** A signal of a root service that belongs to one user, outlet or basket, named by this id, and begins anew with the next. */
export const ownedSignal = <Value>(
  selectOwnerId: (state: object) => string | undefined,
  initial: () => Value,
): WritableSignal<Value> =>
  linkedSignal({ source: inject(Store).selectSignal(selectOwnerId), computation: initial });
