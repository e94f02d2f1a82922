import { inject, Service } from '@angular/core';
import { createSelector, Store } from '@ngrx/store';
import { first, Observable, of } from 'rxjs';
import { UserType } from '#app/api/security/types';
import { selectUserType } from '#app/core/auth-state/selectors';
import { FeaturesService } from '#app/core/features/features-service';
import { selectStoreSettings } from '#app/core/settings/selectors';
import { selectCanRegisterOutlets } from '#app/layout/index';

const selectSells = createSelector(
  selectUserType,
  (type) => type === UserType.Distributor || type === UserType.SubDistributor,
);

/** Says which tiles of the home pages this user sees. */
@Service()
export class TileRules {
  private readonly store = inject(Store);
  private readonly features = inject(FeaturesService);

  isShown(type = ''): Observable<boolean> {
    switch (type) {
      case 'SelfRegistration':
        return this.store.select(selectCanRegisterOutlets).pipe(first());
      case 'PayOnDelivery':
        return this.storeSetting('showPayNowOnHomePage');
      case 'NewOrders':
        return this.storeSetting('showNewOrdersOnDistributorPortal');
      case 'ConfirmedOrders':
        return of(this.features.ConfirmedOrdersPageForDistributor);
      case 'ProductsCatalog':
        return this.store.select(selectSells).pipe(first());
      default:
        return of(true);
    }
  }

  private storeSetting(name: 'showNewOrdersOnDistributorPortal' | 'showPayNowOnHomePage') {
    const selectSetting = createSelector(
      selectStoreSettings,
      (settings) => settings && Boolean(settings[name]),
    );
    return this.store.select(selectSetting).pipe(first((isOn) => isOn !== undefined));
  }
}
