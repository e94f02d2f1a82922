import { effect, Signal, signal } from '@angular/core';

/** Timers stand still while a device sleeps, so none may be long. */
const longestTimer = 10_000;

/** Whether a moment has passed. It turns true right then, or seconds after a sleep. No moment at all counts as past. */
export function isPast(moment: () => string | undefined): Signal<boolean> {
  const past = signal(true);
  effect((onCleanup) => {
    const time = Date.parse(moment() ?? '');
    let timer: ReturnType<typeof setTimeout> | undefined;
    const look = () => {
      const left = time - Date.now();
      past.set(!(left > 0));
      if (left > 0) timer = setTimeout(look, Math.min(left, longestTimer));
    };
    look();
    onCleanup(() => clearTimeout(timer));
  });
  return past.asReadonly();
}
