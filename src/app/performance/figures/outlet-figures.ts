import { computed, inject, Injectable, signal } from '@angular/core';
import { Store } from '@ngrx/store';
import { tap } from 'rxjs';
import { KavApiOrdersService } from '#app/api/orders/client';
import type {
  CategoryTargetDetail,
  ExtendedOrderStatistics,
  OrderTypeStatistics,
} from '#app/api/orders/statistics';
import { injectCountryRules } from '#app/core/country/inject-country-rules';
import { OutletChoice } from '#app/core/session/outlet-choice';
import { selectListsCreditNotes } from '#app/core/settings/selectors';
import type { DateRange } from '#app/ui/calendar/date-range';
import { PageRead } from '#app/ui/page-read';

/** How orders are told apart: by the way they came, or as the notes that the bookkeeping has written. */
export type OrderMode = 'online' | 'offline' | 'credit-note' | 'debit-note' | 'total';

const groups = {
  online: 'onlineOrderStatistics',
  offline: 'offlineOrderStatistics',
  'credit-note': 'creditNoteOrderStatistics',
  'debit-note': 'debitNoteOrderStatistics',
  total: 'totalOrderStatistics',
} as const;

/** What the outlet has ordered in a period. */
@Injectable()
export class OutletFigures {
  private readonly countsQuantities = injectCountryRules().countsQuantitiesInFigures;
  private readonly ordersApi = inject(KavApiOrdersService);
  private readonly outletChoice = inject(OutletChoice);
  private readonly listsCreditNotes = inject(Store).selectSignal(selectListsCreditNotes);
  private periodOf!: () => DateRange;
  private readonly figures = new PageRead(() => {
    const { fromDate, toDate } = this.periodOf();
    const period = { startDate: fromDate.toISOString(), endDate: toDate.toISOString() };
    return this.outletChoice
      .atOwn(this.ordersApi.getExtendedOrderStatistics(period))
      .pipe(tap((reply) => this.keepTargets(reply)));
  });
  private readonly firstTargets = signal<readonly CategoryTargetDetail[] | null>(null);

  readonly hasFailed = this.figures.hasFailed;
  readonly areKnown = computed(() => this.figures.answer() !== null);
  /** Of the first period that was read: they don't follow the choice of another one. */
  readonly targets = computed(() => this.firstTargets() ?? []);
  readonly modes = computed((): OrderMode[] => [
    'online',
    'offline',
    ...(this.listsCreditNotes() ? (['credit-note', 'debit-note', 'total'] as const) : []),
  ]);

  /** Asks for the period at each reading. */
  read(periodOf: () => DateRange): void {
    this.periodOf = periodOf;
    this.figures.load();
  }

  readAgain(): void {
    this.figures.load();
  }

  /** The server leaves out what a group doesn't have, all of it where there are no such orders. */
  of(mode: OrderMode): OrderTypeStatistics {
    const group: Partial<OrderTypeStatistics> | undefined = this.figures.answer()?.[groups[mode]];
    return {
      totalAmount: group?.totalAmount ?? 0,
      totalQuantity: group?.totalQuantity ?? 0,
      totalVolume: group?.totalVolume ?? 0,
      totalOrderCount: group?.totalOrderCount ?? 0,
      productItems: group?.productItems ?? [],
      brandGroupItems: group?.brandGroupItems ?? [],
    };
  }

  countOf(mode: OrderMode): number {
    const { totalOrderCount, totalQuantity } = this.of(mode);
    if (!this.countsQuantities) return totalOrderCount;
    return mode.endsWith('note') ? 0 : totalQuantity;
  }

  /** Its part of all orders; 0 where there are none. */
  shareOf(mode: OrderMode): number {
    const share = this.countOf(mode) / this.countOf('total');
    return Number.isFinite(share) ? share : 0;
  }

  private keepTargets({ categoryTargetDetails }: ExtendedOrderStatistics): void {
    this.firstTargets.update((first) => first ?? (categoryTargetDetails ?? []).toReversed());
  }
}
