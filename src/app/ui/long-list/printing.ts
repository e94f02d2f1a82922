import { ApplicationRef, inject, Service, signal } from '@angular/core';

/** Paper shows what no window does: lists that draw only what is in sight draw all of it meanwhile. */
@Service()
export class Printing {
  private readonly application = inject(ApplicationRef);
  private readonly running = signal(false);
  readonly isRunning = this.running.asReadonly();

  constructor() {
    window.addEventListener('beforeprint', () => {
      this.running.set(true);
      // The browser takes the page as it is when this event ends.
      this.application.tick();
    });
    window.addEventListener('afterprint', () => this.running.set(false));
  }
}
