/*
 * Supplies the navigation items of distributors as a stream. A selector joins the user, the store
 * settings and the hidden links into one view, or null while something is missing; the service
 * skips the nulls, picks a fixed list by user type and filters it. The lists are shared constants
 * and stay unchanged, since filtering makes new arrays. The service has to be listed among the
 * providers, as it does not provide itself.
 */
import { inject, Service } from '@angular/core';
import { createSelector, Store } from '@ngrx/store';
import { filter, map, Observable } from 'rxjs';
import { UserType } from '#app/api/security/types';
import { selectAuthFetched, selectUserType } from '#app/core/auth-state/selectors';
import { selectHiddenNavLinks } from '#app/core/features/feature-routes';
import { FeaturesService } from '#app/core/features/features-service';
import { NavigationItem, NavigationService } from '#app/core/navigation/navigation-service';
import { selectStoreSettings } from '#app/core/settings/selectors';

const item = (name: string, link: string, icon = ''): NavigationItem => ({ name, link, icon });
/**
 * Only sets a flag: the item stays in what `getNavigationItems` emits, and whoever draws a menu
 * has to leave it out.
 */
const hidden = (name: string, link: string): NavigationItem => ({ ...item(name, link), hiddenInMenu: true });

const home = item('distributor-home', '/distributor');
const newOrders = item('new-orders', '/distributor/new-orders', 'basket.svg');
const confirmedOrders = item('confirmed-orders', '/distributor/confirmed-orders', 'confirmed-orders.svg');
const catalog = item('my-catalog', '/distributor/catalog', 'orders.svg');
const pricing = hidden('manage-pricing', '/distributor/manage-pricing');

const distributorItems = [
  home,
  hidden('pending-orders', '/distributor/pending-orders'),
  hidden('dispatched-orders', '/distributor/dispatched-orders'),
  hidden('completed-orders', '/distributor/completed-orders'),
  newOrders,
  confirmedOrders,
  catalog,
  pricing,
];
/**
 * Has no pages for pending, dispatched and completed orders, and ends with the report instead.
 */
const itemsWithPerformance = [
  home,
  newOrders,
  confirmedOrders,
  catalog,
  pricing,
  item('performance-report', '/distributor/performance-report', 'performance.svg'),
];
/**
 * Copies `home` to give it an icon, so the other two lists keep theirs without one.
 */
const opcoDistributorItems = [{ ...home, icon: 'new-order-icon.svg' }, newOrders, confirmedOrders];

/**
 * Null until the user is fetched and the settings exist. The user type may still be null after
 * that, which `itemsOf` accepts.
 */
const selectView = createSelector(
  selectAuthFetched,
  selectUserType,
  selectStoreSettings,
  selectHiddenNavLinks,
  (isUserLoaded, userType, storeSettings, hiddenLinks) =>
    isUserLoaded && storeSettings ? { userType, storeSettings, hiddenLinks } : null,
);

/** The pages that distributors may open, once their user and the store settings are loaded. */
@Service({ autoProvided: false })
export class DistributorNavigation extends NavigationService {
  private readonly features = inject(FeaturesService);
  private readonly store = inject(Store);

  /**
   * Two checks remove a link: it is among the hidden ones, or it is the new orders page and the
   * settings don't show it. With empty settings the flag is undefined, so that page is left out.
   */
  getNavigationItems(): Observable<readonly NavigationItem[]> {
    return this.store.select(selectView).pipe(
      filter((view) => view !== null),
      map(({ userType, storeSettings, hiddenLinks }) =>
        this.itemsOf(userType).filter(
          ({ link }) =>
            !hiddenLinks.includes(link) &&
            (link !== newOrders.link || storeSettings.showNewOrdersOnDistributorPortal),
        ),
      ),
    );
  }

  /**
   * The feature is read again for each emitted view, and only for types other than
   * `OpcoDistributor`, whose list is fixed.
   */
  private itemsOf(userType: UserType | null): readonly NavigationItem[] {
    if (userType === UserType.OpcoDistributor) return opcoDistributorItems;
    return this.features.DistributorPerformancePage ? itemsWithPerformance : distributorItems;
  }
}
