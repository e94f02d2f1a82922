import { Service } from '@angular/core';
import { fromEvent, startWith, Subject, switchMap, take, timer } from 'rxjs';

/** Tells what a failure was about: a person can mend his connection, and nothing of the server. */
@Service()
export class ServerContact {
  /** The last request has got no answer, or there was none yet. */
  isLost = true;

  /** The network is back. The first requests may still be lost, so it is told three times, some seconds apart. */
  readonly networkReturned = new Subject<unknown>();

  constructor() {
    fromEvent(window, 'online')
      .pipe(switchMap(() => timer(3000, 3000).pipe(take(2), startWith(0))))
      .subscribe(this.networkReturned);
  }
}
