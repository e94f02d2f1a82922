import { DestroyRef, inject, Signal, signal } from '@angular/core';

const minute = 60_000;

/** What time it is, told anew each minute. */
export function currentMinute(): Signal<Date> {
  const now = signal(new Date());
  const clock = setInterval(() => now.set(new Date()), minute);
  inject(DestroyRef).onDestroy(() => clearInterval(clock));
  return now.asReadonly();
}
