import { DestroyRef, inject, signal } from '@angular/core';
import { Observable, Subscription } from 'rxjs';
import { keepFresh } from './keep-fresh';

/**
 * What a page reads from the server. It can be asked for again, and only the latest request counts. The answer before
 * it stands until then, but not under a choice that it does not belong to: after a failure there is none.
 */
export class PageRead<Answer> {
  private readonly read: () => Observable<Answer>;
  private request = Subscription.EMPTY;
  private readonly latest = signal<Answer | null>(null);
  private readonly failed = signal(false);

  /** Null until the first one has arrived. */
  readonly answer = this.latest.asReadonly();
  readonly hasFailed = this.failed.asReadonly();

  constructor(read: () => Observable<Answer>) {
    this.read = read;
    inject(DestroyRef).onDestroy(() => this.request.unsubscribe());
    keepFresh(() => this.renew());
  }

  /** For a choice whose answers are of another kind. */
  restart(): void {
    this.latest.set(null);
    this.load();
  }

  load(): void {
    this.request.unsubscribe();
    this.failed.set(false);
    this.request = this.read().subscribe({
      next: (answer) => this.latest.set(answer),
      error: () => {
        this.latest.set(null);
        this.failed.set(true);
      },
    });
  }

  /** Nobody has asked for this, so a failure leaves the answer that stands. */
  private renew(): void {
    if (this.latest() === null || !this.request.closed) return;
    this.request = this.read().subscribe({
      next: (answer) => this.latest.set(answer),
      error: () => undefined,
    });
  }
}
