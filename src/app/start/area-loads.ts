import { inject, Service } from '@angular/core';
import { Action, Store } from '@ngrx/store';
import { take } from 'rxjs';
import { type CurrentUser, UserType } from '#app/api/security/types';
import { SecurityService } from '#app/auth/index';
import {
  cartDataGetPending,
  offlineCatalogPending,
  offlineCatalogPendingFromDepot,
} from '#app/catalog/index';
import { selectUserType } from '#app/core/auth-state/selectors';
import { StorageKey } from '#app/core/config/storage-key';
import { FeaturesService } from '#app/core/features/features-service';
import { settingsStorePending } from '#app/core/settings/actions';
import { isOutletUser } from '#app/core/session/sides';
import { selectStoreSettings } from '#app/core/settings/selectors';
import { firstTruthy } from '#app/core/store/operators';
import {
  insightsPending,
  insightsPendingFromDepot,
  promotionsPending,
  promotionsPendingFromDepot,
  widgetsPending,
} from '#app/marketing/index';
import { CurrentDepot, selectDepotId, selectWarehousesFetched, warehousesPending } from '#app/depots/index';
import { arePreviousOrdersDue, ordersLastPending, ordersPreviousPending } from '#app/order-history/index';
import {
  ArbitraryNotificationService,
  notificationsPending,
  notificationsSetLastRead,
  notificationsSetPopupShown,
} from '#app/notifications/index';
import { tutorialsPending } from '#app/layout/index';
import { loyaltyPending, LoyaltyService } from '#app/loyalty/index';
import { OfflineWork } from './offline-work';

/** The loads of the feature areas for a signed-in user. They run side by side. */
@Service()
export class AreaLoads {
  private readonly arbitraryNotificationService = inject(ArbitraryNotificationService);
  private readonly currentDepot = inject(CurrentDepot);
  private readonly featuresService = inject(FeaturesService);
  private readonly loyaltyService = inject(LoyaltyService);
  private readonly offlineWork = inject(OfflineWork);
  private readonly securityService = inject(SecurityService);
  private readonly store = inject(Store);
  private readonly userType = this.store.selectSignal(selectUserType);
  private readonly depotId = this.store.selectSignal(selectDepotId);
  private readonly settings = this.store.selectSignal(selectStoreSettings);

  /** What does not need the store settings. */
  begin({ userType }: CurrentUser): void {
    const side = sideOf(userType);
    this.dispatch(
      // The home page waits for it.
      side === UserType.Customer && ordersLastPending(),
      widgetsPending(),
      notificationsSetPopupShown(false),
      notificationsSetLastRead(false),
    );
    if (userType !== UserType.SubDistributor) return;
    localStorage.setItem(StorageKey.subDistributorMode, side);
    this.securityService.setSubDistrType(side.toLowerCase()).subscribe({
      error: () => console.warn('The server has not heard in which mode the user works'),
    });
  }

  load({ userType }: CurrentUser): void {
    this.dispatch(tutorialsPending());
    const side = sideOf(userType);
    if (side === UserType.Customer) this.getCustomerData();
    if (side === UserType.Distributor) this.getDistributorData();
    this.arbitraryNotificationService.subscribeToArbitraryNotificationPush();
  }

  private getCustomerData(): void {
    // First of all: loads that name a depot wait for the new list, and must not take one of the last.
    this.getDistributorData();
    this.dispatch(
      this.wantsPromotions() && promotionsPending(),
      cartDataGetPending(),
      arePreviousOrdersDue() && ordersPreviousPending(),
    );
    this.offlineWork.handOver();
    if (this.featuresService.Insights) {
      this.store
        .select(selectWarehousesFetched)
        .pipe(firstTruthy())
        .subscribe(() => this.dispatch(insightsPending()));
    }
    this.loyaltyService
      .loyaltyBalanceEnable()
      .pipe(take(1))
      .subscribe((isOn) => this.dispatch(isOn && loyaltyPending()));
  }

  private getDistributorData(): void {
    this.dispatch(notificationsPending(), warehousesPending());
  }

  toOnline(): void {
    const userType = this.userType();
    if (userType && !isOutletUser(userType)) {
      if (sideOf(userType) === UserType.Distributor) this.getDistributorData();
      return;
    }
    const wantsPromotions = this.wantsPromotions();
    if (!this.featuresService.StoreIsRequiredForOutlet) {
      const id = this.depotId();
      // The cart of this device must reach the server all the same.
      if (!id) return this.offlineWork.bringCart();
      this.currentDepot.renewCookies();
      this.dispatch(
        this.featuresService.Insights && insightsPendingFromDepot(id),
        wantsPromotions && promotionsPendingFromDepot(id),
        offlineCatalogPendingFromDepot(id),
      );
    }
    this.dispatch(
      this.featuresService.StoreIsRequiredForOutlet && offlineCatalogPending(),
      settingsStorePending(),
      tutorialsPending(),
      wantsPromotions && promotionsPending(),
      ordersLastPending(),
      arePreviousOrdersDue() && ordersPreviousPending(),
    );
    this.getDistributorData();
    this.offlineWork.bringCart();
  }

  private wantsPromotions(): boolean {
    return this.settings()?.notificationForPromotionAndInsights ?? false;
  }

  private dispatch(...actions: (Action | false | null | undefined)[]): void {
    for (const action of actions) if (action) this.store.dispatch(action);
  }
}

/** Sub-distributors work on one of two sides. */
const sideOf = (userType: UserType): string =>
  userType === UserType.SubDistributor
    ? (localStorage.getItem(StorageKey.subDistributorMode) ?? UserType.Distributor)
    : userType;
