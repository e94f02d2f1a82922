import { inject, Service } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import {
  catchError,
  concat,
  concatMap,
  defer,
  EMPTY,
  Observable,
  type Observer,
  startWith,
  Subject,
  switchMap,
  takeUntil,
  tap,
} from 'rxjs';
import { isSignedIn, signedOut } from '#app/core/session/signed-in';
import { untilOtherTabsKnow, withBrowserLock } from '#app/core/storage/browser-lock';
import { LentContext } from '#app/depots/index';

/**
 * One request about the cart at a time, in all tabs. Each answer is the whole cart, and new quantities go out as
 * the whole list of its lines: side by side they would undo one another.
 */
@Service()
export class CartQueue {
  private readonly lentContext = inject(LentContext);
  private readonly signedOut$ = signedOut();
  private readonly turns = new Subject<Observable<unknown>>();
  private hasHadSession = false;

  constructor() {
    this.signedOut$
      .pipe(
        startWith(null),
        // What still waits was meant for the cart of the user who has left.
        switchMap(() => this.turns.pipe(concatMap((turn) => turn.pipe(catchError(() => EMPTY))))),
        takeUntilDestroyed(),
      )
      .subscribe();
  }

  /**
   * Who unsubscribes early loses his turn. A request on its way runs to its end: the server may have done it.
   * Inside a turn nobody may ask for another one, which would wait for the first to end.
   */
  send<T>(request: Observable<T>): Observable<T> {
    return new Observable<T>((caller) => {
      // Given as a whole, the caller would be unsubscribed with a turn that is cut off, and never hear of its end.
      const listener: Partial<Observer<T>> = {
        next: (answer) => caller.next(answer),
        error: (error) => caller.error(error),
        complete: () => caller.complete(),
      };
      const work = this.turn(request).pipe(
        tap(listener),
        catchError(() => EMPTY),
      );
      const turn = concat(work, untilOtherTabsKnow);
      this.turns.next(defer(() => (caller.closed ? EMPTY : withBrowserLock('kav-cart', turn))));
    }).pipe(takeUntil(this.signedOut$));
  }

  private turn<T>(request: Observable<T>): Observable<T> {
    this.hasHadSession ||= isSignedIn();
    return defer(() => {
      // Another tab may have signed out, and this one hears of it late.
      if (this.hasHadSession && !isSignedIn()) return EMPTY;
      this.lentContext.giveBack();
      return request;
    });
  }
}
