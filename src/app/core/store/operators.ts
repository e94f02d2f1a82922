import { HttpErrorResponse } from '@angular/common/http';
import { Action } from '@ngrx/store';
import {
  catchError,
  filter,
  fromEvent,
  map,
  merge,
  Observable,
  of,
  OperatorFunction,
  retry,
  take,
  throwError,
  timer,
} from 'rxjs';

/** The inner request takes it, so that a failed one never ends the handler. */
export const failureTo = <T>(toAction: (error: unknown) => Action): OperatorFunction<T, T | Action> =>
  catchError((error: unknown) => of(toAction(error)));

/** For `createAction`: an action that carries one thing. */
export const withPayload = <P>(payload: P) => ({ payload });

export const payload = <P>(): OperatorFunction<{ payload: P }, P> => map((action) => action.payload);

/** The first value that is there, then the end. */
export const firstTruthy =
  <T>() =>
  (source: Observable<T>): Observable<NonNullable<T>> =>
    source.pipe(
      filter((value): value is NonNullable<T> => Boolean(value)),
      take(1),
    );

/** For another try: after the pause, or as soon as the device has a network again. */
export const pauseOrNetwork = (pause: number): Observable<unknown> =>
  merge(timer(pause), fromEvent(window, 'online')).pipe(take(1));

/** Tries again after pauses that double each time; not after a 401, which has ended the session. */
export const retryWithPauses = <T>(times: number, firstPause: number) =>
  retry<T>({
    count: times,
    delay: (error: unknown, attempt) =>
      error instanceof HttpErrorResponse && error.status === 401
        ? throwError(() => error)
        : pauseOrNetwork(firstPause * 2 ** (attempt - 1)),
  });
