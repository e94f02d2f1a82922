import { Service } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { fromEvent, merge, Observable } from 'rxjs';

const seen = (name: string) => fromEvent(document, name, { capture: true });

/** Knows whether requests come from somebody at the page, or from a page that renews itself. */
@Service()
export class Attendance {
  private isAlone = false;
  private isReading = false;
  private seenAt = Date.now();

  /** Somebody types, touches the page or turns the wheel. */
  readonly signs = merge(seen('keydown'), seen('pointerdown'), seen('wheel'));

  constructor() {
    merge(this.signs, seen('visibilitychange'))
      .pipe(takeUntilDestroyed())
      .subscribe(() => {
        this.isAlone = false;
        this.seenAt = Date.now();
      });
  }

  /** For so many milliseconds nobody has touched the page, or turned to it. */
  get pause(): number {
    return Date.now() - this.seenAt;
  }

  /** The page asks by itself now, and nobody waits for the answer. */
  get isUnasked(): boolean {
    return this.isReading || this.isAlone;
  }

  readUnasked<Result>(read: () => Result): Result {
    this.isReading = true;
    try {
      return read();
    } finally {
      this.isReading = false;
    }
  }

  /** For a look at what became of something: its user may have gone on with something else. */
  unasked<Reply>(request: Observable<Reply>): Observable<Reply> {
    return new Observable((subscriber) => this.readUnasked(() => request.subscribe(subscriber)));
  }

  /** Nobody is there any more, until somebody touches the page. */
  end(): void {
    this.isAlone = true;
  }
}
