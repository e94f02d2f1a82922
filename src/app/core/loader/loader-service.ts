import { computed, Service, signal, type WritableSignal } from '@angular/core';
import { Observable, Subscription, timer, using } from 'rxjs';

export interface CoverOptions {
  /**
   * Nothing is lost, or done twice, where the user doesn't wait: after ten seconds the page is free, and a line says that
   * the work goes on.
   */
  mayGoOn?: boolean;
}

const longestCover = 10_000;

/** Counts one more, until it is unsubscribed. */
const countIn = (count: WritableSignal<number>): Subscription => {
  count.update((others) => others + 1);
  return new Subscription(() => count.update((others) => others - 1));
};

/** The waiting glass. It stands over the page as long as anybody covers it, and nobody takes it from another. */
@Service()
export class LoaderService {
  private readonly covers = signal(0);
  private readonly lateWork = signal(0);
  private readonly text = signal<string | null>(null);

  readonly isLoading = computed(() => this.covers() > 0);
  /** Something goes on although its user no longer waits. */
  readonly isLate = computed(() => this.lateWork() > 0);
  readonly loadingText = this.text.asReadonly();

  /** Covers the page from the subscription to the end, whichever way that comes. */
  covered<T>(work: Observable<T>, options?: CoverOptions): Observable<T> {
    return using(
      () => this.cover(options),
      () => work,
    );
  }

  /** For all that is no stream. The page stays covered until this is unsubscribed. */
  cover({ mayGoOn = false }: CoverOptions = {}): Subscription {
    const work = new Subscription();
    const glass = countIn(this.covers);
    work.add(glass);
    const free = () => {
      glass.unsubscribe();
      work.add(countIn(this.lateWork));
    };
    if (mayGoOn) work.add(timer(longestCover).subscribe(free));
    return work;
  }

  /** The key of a text below the glass. It stays, also while nothing is covered, until it is cleared. */
  setLoadingText(key: string): void {
    this.text.set(key);
  }

  clearLoadingText(): void {
    this.text.set(null);
  }
}
