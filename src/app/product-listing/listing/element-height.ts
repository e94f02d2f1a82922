/*
 * Follows an element's height with a ResizeObserver; it must be called in an injection context,
 * because it creates an effect.
 */
import { effect, ElementRef, Signal, signal } from '@angular/core';

/** Nought while the element is not there. */
export function heightOf(element: Signal<ElementRef<HTMLElement> | undefined>): Signal<number> {
  const height = signal(0);
  effect((onCleanup) => {
    const shown = element()?.nativeElement;
    const observer = new ResizeObserver(() => height.set(shown?.offsetHeight ?? 0));
    if (shown) observer.observe(shown);
    // Stops watching the old element before another is observed.
    onCleanup(() => observer.disconnect());
  });
  return height.asReadonly();
}
