import { inject } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { type ActionCreator } from '@ngrx/store';
import { tap } from 'rxjs';

/** An effect that does something at each of these actions and dispatches none. */
export function onAction<Creator extends ActionCreator>(
  creators: readonly Creator[],
  act: (action: ReturnType<Creator>) => void,
) {
  const actions$ = inject(Actions);
  return createEffect(() => actions$.pipe(ofType(...creators), tap(act)), { dispatch: false });
}
