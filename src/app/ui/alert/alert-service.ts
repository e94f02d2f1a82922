import { inject, Service } from '@angular/core';
import { NavigationStart, Router } from '@angular/router';
import { BehaviorSubject, filter, Observable } from 'rxjs';

export interface AlertMessage {
  type?: 'success' | 'error' | 'warning' | 'info';
  /** A text as it is, or a translation key. It may hold markup, which the framework cleans. */
  text?: string | null;
  key?: string;
}

/** Holds the one message of the alert strip. It goes at the next navigation, or the one after that if asked. */
@Service()
export class AlertService {
  private readonly message$ = new BehaviorSubject<AlertMessage | null>(null);
  private keepAfterNavigationChange = false;

  constructor() {
    inject(Router)
      .events.pipe(filter((event) => event instanceof NavigationStart))
      .subscribe(() => {
        if (!this.keepAfterNavigationChange) this.reset();
        this.keepAfterNavigationChange = false;
      });
  }

  success(text: string | null, keepAfterNavigationChange = false, key?: string): void {
    this.publish({ type: 'success', text, key }, keepAfterNavigationChange);
  }

  error(text: string | null, keepAfterNavigationChange = false, key?: string): void {
    this.publish({ type: 'error', text, key }, keepAfterNavigationChange);
  }

  reset(): void {
    this.message$.next(null);
  }

  getMessage(): Observable<AlertMessage | null> {
    return this.message$.asObservable();
  }

  private publish(message: AlertMessage, keepAfterNavigationChange: boolean): void {
    this.keepAfterNavigationChange = keepAfterNavigationChange;
    this.message$.next(message);
  }
}
