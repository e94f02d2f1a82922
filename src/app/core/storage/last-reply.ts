import { catchError, defer, MonoTypeOperatorFunction, of, pipe, tap, throwError, timeout } from 'rxjs';
import { isAnswer } from '#app/api/lost-answer';
import type { StorageKey } from '#app/core/config/storage-key';
import { mayReachServer, isAppOnline } from '#app/core/settings/app-mode';
import { readJson } from './storage-service';

/** So many characters stay free for the cart and its orders, which can't do without them. */
const room = 100_000;

/** For a start without the network. The background worker forgets its replies within hours, or has not seen them. */
export function keepReply(key: StorageKey, reply: unknown): void {
  const text = JSON.stringify(reply);
  try {
    localStorage.setItem(key, text.padEnd(text.length + room));
    localStorage.setItem(key, text);
  } catch {
    // An old reply would pass for this one.
    localStorage.removeItem(key);
  }
}

const longestWait = 2000;

/** With one bar of signal a request may hang for minutes, and whoever works offline needs none. */
export const failWhereItHangs =
  <Reply>(): MonoTypeOperatorFunction<Reply> =>
  (request) =>
    defer(() => (isAppOnline() ? request : request.pipe(timeout(longestWait))));

/** What the server said last, where it can't be asked. With a network the failure stands. */
export const orLastReply = <Reply>(key: StorageKey): MonoTypeOperatorFunction<Reply> =>
  pipe(
    failWhereItHangs(),
    catchError((error: unknown) => {
      const last = mayReachServer() || isAnswer(error) ? null : readJson<Reply>(key);
      return last === null ? throwError(() => error) : of(last);
    }),
  );

export const withLastReply = <Reply>(key: StorageKey): MonoTypeOperatorFunction<Reply> =>
  pipe(
    tap((reply) => keepReply(key, reply)),
    orLastReply(key),
  );
