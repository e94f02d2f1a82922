import { computed, inject, Injectable } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { Store } from '@ngrx/store';
import {
  catchError,
  EMPTY,
  filter,
  from,
  map,
  mergeMap,
  Observable,
  reduce,
  switchMap,
  takeWhile,
  throwError,
} from 'rxjs';
import { KavApiDistributorsService } from '#app/api/distributor/client';
import type {
  DeliveredOrdersStatistics,
  DistributorOrderExportCriteria,
  DistributorOrderSearchCriteria,
  DistributorOrderSearchResult,
} from '#app/api/distributor/types';
import { isRefused } from '#app/api/lost-answer';
import { type Order, OrderStatus } from '#app/api/orders/types';
import { UserType } from '#app/api/security/types';
import { selectUserType } from '#app/core/auth-state/selectors';
import { FeaturesService } from '#app/core/features/features-service';
import { selectSettingsData, selectStoreSettings } from '#app/core/settings/selectors';
import { firstTruthy } from '#app/core/store/operators';
import type { PeriodCriteria } from '#app/order-history/index';
import { allPages } from '#app/ui/paged-list/all-pages';
import type { PortalOrder } from '../order-dialog/portal-order';
import { ListedOrders, ordersSince } from '../order-list/listed-orders';
import { firstPeriod } from './first-period';
import { type DistributorPageType, orderPages } from './order-pages';
import type { OrderStage } from './portal-exports';
import { shownOrder } from './shown-order';

/** A file holds the whole list. */
const withoutPages = ({
  isExternalOrders: _,
  pageNumber: __,
  pageSize: ___,
  ...filters
}: DistributorOrderSearchCriteria): DistributorOrderExportCriteria => filters;

/** The orders on one of a distributor's pages. */
@Injectable()
export class DistributorOrders extends ListedOrders<DistributorOrderSearchCriteria> {
  private readonly distributorsApi = inject(KavApiDistributorsService);
  private readonly features = inject(FeaturesService);
  private readonly store = inject(Store);
  private readonly appSettings = this.store.selectSignal(selectSettingsData);
  private readonly userType = this.store.selectSignal(selectUserType);
  private readonly pageType = inject(ActivatedRoute).snapshot.data['pageType'] as DistributorPageType;

  private readonly storeSettings = this.store.selectSignal(selectStoreSettings);
  private readonly pendingAfter = this.storeSettings()?.newOrdersAgeThresholdForDistributorPortal;

  readonly page = orderPages[this.pageType];
  /** The orders of this page wait for the distributor's answer. */
  readonly areNew = this.page.stage === 'new';
  readonly hasChangeable = this.areNew;
  /** Whether the page tells how much has been delivered. */
  override readonly hasFigures = computed(
    () =>
      !this.areNew &&
      this.features.DeliveredOrdersStatisticsForDistributor &&
      !this.appSettings().hideMyOrderStatics,
  );
  /** This user looks after the orders that outlets have paid in points. */
  readonly isOpco = computed(() => this.userType() === UserType.OpcoDistributor);
  readonly canManage = computed(
    () =>
      this.userType() === UserType.SubDistributor ||
      (this.userType() === UserType.Distributor &&
        this.features.ManageOrdersOnDistributorPortalByDistributor),
  );

  /** The whole list, as it is filtered now. */
  readonly forExport = computed(() => withoutPages(this.asRequest(this.criteria())));

  openOrder(order: Order): Promise<void> {
    return this.open(this.opened(order, this.page.stage, this.asRequest(this.criteria())));
  }

  /**
   * Looks through all lists: an order moves on, and what was told of it stays. Null where none has it. Whoever asks on
   * the phone may name only the end of the number, and means the latest order that ends so.
   */
  find(number: string): Observable<PortalOrder | null> {
    const usual = firstPeriod(this.pageType);
    const chosen = this.criteria();
    // The order may stand on a page to come of a list that reaches further back.
    const { startDate } = chosen.startDate < usual.startDate ? chosen : usual;
    const criteria = this.asRequest({ ...this.usualNow(), ...usual, startDate });
    const end = number.toLowerCase();
    const isWhole = (order: Order) => order.number.toLowerCase() === end;
    const stages = new Set(Object.values(orderPages).map(({ stage }) => stage));
    return from(stages).pipe(
      mergeMap((stage) =>
        allPages(criteria.pageSize, (pageNumber) => this.read(stage, { ...criteria, pageNumber })).pipe(
          mergeMap(({ orders }) => orders),
          filter((order) => order.number.toLowerCase().endsWith(end)),
          map((order) => this.opened(shownOrder(order, this.storeSettings()), stage, criteria)),
          // Some may not see all lists. What was not answered may have the order.
          catchError((error: unknown) => (isRefused(error) ? EMPTY : throwError(() => error))),
        ),
      ),
      takeWhile(({ order }) => !isWhole(order), true),
      reduce<PortalOrder, PortalOrder | null>(
        (latest, found) =>
          !latest || isWhole(found.order) || found.order.createdDate > latest.order.createdDate
            ? found
            : latest,
        null,
      ),
    );
  }

  protected usualNow(): DistributorOrderSearchCriteria {
    return {
      ...ordersSince(new Date()),
      ...firstPeriod(this.pageType, this.pendingAfter),
      fulfillmentCenterIds: null,
      isExternalOrders: false,
    };
  }

  protected ask(criteria: DistributorOrderSearchCriteria): Observable<DistributorOrderSearchResult> {
    // After a reload the page may be there before its user.
    return this.store.select(selectUserType).pipe(
      firstTruthy(),
      switchMap(() => this.read(this.page.stage, this.asRequest(criteria))),
    );
  }

  /** Once it is confirmed, an order is no new one any more. */
  protected keeps({ extendedStatus, status }: Order): boolean {
    const { statuses } = this.criteria();
    const listed = statuses.length ? statuses : this.statuses();
    const isDealtWith = this.areNew && status === OrderStatus.Confirmed;
    return !isDealtWith && listed.includes(extendedStatus);
  }

  protected override count(period: PeriodCriteria): Observable<DeliveredOrdersStatistics> {
    return this.distributorsApi.getDeliveredOrdersStatistics(period);
  }

  private opened(order: Order, stage: OrderStage, criteria: DistributorOrderSearchCriteria): PortalOrder {
    const canManage = this.canManage();
    return {
      order,
      useNewOrders: stage === 'new',
      canManage,
      canManageItems: canManage && stage === 'new',
      isOpcoDistributorMode: this.isOpco(),
      isExternalPlatformSelected: criteria.isExternalOrders,
      list: { stage, criteria: withoutPages(criteria) },
    };
  }

  private read(
    stage: OrderStage,
    criteria: DistributorOrderSearchCriteria,
  ): Observable<DistributorOrderSearchResult> {
    switch (stage) {
      case 'new':
        return this.distributorsApi.searchNewOrders(criteria);
      case 'confirmed':
        return this.distributorsApi.searchConfirmedOrders(criteria);
      case 'dispatched':
        return this.distributorsApi.searchDispatchedOrders(criteria);
      case 'completed':
        return this.distributorsApi.searchCompletedOrders(criteria);
    }
  }

  private asRequest(criteria: DistributorOrderSearchCriteria): DistributorOrderSearchCriteria {
    const handlesAny = this.features.OpcoDistributorHandlesAnyBonusOrders;
    return {
      ...criteria,
      isBonusPointsOrder: this.isOpco() || null,
      isOpcoOrder: this.isOpco() && (handlesAny ? null : true),
    };
  }
}
