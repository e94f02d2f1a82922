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
  throwError,
  timer,
} from 'rxjs';

/** What the browser or a proxy says in the server's place leaves open what the server does. */
export const isAnswer = (error: unknown): boolean =>
  error instanceof HttpErrorResponse && error.status >= 400 && error.status < 502;

/** The server has understood what it was asked and does not want it: another try would end the same way. */
export const isRefused = (error: unknown): error is HttpErrorResponse =>
  error instanceof HttpErrorResponse && [400, 403, 404, 422].includes(error.status);

/** Gateways give up before the server does, which may go on for so long after the answer was lost. */
const longestWork = 60_000;

/** False once a thing that the server still lacks can no longer come. */
export const mayStillArrive = (lostAt: number): boolean => Math.abs(Date.now() - lostAt) < longestWork;

/** Between the looks at the server, which may be about to finish. */
const pauses = [1500, 1500];
/** For what only one person waits for, who is told that nobody knows yet. */
const longPauses = [...pauses, 3000, 6000, 12_000, 18_000, 18_000];

/** Looks as long as the server may be at work, and says when the answer is overdue, and when the wait is over. */
export interface Patience {
  begin: () => void;
  end: () => void;
}

/** As it was wanted, as it was before, or as others have made it meanwhile. */
export type Finding = 'done' | 'unchanged' | 'changed';

export type Found<Thing> =
  | { is: Finding; thing: Thing }
  /** The server cannot be asked either. */
  | { is: 'unknown' };

export type Settled<Reply, Thing> = { is: 'answered'; reply: Reply } | Found<Thing>;

/**
 * No answer is not a no. Where none comes, the thing that was to change is read anew before anybody is told
 * anything or tries again: only what is unchanged is worth another try. A refusal fails as usual.
 */
export const settle = <Reply, Thing>(
  change: Observable<Reply>,
  thing: Observable<Thing>,
  judge: (thing: Thing) => Finding,
  patience?: Patience,
): Observable<Settled<Reply, Thing>> =>
  change.pipe(
    map((reply): Settled<Reply, Thing> => ({ is: 'answered', reply })),
    catchError((error: unknown) =>
      isAnswer(error) ? throwError(() => error) : lookUp(thing, judge, patience),
    ),
  );

/** For whoever only goes on when it is done: gives the reply, or what was found in its place, and fails as before. */
export const settleAsDone = <Reply, Thing>(
  change: Observable<Reply>,
  thing: Observable<Thing>,
  isDone: (thing: Thing) => boolean,
  patience?: Patience,
): Observable<Reply | Thing> =>
  change.pipe(
    catchError((error: unknown) => {
      if (isAnswer(error)) return throwError(() => error);
      return lookUp(thing, (found) => (isDone(found) ? 'done' : 'unchanged'), patience).pipe(
        map((found) => {
          if (found.is === 'done') return found.thing;
          throw error;
        }),
      );
    }),
  );

/** What has become of a change for whose answer nobody waits any more. */
export const lookUp = <Thing>(
  thing: Observable<Thing>,
  judge: (thing: Thing) => Finding,
  patience?: Patience,
): Observable<Found<Thing>> => {
  const between = patience ? longPauses : pauses;
  return defer(() => thing).pipe(
    map((found) => ({ is: judge(found), thing: found })),
    repeat({
      count: between.length + 1,
      delay: (looks) => {
        if (looks > pauses.length) patience?.begin();
        return timer(between[looks - 1] ?? 0);
      },
    }),
    takeWhile(({ is }) => is === 'unchanged', true),
    last(),
    catchError(() => of<Found<Thing>>({ is: 'unknown' })),
    finalize(() => patience?.end()),
  );
};
