import { Service } from '@angular/core';
import { fromEvent, map, merge, Observable, startWith } from 'rxjs';

@Service()
export class ConnectionService {
  /** Whether the browser has a network, now and at every change. */
  monitor(): Observable<boolean> {
    return merge(fromEvent(window, 'online'), fromEvent(window, 'offline')).pipe(
      map(() => navigator.onLine),
      startWith(navigator.onLine),
    );
  }
}
