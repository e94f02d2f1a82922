import { effect, Signal, signal } from '@angular/core';
import { onOwnClock } from './server-clock';

/** Timers stand still while a device sleeps, so none may be long. */
const longestTimer = 10_000;

/**
 * Whether a moment that the server names has passed. It turns true right then, or seconds after a sleep. No moment at
 * all counts as past.
 */
export function isPast(moment: () => string | number | undefined): Signal<boolean> {
  const past = signal(true);
  effect((onCleanup) => {
    const time = moment();
    let timer: ReturnType<typeof setTimeout> | undefined;
    const look = () => {
      const left = onOwnClock(time) - Date.now();
      past.set(!(left > 0));
      if (left > 0) timer = setTimeout(look, Math.min(left, longestTimer));
    };
    look();
    onCleanup(() => clearTimeout(timer));
  });
  return past.asReadonly();
}
