/*
 * Decides for each type of tile whether the present user sees it, from permissions, store
 * settings, features and the type of user. The store values are signals read at each call, so a
 * template that calls isShown follows their changes.
 */
import { inject, Service } from '@angular/core';
import { Store } from '@ngrx/store';
import { UserType } from '#app/api/security/types';
import { selectUserType } from '#app/core/auth-state/selectors';
import { FeaturesService } from '#app/core/features/features-service';
import { selectStoreSettings } from '#app/core/settings/selectors';
import { selectCanRegisterOutlets } from '#app/layout/index';

/** Says which tiles of the home pages this user sees. */
@Service()
export class TileRules {
  private readonly store = inject(Store);
  private readonly features = inject(FeaturesService);
  private readonly canRegisterOutlets = this.store.selectSignal(selectCanRegisterOutlets);
  private readonly storeSettings = this.store.selectSignal(selectStoreSettings);
  private readonly userType = this.store.selectSignal(selectUserType);

  isShown(type = ''): boolean {
    switch (type) {
      case 'SelfRegistration':
        return this.canRegisterOutlets();
      case 'PayOnDelivery':
        // Without store settings this is false, so the tile stays hidden until they are there.
        return Boolean(this.storeSettings()?.showPayNowOnHomePage);
      case 'NewOrders':
        return Boolean(this.storeSettings()?.showNewOrdersOnDistributorPortal);
      case 'ConfirmedOrders':
        return this.features.ConfirmedOrdersPageForDistributor;
      case 'ProductsCatalog':
        return this.userType() === UserType.Distributor || this.userType() === UserType.SubDistributor;
      default:
        // Unknown types and tiles without a type are shown, so a tile that needs a condition must
        // get a case above.
        return true;
    }
  }
}
