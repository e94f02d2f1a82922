import { DOCUMENT, inject, type Signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { animationFrames, distinctUntilChanged, map, NEVER, skip, switchMap, take, timer } from 'rxjs';
import { readingTime } from '#app/ui/double-click';

/** Whether the order has stood on the screen long enough to be read, without the waiting glass. */
export function injectReadingTime(isKnown: () => boolean): Signal<boolean> {
  const document = inject(DOCUMENT);
  const isOver = animationFrames().pipe(
    // At the first frame it is still to be drawn.
    skip(1),
    map(() => isKnown() && !document.querySelector('kav-waiting-glass')),
    distinctUntilChanged(),
    switchMap((isSeen) => (isSeen ? timer(readingTime) : NEVER)),
    take(1),
    map(() => true),
  );
  return toSignal(isOver, { initialValue: false });
}
