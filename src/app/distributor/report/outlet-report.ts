import { computed, inject, Injectable, signal } from '@angular/core';
import { addDays, startOfDay } from 'date-fns';
import { map, Observable, tap } from 'rxjs';
import { KavApiDistributorsService } from '#app/api/distributor/client';
import type { DistributorOrdersStatistics, OutletOrderStatistics } from '#app/api/distributor/types';
import { cleanSearch } from '#app/core/text/string-helpers';
import { isSamePeriod } from '#app/order-history/index';
import { type DateRange, lastMonths } from '#app/ui/calendar/date-range';
import { PagedList } from '#app/ui/paged-list/paged-list';

/** The server decides how many outlets come at once, so each one counts for itself. */
const pageSize = 1;

/** The share of a part, as a fraction; without a whole there is none. */
export const shareOf = (whole = 0, part = 0): number => (Number.isFinite(part / whole) ? part / whole : 0);

/** How much a distributor's outlets order on this platform and elsewhere. */
@Injectable()
export class OutletReport {
  private readonly distributorsApi = inject(KavApiDistributorsService);
  /** What the server is asked for. It ends after the last picked day. */
  private period = lastMonths(3);
  private readonly picked = signal(this.period);
  private readonly keyword = signal('');
  private readonly latest = signal<DistributorOrdersStatistics | null>(null);

  private readonly all = this.listOf(
    () => undefined,
    (reply) => this.latest.set(reply),
  );
  private readonly found = this.listOf(() => this.keyword());

  readonly range = this.picked.asReadonly();
  /** Figures of all outlets in the range, whatever is searched for. */
  readonly figures = this.latest.asReadonly();
  readonly isSearched = computed(() => this.keyword() !== '');
  readonly outlets = computed(() => (this.isSearched() ? this.found : this.all));

  constructor() {
    this.all.restart();
  }

  /** Days that are picked already are no change. */
  choose(range: DateRange): boolean {
    if (isSamePeriod(range, this.picked())) return false;
    this.picked.set(range);
    this.period = { fromDate: range.fromDate, toDate: addDays(startOfDay(range.toDate), 1) };
    this.keyword.set('');
    this.latest.set(null);
    this.all.restart();
    return true;
  }

  search(typed: string): void {
    const text = cleanSearch(typed);
    this.keyword.set(text);
    if (text) this.found.restart();
  }

  private listOf(
    keyword: () => string | undefined,
    take?: (reply: DistributorOrdersStatistics) => void,
  ): PagedList<OutletOrderStatistics> {
    return new PagedList(
      pageSize,
      (page) =>
        this.ask(page, keyword()).pipe(
          tap(take),
          map(({ outletOrderStatistics, totalOutlets }) => ({
            rows: outletOrderStatistics,
            totalCount: totalOutlets,
          })),
        ),
      ({ externalOutletId }) => externalOutletId,
    );
  }

  private ask(page: number, keyword?: string): Observable<DistributorOrdersStatistics> {
    return this.distributorsApi.getDistributorOrdersStatistics({
      StartDate: this.period.fromDate.toISOString(),
      EndDate: this.period.toDate.toISOString(),
      Page: page - 1,
      OutletKeyword: keyword,
    });
  }
}
