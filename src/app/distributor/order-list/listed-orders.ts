import { DestroyRef, inject, linkedSignal, Signal, signal } from '@angular/core';
import { takeUntilDestroyed, toObservable, toSignal } from '@angular/core/rxjs-interop';
import { ofType } from '@ngrx/effects';
import { ActionsSubject, Store } from '@ngrx/store';
import { catchError, EMPTY, map, Observable, of, switchMap, tap } from 'rxjs';
import type {
  DeliveredOrdersStatistics,
  DistributorOrderSearchCriteria,
  DistributorOrderSearchResult,
} from '#app/api/distributor/types';
import type { Order } from '#app/api/orders/types';
import { tonight } from '#app/core/dates/date-reading';
import { Attendance } from '#app/core/inactivity/attendance';
import { selectStoreSettings } from '#app/core/settings/selectors';
import { type PeriodCriteria } from '#app/order-history/index';
import { keepFresh } from '#app/ui/keep-fresh';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { PagedList } from '#app/ui/paged-list/paged-list';
import { portalPaymentRead } from '../order-dialog/payment-news';
import type { PortalOrder } from '../order-dialog/portal-order';
import { portalOrderAnswered } from '../order-dialog/step-news';
import { shownOrder } from '../orders/shown-order';

const pageSize = 50;

/** What the searches of all portals have in common. */
export type PortalCriteria = Omit<
  DistributorOrderSearchCriteria,
  'fulfillmentCenterIds' | 'isExternalOrders'
>;

/** Asks for all orders since this moment, the latest first. */
export const ordersSince = (start: Date): PortalCriteria => ({
  startDate: start.toISOString(),
  endDate: tonight().toISOString(),
  statuses: [],
  sort: 'CreatedDate:desc',
  isBonusPointsOrder: null,
  isOpcoOrder: false,
  pageNumber: 1,
  pageSize,
});

/** The orders on the page of a portal, and what becomes of them. The page provides it, and begins with `restart`. */
export abstract class ListedOrders<Criteria extends PortalCriteria> {
  private readonly attendance = inject(Attendance);
  private readonly destroyRef = inject(DestroyRef);
  private readonly modalService = inject(ModalService);
  private readonly settings = inject(Store).selectSignal(selectStoreSettings);
  private readonly counted = signal<PeriodCriteria | null>(null);
  private readonly freshness = keepFresh(
    () => this.renew(),
    () => this.isHeld(),
  );

  private readonly usual = linkedSignal(() => this.usualNow());
  readonly criteria = linkedSignal(() => this.usual());
  readonly list = new PagedList<Order>(
    pageSize,
    (pageNumber) => this.load(pageNumber),
    ({ id }) => id,
  );
  /** Codes of the statuses that there are to filter by. */
  readonly statuses = signal<readonly string[]>([]);
  /** What somebody is about to do stands for the orders that he has seen, so no others may join them. */
  isHeld: () => boolean = () => false;
  /** Whether the page tells what has been delivered in the period. */
  readonly hasFigures: Signal<boolean> = signal(false);
  /** What has been delivered, counted anew with each new list and each change of an order; null where nobody could. */
  readonly delivered = toSignal(
    toObservable(this.counted).pipe(
      switchMap((period) =>
        period && this.hasFigures() ? this.count(period).pipe(catchError(() => of(null))) : EMPTY,
      ),
    ),
  );

  constructor() {
    inject(ActionsSubject)
      .pipe(ofType(portalOrderAnswered), takeUntilDestroyed())
      .subscribe(({ payload }) => this.follow(payload.order));
    inject(ActionsSubject)
      .pipe(ofType(portalPaymentRead), takeUntilDestroyed())
      .subscribe(({ payload: { id, payment } }) => {
        const row = this.list.rows().find((order) => order.id === id);
        if (row) this.list.replace({ ...row, ...payment });
      });
    this.destroyRef.onDestroy(() => {
      this.list.stop();
      this.modalService.toggleModal(ModalId.distributorOrder, false);
    });
  }

  /** What the page begins with, and comes back to when all filters are cleared. */
  get first(): Criteria {
    return this.usual();
  }

  protected abstract usualNow(): Criteria;
  protected abstract ask(criteria: Criteria): Observable<DistributorOrderSearchResult>;
  /** Whether an order that was changed in its dialog stays on the list. */
  protected abstract keeps(order: Order): boolean;
  protected count(_: PeriodCriteria): Observable<DeliveredOrdersStatistics> {
    return EMPTY;
  }

  search(criteria: Criteria): void {
    this.criteria.set(criteria);
    this.restart();
  }

  restart(): void {
    // What was asked of the server may be answered after the page has been left.
    if (this.destroyRef.destroyed) return;
    this.beginAnew();
    this.list.restart();
  }

  async open(opened: PortalOrder): Promise<void> {
    await this.modalService.ask(ModalId.distributorOrder, opened);
  }

  /** Reads the list anew. Its rows stay until the new ones are here. */
  renew(): void {
    this.beginAnew();
    this.list.renew();
  }

  /** An order that the list lacks may have come to it by the very step that was answered. */
  protected follow(order: Order | null): void {
    if (!order) return this.restart();
    const isListed = this.list.rows().some(({ id }) => id === order.id);
    if (this.keeps(order)) this.list.replace(order);
    else this.list.remove(order);
    if (isListed || this.isHeld()) this.countAnew();
    else this.renewBehind();
  }

  /** Covers nothing: whoever has asked for a step has gone on by now. */
  protected renewBehind(): void {
    this.attendance.readUnasked(() => this.renew());
  }

  private beginAnew(): void {
    this.freshness.noteRead();
    this.keepUp();
    this.countAnew();
  }

  private countAnew(): void {
    const { startDate, endDate } = this.criteria();
    this.counted.set({ startDate, endDate });
  }

  /** A page may stay open overnight. A period that nobody has chosen goes on with the time. */
  private keepUp(): void {
    const criteria = this.criteria();
    const before = this.usual();
    const { startDate, endDate } = this.usualNow();
    const isUsual = criteria.startDate === before.startDate && criteria.endDate === before.endDate;
    this.usual.set({ ...before, startDate, endDate });
    this.criteria.set(isUsual ? { ...criteria, startDate, endDate } : criteria);
  }

  private load(pageNumber: number) {
    // Figures that have failed are asked for again with the next page of orders.
    if (this.delivered() === null) this.countAnew();
    return this.ask({ ...this.criteria(), pageNumber }).pipe(
      tap(({ statuses }) => this.statuses.set(statuses)),
      map(({ orders, totalCount }) => ({
        rows: orders.map((order) => shownOrder(order, this.settings())),
        totalCount,
      })),
    );
  }
}
