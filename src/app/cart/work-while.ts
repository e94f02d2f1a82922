import { inject, type Signal } from '@angular/core';
import { toObservable } from '@angular/core/rxjs-interop';
import { createEffect } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import {
  catchError,
  EMPTY,
  first,
  fromEvent,
  merge,
  type Observable,
  of,
  repeat,
  switchMap,
  takeUntil,
  timer,
} from 'rxjs';
import { isAppOnline } from '#app/core/settings/app-mode';
import { selectOnline } from '#app/core/settings/selectors';

/**
 * An effect that does the work again and again while it is due, also after a failure. It waits for the network and for
 * somebody to look at the tab, who is told what has become of his orders.
 */
export function workWhile(
  isDue: Signal<boolean>,
  pauseAfter: (time: number) => number,
  work: () => Observable<unknown>,
) {
  const occasions = merge(inject(Store).select(selectOnline), fromEvent(document, 'visibilitychange'));
  const again = occasions.pipe(
    first(() => !document.hidden && isAppOnline()),
    switchMap(work),
    catchError(() => of(null)),
    repeat({ delay: (time) => timer(pauseAfter(time)).pipe(takeUntil(fromEvent(window, 'online'))) }),
    // With the network's return the pauses are short again: the first try often fails, too.
    repeat(),
  );
  return createEffect(() => toObservable(isDue).pipe(switchMap((isDueNow) => (isDueNow ? again : EMPTY))), {
    dispatch: false,
  });
}
