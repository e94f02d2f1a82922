import { Service } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { fromEvent, merge } from 'rxjs';

const signs = ['keydown', 'pointerdown', 'wheel', 'visibilitychange'];

/** Knows whether requests come from somebody at the page, or from a page that renews itself. */
@Service()
export class Attendance {
  private isAlone = false;
  private isReading = false;

  constructor() {
    merge(...signs.map((sign) => fromEvent(document, sign, { capture: true })))
      .pipe(takeUntilDestroyed())
      .subscribe(() => (this.isAlone = false));
  }

  get isThere(): boolean {
    return !this.isAlone;
  }

  /** The page asks by itself now, and nobody waits for the answer. */
  get isUnasked(): boolean {
    return this.isReading || this.isAlone;
  }

  readUnasked(read: () => void): void {
    this.isReading = true;
    try {
      read();
    } finally {
      this.isReading = false;
    }
  }

  /** Until somebody touches the page. */
  end(): void {
    this.isAlone = true;
  }
}
