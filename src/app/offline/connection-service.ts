import { Service } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { fromEvent, map, merge, Observable, startWith } from 'rxjs';

@Service()
export class ConnectionService {
  readonly hasNetwork = toSignal(this.monitor(), { requireSync: true });

  /** Whether the browser has a network, now and at every change. */
  monitor(): Observable<boolean> {
    return merge(fromEvent(window, 'online'), fromEvent(window, 'offline')).pipe(
      map(() => navigator.onLine),
      startWith(navigator.onLine),
    );
  }
}
