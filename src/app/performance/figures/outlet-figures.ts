import { computed, inject, Injectable, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Store } from '@ngrx/store';
import { catchError, EMPTY, Subject, switchMap } from 'rxjs';
import { KavApiOrdersService } from '#app/api/orders/client';
import type {
  CategoryTargetDetail,
  ExtendedOrderStatistics,
  OrderTypeStatistics,
} from '#app/api/orders/statistics';
import { ConfigurationService } from '#app/core/config/configuration-service';
import { AlertService } from '#app/core/messages/alert-service';
import { tellFailure } from '#app/core/messages/tell-failure';
import { selectSettingsData } from '#app/core/settings/selectors';

/** How orders are told apart: by the way they came, or as the notes that the bookkeeping has written. */
export type OrderMode = 'online' | 'offline' | 'credit-note' | 'debit-note' | 'total';

const groups = {
  online: 'onlineOrderStatistics',
  offline: 'offlineOrderStatistics',
  'credit-note': 'creditNoteOrderStatistics',
  'debit-note': 'debitNoteOrderStatistics',
  total: 'totalOrderStatistics',
} as const;

/** What the outlet has ordered in a period. The last one that is asked for counts; a failed one changes nothing. */
@Injectable()
export class OutletFigures {
  private readonly alertService = inject(AlertService);
  private readonly countsQuantities = inject(ConfigurationService).getCurrentConfiguration() === 'VN';
  private readonly ordersApi = inject(KavApiOrdersService);
  private readonly settings = inject(Store).selectSignal(selectSettingsData);
  private readonly periods = new Subject<{ startDate: string; endDate: string }>();
  private readonly reply = signal<ExtendedOrderStatistics | null>(null);

  /** Of the first period that was read: they don't follow the choice of another one. */
  readonly targets = signal<readonly CategoryTargetDetail[]>([]);
  readonly modes = computed((): OrderMode[] => [
    'online',
    'offline',
    ...(this.settings().orderTypeFilterByCreditDebitNote
      ? (['credit-note', 'debit-note', 'total'] as const)
      : []),
  ]);

  constructor() {
    this.periods
      .pipe(
        switchMap((period) =>
          this.ordersApi.getExtendedOrderStatistics(period).pipe(
            tellFailure(this.alertService),
            catchError(() => EMPTY),
          ),
        ),
        takeUntilDestroyed(),
      )
      .subscribe((reply) => {
        if (!this.reply()) this.targets.set((reply.categoryTargetDetails ?? []).toReversed());
        this.reply.set(reply);
      });
  }

  read(start: Date, end: Date): void {
    this.periods.next({ startDate: start.toISOString(), endDate: end.toISOString() });
  }

  /** The server leaves out what a group doesn't have, all of it where there are no such orders. */
  of(mode: OrderMode): OrderTypeStatistics {
    const group: Partial<OrderTypeStatistics> | undefined = this.reply()?.[groups[mode]];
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
}
