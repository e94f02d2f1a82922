import { computed, inject, Injectable } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { Store } from '@ngrx/store';
import { Observable, switchMap } from 'rxjs';
import { KavApiDistributorsService } from '#app/api/distributor/client';
import type {
  DeliveredOrdersStatistics,
  DistributorOrderExportCriteria,
  DistributorOrderSearchCriteria,
  DistributorOrderSearchResult,
} from '#app/api/distributor/types';
import { type Order, OrderStatus } from '#app/api/orders/types';
import { UserType } from '#app/api/security/types';
import { selectUserType } from '#app/core/auth-state/selectors';
import { FeaturesService } from '#app/core/features/features-service';
import { selectSettingsData, selectStoreSettings } from '#app/core/settings/selectors';
import { firstTruthy } from '#app/core/store/operators';
import { StoreService } from '#app/core/store/store-service';
import type { PeriodCriteria } from '#app/order-history/index';
import { ListedOrders, ordersSince } from '../order-list/listed-orders';
import { firstPeriod } from './first-period';
import { type DistributorPageType, orderPages } from './order-pages';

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

  private readonly pendingAfter =
    inject(StoreService).getSelector(selectStoreSettings)?.newOrdersAgeThresholdForDistributorPortal;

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
  /** Looks after the orders that outlets have paid in points. */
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
    const canManage = this.canManage();
    return this.open({
      order,
      useNewOrders: this.areNew,
      canManage,
      canManageItems: canManage && this.areNew,
      isOpcoDistributorMode: this.isOpco(),
      isExternalPlatformSelected: this.criteria().isExternalOrders,
      list: { stage: this.page.stage, criteria: this.forExport() },
    });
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
      switchMap(() => this.find(this.asRequest(criteria))),
    );
  }

  /** Confirmed orders leave every list: the distributor has dealt with them. */
  protected keeps({ extendedStatus, status }: Order): boolean {
    const { statuses } = this.criteria();
    const listed = statuses.length ? statuses : this.statuses();
    return status !== OrderStatus.Confirmed && listed.includes(extendedStatus);
  }

  protected override count(period: PeriodCriteria): Observable<DeliveredOrdersStatistics> {
    return this.distributorsApi.getDeliveredOrdersStatistics(period);
  }

  private find(criteria: DistributorOrderSearchCriteria): Observable<DistributorOrderSearchResult> {
    switch (this.page.stage) {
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
