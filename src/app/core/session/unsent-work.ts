import { Service } from '@angular/core';
import { concatMap, every, from, Observable } from 'rxjs';

/** What a user is about to leave. */
type Left = 'depot' | 'outlet' | 'session';

/**
 * What a user has done and the server does not know yet. Whoever ends the session or turns the server to another
 * outlet, store or side asks here first.
 */
@Service()
export class UnsentWork {
  private readonly senders = new Set<(left: Left) => Observable<boolean>>();

  /**
   * Each sends what it has, and asks the user where that fails. Its one answer is whether he may go on. A page takes
   * its own away again when it closes, with what it gets here.
   */
  add(sender: (left: Left) => Observable<boolean>): () => void {
    this.senders.add(sender);
    return () => this.senders.delete(sender);
  }

  /** Emits once. False: the user would rather stay, and everything stays as it is. */
  mayLeave(left: Left = 'outlet'): Observable<boolean> {
    return from(this.senders).pipe(
      concatMap((send) => send(left)),
      every(Boolean),
    );
  }
}
