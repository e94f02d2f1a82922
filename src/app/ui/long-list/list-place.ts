import type { Signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { filter, fromEvent, merge } from 'rxjs';
import { LeftPlace } from '#app/core/router-state/left-place';
import type { LongList } from './long-list';

interface Place {
  /** Of the first row in the window. */
  id: string;
  index: number;
  /** How far from the window's top it stands. */
  top: number;
}

type Row = Readonly<{ id: string }>;

const scrollingKeys = /^(Arrow|Page|Home|End|Tab| )/;

/** A dialog may lie over the list, and scrolls by itself. */
const scrollsPage = ({ key, target }: Event & { key?: string }): boolean =>
  (key === undefined || scrollingKeys.test(key)) &&
  !(target instanceof Element && target.closest('[role=dialog]'));

/**
 * For a list that grows as it is read. A row of a later page is reached as a reader would reach it: the end of the
 * list comes into sight until the row is there.
 */
class ListPlace extends LeftPlace<Place> {
  private readonly rows: Signal<readonly Row[]>;
  private readonly list: Signal<LongList | undefined>;
  private readonly isNarrowed: Signal<boolean>;
  /** Fewer rows than these are those of another search. */
  private seen = 0;

  constructor(rows: Signal<readonly Row[]>, list: Signal<LongList | undefined>, isNarrowed: Signal<boolean>) {
    super();
    this.rows = rows;
    this.list = list;
    this.isNarrowed = isNarrowed;
    this.comeBack();
    // Whoever scrolls by himself is not led away again.
    merge(...['wheel', 'touchmove', 'keydown'].map((name) => fromEvent(window, name)))
      .pipe(filter(scrollsPage), takeUntilDestroyed())
      .subscribe(() => this.forget());
  }

  protected isListed(place: Place): boolean {
    return this.indexOf(place) >= 0;
  }

  protected override seek(): void {
    const { length } = this.rows();
    if (length < this.seen) this.forget();
    else if (length) this.list()?.showEnd();
    this.seen = length;
  }

  protected topOf(place: Place): number | undefined {
    return this.list()?.topOf(this.indexOf(place));
  }

  protected current(): Place | undefined {
    const first = this.isNarrowed() ? undefined : this.list()?.firstInWindow();
    const row = first && this.rows()[first.index];
    return row && { ...first, id: row.id };
  }

  /** Where the row has gone, another one stands in its place. */
  private indexOf({ id, index }: Place): number {
    const found = this.rows().findIndex((row) => row.id === id);
    return found < 0 && index < this.rows().length ? index : found;
  }
}

/**
 * Leads whoever comes back to the list to where he left it. To be called while its component is built. The filters of a
 * narrowed list are gone by then, and its places with them.
 */
export function keepPlace(
  rows: Signal<readonly Row[]>,
  list: Signal<LongList | undefined>,
  isNarrowed: Signal<boolean>,
): void {
  new ListPlace(rows, list, isNarrowed);
}
