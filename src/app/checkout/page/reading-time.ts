import { DOCUMENT, inject, type Signal } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { Store } from '@ngrx/store';
import {
  animationFrames,
  distinctUntilChanged,
  map,
  merge,
  NEVER,
  skip,
  startWith,
  switchMap,
  take,
  timer,
} from 'rxjs';
import { selectSeenText } from '#app/cart/index';
import { readingTime } from '#app/ui/reading-time';

/**
 * Whether the order has stood on the screen long enough to be read, without the waiting glass. The time begins anew with
 * each change of `wayOut`, and of the order itself: colleagues fill the same cart.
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
  const changes = merge(inject(Store).select(selectSeenText), toObservable(wayOut));
  return toSignal(changes.pipe(switchMap(() => isOver)), { initialValue: false });
}
