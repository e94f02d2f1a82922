import { catchError, defer, EMPTY, filter, type MonoTypeOperatorFunction, throwError } from 'rxjs';
import { StorageKey } from '#app/core/config/storage-key';
import { readJson } from '#app/core/storage/storage-service';
import { isSignedIn } from './signed-in';

interface Kept<Work> {
  userId: string;
  work: Work;
}

const owner = () => localStorage.getItem(StorageKey.userId);

/** Another tab may have signed him out, and somebody else in. */
const ownerOfTab = () => sessionStorage.getItem(StorageKey.userId) ?? owner();

/** What waits here for the last user bears his id also when his session has ended. */
const present = () => (isSignedIn() ? owner() : null);

/**
 * For whoever awaits an answer: tells, when it comes, whether the session of its user has ended. Whoever is at the
 * sign-in form isn't to hear of it, nor is the next user.
 */
export function watchOwner(): () => boolean {
  const before = present();
  // At a first start the server has not named him yet.
  return () => before !== null && present() !== before;
}

/** Neither an answer nor a failure comes any more once the user who has asked has signed out. */
export function forItsUser<T>(): MonoTypeOperatorFunction<T> {
  return (request) =>
    defer(() => {
      const hasSignedOut = watchOwner();
      return request.pipe(
        catchError((error: unknown) => (hasSignedOut() ? EMPTY : throwError(() => error))),
        filter(() => !hasSignedOut()),
      );
    });
}

/**
 * What a page or dialog has not finished when it goes. It waits in this tab for its user, and for nobody else, until he
 * signs out here (`auth/session/browser-session.ts`).
 */
export function keptWork<Work>(key: StorageKey) {
  const find = (): Work | null => {
    const { userId, work, ...older } = readJson<Partial<Kept<Work>>>(key, sessionStorage) ?? {};
    // An older release kept the work beside the id of its user.
    return userId === ownerOfTab() ? (work ?? (older as Work)) : null;
  };
  const keep = (work: Work | null): void => {
    const userId = ownerOfTab();
    if (userId && work) sessionStorage.setItem(key, JSON.stringify({ userId, work } satisfies Kept<Work>));
    else sessionStorage.removeItem(key);
  };
  /** Hands the work over to whoever goes on with it. */
  const take = (): Work | null => {
    const work = find();
    keep(null);
    return work;
  };
  return { find, keep, take };
}
