/*
 * Collects the rows of a paged source and tells through signals whether it is loading, failed,
 * empty or has more. One request runs at a time, as next drops the one before.
 */
import { computed, signal } from '@angular/core';
import { Observable, Subscription } from 'rxjs';

interface Page<Row> {
  rows: readonly Row[];
  totalCount: number;
}

/** A list that grows page by page. Only the answer to the latest request counts. */
export class PagedList<Row> {
  private readonly load: (page: number) => Observable<Page<Row>>;
  private readonly pageSize: number;
  private request = Subscription.EMPTY;
  private page = 0;
  private readonly total = signal<number | null>(null);
  private readonly isPending = signal(false);

  readonly rows = signal<readonly Row[]>([]);
  readonly hasFailed = signal(false);
  readonly isEmpty = computed(() => this.total() !== null && !this.isPending() && !this.rows().length);
  readonly isGrowing = computed(() => this.isPending() && this.rows().length > 0);
  /**
   * With pages of 20 and a total of 45, there is more after page 2 (45 > 40) but not after page 3
   * (45 > 60).
   */
  readonly hasMore = computed(
    () => !this.isPending() && !this.hasFailed() && (this.total() ?? 0) > this.page * this.pageSize,
  );

  constructor(pageSize: number, load: (page: number) => Observable<Page<Row>>) {
    this.pageSize = pageSize;
    this.load = load;
  }

  restart(): void {
    this.page = 0;
    this.rows.set([]);
    this.total.set(null);
    this.next();
  }

  /** Also asks again for a page that did not arrive. */
  next(): void {
    this.stop();
    this.isPending.set(true);
    this.hasFailed.set(false);
    this.request = this.load(this.page + 1).subscribe({
      next: ({ rows, totalCount }) => {
        // The page is no signal, so it must change before isPending does, which makes hasMore
        // count again. A failure leaves it as it is, so next repeats the same page.
        this.page++;
        this.rows.update((before) => [...before, ...rows]);
        this.total.set(totalCount);
        this.isPending.set(false);
      },
      error: () => {
        this.hasFailed.set(true);
        this.isPending.set(false);
      },
    });
  }

  stop(): void {
    this.request.unsubscribe();
  }
}
