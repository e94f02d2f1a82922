import { inject, Service, signal } from '@angular/core';
import { Subject, Subscription, timer } from 'rxjs';

/** Nobody has to wait longer for a request that may take a minute. */
export const longestCover = 10_000;

/** Drives a waiting overlay. Calls are not counted: one `hide` ends it, however often it was shown. */
class WaitingOverlay {
  readonly isLoading = new Subject<boolean>();
  readonly loadingText = new Subject<string | null>();

  show(): void {
    this.isLoading.next(true);
  }

  hide(): void {
    this.isLoading.next(false);
  }

  /** The key of a text below the glass. It stays, also while hidden, until it is cleared. */
  setLoadingText(key: string): void {
    this.loadingText.next(key);
  }

  clearLoadingText(): void {
    this.loadingText.next(null);
  }
}

/** The overlay of running requests; the request chain shows and hides it by itself. */
@Service()
export class LoaderService extends WaitingOverlay {
  /** How many go on although the user waits no longer. */
  readonly lateRequests = signal(0);

  /** The glass has gone, but what it stood for goes on until this ends. */
  outlastCover(): Subscription {
    this.lateRequests.update((count) => count + 1);
    return new Subscription(() => this.lateRequests.update((count) => count - 1));
  }
}

/** A second overlay, for screens that wait for data of their own. */
@Service()
export class PageLoader extends WaitingOverlay {
  private readonly requests = inject(LoaderService);

  /** While something is only read, until this ends. */
  coverReading(): Subscription {
    this.show();
    const cover = new Subscription(() => this.hide());
    const reading = new Subscription(() => cover.unsubscribe());
    const uncover = () => {
      cover.unsubscribe();
      reading.add(this.requests.outlastCover());
    };
    reading.add(timer(longestCover).subscribe(uncover));
    return reading;
  }
}
