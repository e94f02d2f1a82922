import { inject, Service } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NavigationError, NavigationStart, Router } from '@angular/router';
import { BehaviorSubject, filter, Observable } from 'rxjs';
import { isServerCode } from './server-code';

export interface AlertMessage {
  type: 'success' | 'error';
  text: string | null;
  /** A translation key; shown instead of the text. */
  key?: string;
  /** Where to see more. */
  link?: AlertLink;
}

interface AlertLink {
  path: string;
  /** A translation key. */
  text: string;
}

const requestFailed = 'shared.errors.request-failed';
const noNetwork = 'shared.errors.no-network';
/** Other words for a failed request, where its reason is known. */
const known = [noNetwork, 'shared.errors.not-permitted'];

/** The one message of the alert strip. The next navigation clears it, unless it is meant to outlive one. */
@Service()
export class AlertService {
  private readonly message = new BehaviorSubject<AlertMessage | null>(null);
  private keepAfterNavigationChange = false;

  constructor() {
    let isKept = false;
    const events = inject(Router).events.pipe(takeUntilDestroyed());
    events.pipe(filter((event) => event instanceof NavigationStart)).subscribe(() => {
      isKept = this.keepAfterNavigationChange;
      if (!isKept) this.reset();
      this.keepAfterNavigationChange = false;
    });
    // The page for which it was kept is still to come.
    events
      .pipe(filter((event) => event instanceof NavigationError))
      .subscribe(() => (this.keepAfterNavigationChange ||= isKept));
  }

  success(text: string | null, keepAfterNavigationChange = false, key?: string): void {
    this.publish({ type: 'success', text, key }, keepAfterNavigationChange);
  }

  error(text: string | null, keepAfterNavigationChange = false, key?: string, link?: AlertLink): void {
    // A code of the server says nothing to people.
    const isCode = Boolean(text && isServerCode(text));
    const said = key ?? (isCode ? requestFailed : undefined);
    const reason = said === requestFailed && !navigator.onLine ? noNetwork : said;
    this.publish({ type: 'error', text: isCode ? null : text, key: reason, link }, keepAfterNavigationChange);
  }

  /** What this text said, or the text of this key, is over. Another message stays. */
  withdraw(said: string): void {
    const { key, text } = this.message.value ?? {};
    const isReason = said === requestFailed && known.some((reason) => reason === key);
    if (isReason || [key, text].includes(said)) this.reset();
  }

  reset(): void {
    this.message.next(null);
  }

  getMessage(): Observable<AlertMessage | null> {
    return this.message.asObservable();
  }

  private publish(message: AlertMessage, keepAfterNavigationChange: boolean): void {
    this.keepAfterNavigationChange = keepAfterNavigationChange;
    this.message.next(message);
  }
}
