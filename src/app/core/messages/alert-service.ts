import { inject, Service } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NavigationError, NavigationStart, Router } from '@angular/router';
import { BehaviorSubject, distinctUntilChanged, map, Observable } from 'rxjs';
import { isServerCode } from './server-code';

export interface AlertMessage {
  type: 'success' | 'error';
  text: string | null;
  /** A translation key; shown instead of the text. */
  key?: string;
  /** Where to see more. */
  link?: AlertLink;
  /** The name of the order or product that it is about: whoever reads it may be at another one by now. */
  about?: string;
}

interface AlertLink {
  path: string;
  /** A translation key. */
  text: string;
}

interface Circumstances extends Pick<AlertMessage, 'about' | 'link'> {
  /** It outlives the next navigation. */
  isKept?: boolean;
}

const requestFailed = 'shared.errors.request-failed';
const noNetwork = 'shared.errors.no-network';
/** Other words for a failed request, where its reason is known. */
const known = [noNetwork, 'shared.errors.not-permitted'];

/**
 * The messages of the alert strip: one for each name that they are about, and one without. The next navigation clears
 * them, but for those that are meant to outlive one.
 */
@Service()
export class AlertService {
  private readonly messages = new BehaviorSubject<readonly AlertMessage[]>([]);
  /** Those that outlive the next navigation. */
  private kept: readonly AlertMessage[] = [];

  constructor() {
    let left = this.kept;
    const router = inject(Router);
    router.events.pipe(takeUntilDestroyed()).subscribe((event) => {
      if (event instanceof NavigationStart) {
        // Phones close an order by a step back. The page under it stays, and so does what has failed.
        const isStaying = event.navigationTrigger === 'popstate' && event.url === router.url;
        left = this.kept;
        this.kept = [];
        this.keepOnly((message) => left.includes(message) || (isStaying && message.type === 'error'));
      }
      // The page for which they were kept is still to come.
      if (event instanceof NavigationError) this.kept = [...this.kept, ...left];
    });
  }

  /** Says something of the client's own: a translation key, or a ready text. */
  say(type: AlertMessage['type'], key: string, { isKept = false, ...rest }: Circumstances = {}): void {
    const said = key === requestFailed && !navigator.onLine ? noNetwork : key;
    this.publish({ type, text: null, key: said, ...rest }, isKept);
  }

  /** Shows a text as it stands, like those that the server writes. */
  success(text: string, keepAfterNavigationChange = false): void {
    this.publish({ type: 'success', text }, keepAfterNavigationChange);
  }

  error(text: string, keepAfterNavigationChange = false): void {
    // A code of the server says nothing to people.
    if (isServerCode(text)) this.say('error', requestFailed, { isKept: keepAfterNavigationChange });
    else this.publish({ type: 'error', text }, keepAfterNavigationChange);
  }

  /** What this text said under this name, or the text of this key, is over. Another message stays. */
  withdraw(said: string, about?: string): void {
    const isSaid = ({ key, text }: AlertMessage) =>
      [key, text].includes(said) || (said === requestFailed && known.some((reason) => reason === key));
    this.keepOnly((message) => message.about !== about || !isSaid(message));
  }

  /** Ends what stands under this name, or only what has worked of it. */
  reset(about?: string, type?: AlertMessage['type']): void {
    this.keepOnly((message) => message.about !== about || (type && message.type !== type));
  }

  /** The one without a name. */
  getMessage(): Observable<AlertMessage | null> {
    return this.messages.pipe(
      map((messages) => messages.find(({ about }) => !about) ?? null),
      distinctUntilChanged(),
    );
  }

  /** The latest last. */
  getAll(): Observable<readonly AlertMessage[]> {
    return this.messages;
  }

  private publish(message: AlertMessage, isKept: boolean): void {
    if (isKept) this.kept = [...this.kept, message];
    const others = this.messages.value.filter(({ about }) => about !== message.about);
    this.messages.next([...others, message]);
  }

  private keepOnly(isLeft: (message: AlertMessage) => unknown): void {
    this.messages.next(this.messages.value.filter(isLeft));
  }
}
