import { Observable } from 'rxjs';

/**
 * Lets one tab of this browser at a time do this work; the others wait. Browsers without locks go on alone.
 * Never ask for the same lock from inside the work: it would wait for itself.
 */
export const withBrowserLock = <T>(name: string, work: Observable<T>): Observable<T> =>
  new Observable<T>((subscriber) => {
    const { locks } = navigator as Partial<Navigator>;
    if (!locks) return work.subscribe(subscriber);
    const waiting = new AbortController();
    let hasBegun = false;
    const begin = () =>
      new Promise<void>((release) => {
        hasBegun = true;
        subscriber.add(release);
        work.subscribe(subscriber);
      });
    locks.request(name, { signal: waiting.signal }, begin).catch(() => {
      // Refused where the browser keeps nothing for this page, which then shares nothing with other tabs either.
      if (!hasBegun && !subscriber.closed) work.subscribe(subscriber);
    });
    return () => waiting.abort();
  });
