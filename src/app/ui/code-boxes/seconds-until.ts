import { computed, DestroyRef, inject, signal, Signal } from '@angular/core';

/** Counts down to a moment; 0 without one. The clock counts: browsers slow down the timers of a hidden tab. */
export function secondsUntil(moment: () => number | null): Signal<number> {
  const now = signal(Date.now());
  const clock = setInterval(() => now.set(Date.now()), 1000);
  inject(DestroyRef).onDestroy(() => clearInterval(clock));
  return computed(() => {
    now();
    return Math.max(Math.ceil(((moment() ?? 0) - Date.now()) / 1000), 0);
  });
}
