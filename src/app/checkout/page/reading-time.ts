import { DOCUMENT, inject, type Signal } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import {
  animationFrames,
  distinctUntilChanged,
  map,
  NEVER,
  skip,
  startWith,
  switchMap,
  take,
  timer,
} from 'rxjs';
import { readingTime } from '#app/ui/reading-time';

/**
 * Whether the order has stood on the screen long enough to be read, without the waiting glass. With each change of
 * `wayOut` the time begins anew.
 */
export function injectReadingTime(isKnown: () => boolean, wayOut: Signal<unknown>): Signal<boolean> {
  const document = inject(DOCUMENT);
  const isOver = animationFrames().pipe(
    // At the first frame it is still to be drawn.
    skip(1),
    map(() => isKnown() && !document.querySelector('kav-waiting-glass')),
    distinctUntilChanged(),
    switchMap((isSeen) => (isSeen ? timer(readingTime) : NEVER)),
    take(1),
    map(() => true),
    startWith(false),
  );
  return toSignal(toObservable(wayOut).pipe(switchMap(() => isOver)), { initialValue: false });
}
