import { HttpErrorResponse } from '@angular/common/http';
import {
  catchError,
  defer,
  finalize,
  last,
  map,
  type Observable,
  of,
  repeat,
  takeWhile,
  tap,
  throwError,
  timer,
} from 'rxjs';

/** What has got no answer at all has no status either. */
const statusOf = (error: unknown): number => (error instanceof HttpErrorResponse ? error.status : 0);

/** The server itself has answered and does no more. What a browser or a proxy says in its place leaves that open. */
export const isAnswer = (error: unknown): error is HttpErrorResponse =>
  statusOf(error) >= 400 && statusOf(error) < 502 && statusOf(error) !== 408;

/** The server has not done what it was asked. One that breaks (500) may have done it before. */
export const isUndone = (error: unknown): error is HttpErrorResponse => isAnswer(error) && error.status < 500;

/** The server has judged nothing: the session or the password has run out, or it is busy. */
const passing = [401, 409, 429];

/** The server has understood what it was asked and does not want it: another try would end the same way. */
export const isRefused = (error: unknown): error is HttpErrorResponse =>
  isUndone(error) && !passing.includes(error.status);

/** The user lacks the right, and may not have known it. */
export const isForbidden = (error: unknown): boolean =>
  error instanceof HttpErrorResponse && error.status === 403;

/** Asked for one thing, the server does not know it. Some say so with another status than 404. */
export const isUnknown = (error: unknown): boolean => isRefused(error) && !isForbidden(error);

/** Gateways give up before the server does, which may go on for so long after the answer was lost. */
const longestWork = 60_000;

/** False once a thing that the server still lacks can no longer come. */
export const mayStillArrive = (lostAt: number): boolean => Math.abs(Date.now() - lostAt) < longestWork;

/** Between the looks at the server, which may be about to finish. */
const pauses = [1500, 1500, 3000];
/** Pauses for what only one person waits for, who is told that nobody knows yet. */
const longPauses = [...pauses, 6000, 12_000, 18_000, 18_000];

/** Looks as long as the server may be at work, and says when the answer is overdue, and when the wait is over. */
export interface Patience {
  begin: () => void;
  end: () => void;
}

/** A thing is as it was wanted, as it was before, or as others have made it meanwhile. */
export type Finding = 'done' | 'unchanged' | 'changed';

interface Known<Thing> {
  is: Finding;
  thing: Thing;
}

export type Found<Thing> =
  | Known<Thing>
  /** The server cannot be asked either, and why not. */
  | { is: 'unknown'; error: unknown };

export type Settled<Reply, Thing> = { is: 'answered'; reply: Reply } | Found<Thing>;

/**
 * No answer is not a no. Where none comes, the thing that was to change is read anew before anybody is told
 * anything or tries again: only what is unchanged is worth another try. A refusal fails as usual, and so does the
 * answer of a server that broke before it had changed anything.
 */
export const settle = <Reply, Thing>(
  change: Observable<Reply>,
  thing: Observable<Thing>,
  judge: (thing: Thing) => Finding,
  patience?: Patience,
): Observable<Settled<Reply, Thing>> =>
  defer(() => {
    const hasNetwork = navigator.onLine;
    return change.pipe(
      map((reply): Settled<Reply, Thing> => ({ is: 'answered', reply })),
      catchError((error: unknown) => {
        if (isUndone(error)) throw error;
        // The change has never left the browser.
        if (!hasNetwork) return of({ is: 'unknown' as const, error });
        if (!isAnswer(error)) return lookUp(thing, judge, patience);
        return find(thing, judge, (found) => found.is === 'unknown', patience).pipe(
          tap(({ is }) => {
            if (is === 'unchanged') throw error;
          }),
        );
      }),
    );
  });

/** For whoever only goes on when it is done: gives the reply, or what was found in its place, and fails as before. */
export const settleAsDone = <Reply, Thing>(
  change: Observable<Reply>,
  thing: Observable<Thing>,
  isDone: (thing: Thing) => boolean,
  patience?: Patience,
): Observable<Reply | Thing> =>
  defer(() => {
    let failure: unknown;
    const noted = change.pipe(tap({ error: (error: unknown) => (failure = error) }));
    return settle(noted, thing, (found) => (isDone(found) ? 'done' : 'unchanged'), patience).pipe(
      map((settled) => {
        if (settled.is === 'answered') return settled.reply;
        if (settled.is === 'done') return settled.thing;
        throw failure;
      }),
    );
  });

/**
 * For what can be done only once. Browsers repeat a request by themselves when its connection was cut, and the server
 * refuses the second one.
 */
export const settleOnce = <Reply, Thing>(
  change: Observable<Reply>,
  thing: Observable<Thing>,
  isDone: (thing: Thing) => boolean,
  patience?: Patience,
): Observable<Reply | Thing> =>
  settleAsDone(change, thing, isDone, patience).pipe(
    catchError((failure: unknown) => {
      if (!isUndone(failure)) throw failure;
      return lookAfterRefusal(
        failure,
        thing,
        (found) => (isDone(found) ? 'done' : 'unchanged'),
        patience,
      ).pipe(
        map((found) => {
          if (found.is !== 'done') throw failure;
          return found.thing;
        }),
      );
    }),
  );

/** An earlier try may have arrived. The network that was cut then may still be away. Fails where nobody can tell. */
export const lookAfterRefusal = <Thing>(
  refusal: unknown,
  thing: Observable<Thing>,
  judge: (thing: Thing) => Finding,
  patience?: Patience,
): Observable<Known<Thing>> =>
  find(thing, judge, ({ is }) => is === 'unknown', patience).pipe(
    map((found) => {
      if (found.is === 'unknown') throw refusal;
      return found;
    }),
  );

/** What has become of a change for whose answer nobody waits any more. */
export const lookUp = <Thing>(
  thing: Observable<Thing>,
  judge: (thing: Thing) => Finding,
  patience?: Patience,
): Observable<Found<Thing>> =>
  find(thing, judge, ({ is }) => is === 'unknown' || is === 'unchanged', patience);

/** Looks until it is settled. A look that fails says nothing yet, unless the server refuses to tell. */
const find = <Thing>(
  thing: Observable<Thing>,
  judge: (thing: Thing) => Finding,
  isOpen: (found: Found<Thing>) => boolean,
  patience?: Patience,
): Observable<Found<Thing>> => {
  const between = patience ? longPauses : pauses;
  const unknown = (error: unknown) => of<Found<Thing>>({ is: 'unknown', error });
  return defer(() => thing).pipe(
    map((found): Found<Thing> => ({ is: judge(found), thing: found })),
    catchError((error: unknown) => (isUndone(error) ? throwError(() => error) : unknown(error))),
    repeat({
      count: between.length + 1,
      delay: (looks) => {
        // Once: whoever has closed the message has read it.
        if (looks === pauses.length) patience?.begin();
        return timer(between[looks - 1] ?? 0);
      },
    }),
    takeWhile(isOpen, true),
    last(),
    catchError(unknown),
    finalize(() => patience?.end()),
  );
};
