import { inject, Service } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Actions, ofType } from '@ngrx/effects';
import {
  catchError,
  concatMap,
  defer,
  EMPTY,
  Observable,
  startWith,
  Subject,
  Subscriber,
  switchMap,
  takeUntil,
  tap,
  timeout,
} from 'rxjs';
import { authUserLogout } from '#app/core/auth-state/actions';
import { withBrowserLock } from '#app/core/storage/browser-lock';

const longestWait = 60_000;

/**
 * One request about the cart at a time, in all tabs. Each answer is the whole cart, and new quantities go out as
 * the whole list of its lines: side by side they would undo one another.
 */
@Service()
export class CartQueue {
  private readonly signedOut$ = inject(Actions).pipe(ofType(authUserLogout));
  private readonly turns = new Subject<Observable<unknown>>();
  private readonly running = this.signedOut$
    .pipe(
      startWith(null),
      // What still waits was meant for the cart of the user who has left.
      switchMap(() => this.turns.pipe(concatMap((turn) => turn.pipe(catchError(() => EMPTY))))),
      takeUntilDestroyed(),
    )
    .subscribe();

  /** Who unsubscribes early loses his turn. A request on its way runs to its end: the server may have done it. */
  send<T>(request: Observable<T>): Observable<T> {
    const inTurn = new Observable<T>((caller) =>
      this.turns.next(
        defer(() =>
          caller.closed
            ? EMPTY
            : withBrowserLock('kav-cart', request.pipe(timeout(longestWait), tap(caller))),
        ),
      ),
    );
    return this.join(request, inTurn.pipe(takeUntil(this.signedOut$)));
  }

  /** What a running turn asks for is part of it, and in a turn of its own would wait for itself. */
  join<T>(part: Observable<T>, otherwise: Observable<T>): Observable<T> {
    return new Observable<T>((caller) => (this.isInRunningTurn(caller) ? part : otherwise).subscribe(caller));
  }

  /** Each subscriber hands on to the next; those of a running turn end at the queue. */
  private isInRunningTurn(caller: Subscriber<unknown>): boolean {
    let next: unknown = caller;
    while (next && next !== this.running) next = (next as { destination?: unknown }).destination;
    return next === this.running;
  }
}
