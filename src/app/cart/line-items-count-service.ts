import { inject, Service } from '@angular/core';
import { Store } from '@ngrx/store';
import { BehaviorSubject, combineLatest, filter, map, Observable, tap } from 'rxjs';
import type { StoreSettings } from '#app/api/settings/types';
import { selectStoreSettings } from '#app/core/settings/selectors';

/** How many lines there are, or how much is in them where the store wants it. */
export const countLines = (
  lines: readonly { quantity: number }[],
  settings: Pick<StoreSettings, 'showLineItemsQuantitySum'> | undefined,
): number => (settings?.showLineItemsQuantitySum ? sumOf(lines) : lines.length);

/** Parts of packages add up to more decimals than anybody wants to read. */
const sumOf = (lines: readonly { quantity: number }[]): number =>
  Math.round(lines.reduce((sum, { quantity }) => sum + quantity, 0) * 100) / 100;

/** Counts the lines of a cart or an order in the way of the store. */
@Service()
export class LineItemsCountService {
  private readonly store = inject(Store);
  private readonly count = new BehaviorSubject(0);

  /** The last count, whoever asked for it. */
  readonly count$ = this.count.asObservable();

  getItemsCount(lines$: Observable<readonly { quantity: number }[]>): Observable<number> {
    const settings$ = this.store
      .select(selectStoreSettings)
      .pipe(filter((settings) => settings !== undefined));
    return combineLatest([lines$, settings$]).pipe(
      map(([lines, settings]) => countLines(lines, settings)),
      tap((count) => this.count.next(count)),
    );
  }
}
