import { computed, signal } from '@angular/core';
import { combineLatest, Observable, of, Subscription, switchMap } from 'rxjs';

interface Page<Row> {
  rows: readonly Row[];
  /** The server may not say. */
  totalCount?: number | null;
}

const rowsById = <Row>(pages: readonly Page<Row>[], idOf: (row: Row) => unknown): Map<unknown, Row> =>
  new Map(pages.flatMap(({ rows }) => rows.map((row) => [idOf(row), row])));

/**
 * A list that grows page by page. A page counts when it has arrived, and only the answer to the latest request does.
 * Behind rows that leave the list the server's pages move up, so the next page follows from what is still listed.
 */
export class PagedList<Row> {
  private readonly pageSize: number;
  private readonly load: (page: number) => Observable<Page<Row>>;
  private readonly idOf: (row: Row) => unknown;
  private request = Subscription.EMPTY;
  private readonly listed = signal<readonly Row[]>([]);
  private readonly counted = signal<number | null>(null);
  private readonly isPending = signal(false);
  private readonly failed = signal(false);
  /** As many of the server's pages are listed whole. */
  private readonly pages = signal(0);
  /** As many of the listed rows others have taken off the server's list. */
  private readonly taken = signal(0);
  /** Rows that have changed since the pages were asked for anew. The answers may be older. */
  private readonly changed = new Map<unknown, Row>();
  private compare?: (one: Row, other: Row) => number;

  readonly rows = this.listed.asReadonly();
  /** On the server. Null before the first page. */
  readonly total = this.counted.asReadonly();
  readonly hasFailed = this.failed.asReadonly();
  private readonly reached = computed(() =>
    Math.max(this.listed().length - this.taken(), this.pages() * this.pageSize),
  );
  /** The server has no others. */
  readonly isWhole = computed(() => (this.total() ?? Infinity) <= this.reached());
  /** The next page may be asked for. */
  readonly hasMore = computed(
    () => this.total() !== null && !this.isWhole() && !this.isPending() && !this.failed(),
  );
  readonly isEmpty = computed(
    () => this.total() !== null && !this.isPending() && !this.hasMore() && !this.listed().length,
  );
  /** Nothing is there yet. */
  readonly isBeginning = computed(() => this.isPending() && this.listed().length === 0);
  readonly isGrowing = computed(() => this.isPending() && this.listed().length > 0);

  constructor(pageSize: number, load: (page: number) => Observable<Page<Row>>, idOf: (row: Row) => unknown) {
    this.pageSize = pageSize;
    this.load = load;
    this.idOf = idOf;
  }

  restart(): void {
    this.compare = undefined;
    this.listed.set([]);
    this.counted.set(null);
    this.pages.set(0);
    this.next();
  }

  /** Reads all its pages anew behind the rows, which stay until they are here, and longer where one does not come. */
  renew(): void {
    // The first page may have been read before what it is asked anew for.
    if (this.isPending() && this.total() === null) return this.next();
    if (this.isPending()) return;
    this.isPending.set(true);
    this.changed.clear();
    this.request = this.loadTo(Math.max(1, this.pages())).subscribe({
      next: (answers) => {
        const last = answers.at(-1);
        const rows = rowsById(answers, this.idOf);
        this.listed.set([...rows].map(([id, row]) => this.changed.get(id) ?? row));
        if (this.compare) this.sort(this.compare);
        this.pages.set(answers.length);
        this.taken.set(0);
        if (last) this.counted.set(this.totalBy(last));
        this.failed.set(false);
        this.isPending.set(false);
      },
      error: () => this.isPending.set(false),
    });
  }

  /** Also asks again for a page that did not arrive. */
  next(): void {
    this.stop();
    this.isPending.set(true);
    this.failed.set(false);
    const page = this.pages() + 1;
    const answers = this.load(page).pipe(
      // Some have left it elsewhere. As many have moved up to the pages before, unseen.
      switchMap((answer) => (this.hasShrunk(answer) ? this.loadTo(page) : of([answer]))),
    );
    this.request = answers.subscribe({
      next: (answers) => {
        this.pages.set(page);
        for (const answer of answers) this.add(answer);
        const isReadAnew = answers.length === page;
        if (isReadAnew) this.taken.set(this.listed().length - rowsById(answers, this.idOf).size);
        this.isPending.set(false);
      },
      error: () => {
        this.failed.set(true);
        this.isPending.set(false);
      },
    });
  }

  /** The new row takes the place of the old one. */
  replace(row: Row): void {
    this.changed.set(this.idOf(row), row);
    this.listed.update((rows) => rows.map((other) => (this.idOf(other) === this.idOf(row) ? row : other)));
  }

  /** The rows that are listed now, also once they are read anew. Later pages come behind them. */
  sort(compare: (one: Row, other: Row) => number): void {
    this.compare = compare;
    this.listed.update((rows) => rows.toSorted(compare));
  }

  /** Takes off the list what the server no longer has on it either. */
  remove(row: Row): void {
    const left = this.listed().filter((other) => this.idOf(other) !== this.idOf(row));
    if (left.length === this.listed().length) return;
    this.listed.set(left);
    this.counted.update((total) => total && total - 1);
    this.pages.update((pages) => Math.min(pages, Math.floor((left.length - this.taken()) / this.pageSize)));
    // The page on its way may begin behind one that has moved up.
    if (this.isPending()) this.next();
  }

  stop(): void {
    this.request.unsubscribe();
  }

  private add(answer: Page<Row>): void {
    const known = new Set(this.listed().map(this.idOf));
    const added = answer.rows.filter((row) => !known.has(this.idOf(row)));
    this.listed.update((before) => [...before, ...added]);
    this.counted.set(this.totalBy(answer));
  }

  private loadTo(last: number): Observable<Page<Row>[]> {
    return combineLatest(Array.from({ length: last }, (_, index) => this.load(index + 1)));
  }

  private hasShrunk({ totalCount }: Page<Row>): boolean {
    return (totalCount ?? Infinity) < (this.total() ?? 0);
  }

  /** Where nobody has counted, there are others as long as the last page was full. */
  private totalBy({ rows, totalCount }: Page<Row>): number {
    return totalCount ?? (rows.length < this.pageSize ? this.listed().length : this.reached() + 1);
  }
}
