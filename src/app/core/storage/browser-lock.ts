import { defer, EMPTY, Observable, timer } from 'rxjs';

/**
 * Lets one tab of this browser at a time do this work; the others wait, or do something else `ifTaken`. Browsers without
 * locks go on alone. Never ask for the same lock from inside the work: it would wait for itself.
 */
export const withBrowserLock = <T>(
  name: string,
  work: Observable<T>,
  ifTaken?: Observable<T>,
): Observable<T> =>
  new Observable<T>((subscriber) => {
    const { locks } = navigator as Partial<Navigator>;
    if (!locks) return work.subscribe(subscriber);
    const waiting = new AbortController();
    let hasBegun = false;
    const begin = (lock: Lock | null) =>
      new Promise<void>((release) => {
        hasBegun = true;
        subscriber.add(release);
        if (!subscriber.closed) ((!lock && ifTaken) || work).subscribe(subscriber);
      });
    // Browsers refuse both together.
    const options = ifTaken ? { ifAvailable: true } : { signal: waiting.signal };
    locks.request(name, options, begin).catch(() => {
      // Refused where the browser keeps nothing for this page, which then shares nothing with other tabs either.
      if (!hasBegun && !subscriber.closed) work.subscribe(subscriber);
    });
    return () => waiting.abort();
  });

/**
 * Browsers show other tabs what this one has written only a moment later. It ends a work that the next tab goes on from.
 */
export const untilOtherTabsKnow = defer(() => ('locks' in navigator ? timer(50) : EMPTY));
