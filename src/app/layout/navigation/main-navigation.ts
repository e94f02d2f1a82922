/*
 * Decides which main pages a user gets. A selector gathers the user, the settings, the hidden
 * links and the network state; for each such set the service takes the full list for the user type
 * and then keeps the pages that `isOpen` allows. The full list is also available by itself, for
 * callers that need closed pages too. Nothing is emitted before both user and settings are there.
 */
import { inject, Service } from '@angular/core';
import { createSelector, Store } from '@ngrx/store';
import { filter, map, Observable } from 'rxjs';
import { UserType } from '#app/api/security/types';
import { selectAuthUser } from '#app/core/auth-state/selectors';
import { OPCO_CONFIGURATION } from '#app/core/config/opco-configuration';
import { injectCountryRules } from '#app/core/country/inject-country-rules';
import { selectHiddenNavLinks } from '#app/core/features/feature-routes';
import { FeaturesService } from '#app/core/features/features-service';
import { NavigationItem, NavigationService } from '#app/core/navigation/navigation-service';
import { selectOnline, selectStoreSettings } from '#app/core/settings/selectors';
import * as items from './navigation-items';
import { Permissions } from '#app/core/session/permissions';
import { isOnCustomerSide } from '#app/core/session/sides';

/**
 * These are names of items, not links, so they must match the names that the page table gives,
 * such as 'contact-us' for '/feedback'.
 */
const onlineOnly = ['performance', 'order-templates', 'contact-us', 'rewards'];

const selectCircumstances = createSelector(
  selectAuthUser,
  selectStoreSettings,
  selectHiddenNavLinks,
  selectOnline,
  (user, settings, hiddenLinks, isOnline) =>
    user && settings ? { user, settings, hiddenLinks, isOnline } : null,
);
/**
 * Derived from the selector, so a value added there reaches `isOpen` without a second declaration.
 */
type Circumstances = NonNullable<ReturnType<typeof selectCircumstances>>;

/** Knows the pages that each type of user and each country has, and which of them are open now. */
@Service()
export class MainNavigation extends NavigationService {
  private readonly configuration = inject(OPCO_CONFIGURATION);
  private readonly featuresService = inject(FeaturesService);
  private readonly permissions = inject(Permissions);
  private readonly rules = injectCountryRules();
  private readonly store = inject(Store);

  getNavigationItems(): Observable<readonly NavigationItem[]> {
    return this.store.select(selectCircumstances).pipe(
      filter((now) => now !== null),
      map((now) =>
        this.getAvailableNavigationItemsByUserType(now.user.userType).filter((item) =>
          this.isOpen(item, now),
        ),
      ),
    );
  }

  /** Closed pages included. */
  getAvailableNavigationItemsByUserType(userType: UserType | null): readonly NavigationItem[] {
    const { useCustomNav } = this.configuration.options;
    // The custom list lacks the promotions and has the account view before the contact page.
    const ownCustomerItems = useCustomNav ? items.customCustomerItems : items.customerItems;
    const distributorItems = this.featuresService.DistributorPerformancePage
      ? items.distributorItemsWithPerformance
      : items.distributorItems;
    switch (userType) {
      case UserType.Distributor:
        return distributorItems;
      case UserType.SubDistributor:
        // The side is asked for at each call and is not part of `selectCircumstances`.
        return isOnCustomerSide() ? ownCustomerItems : distributorItems;
      case UserType.OpcoDistributor:
        return items.opcoDistributorItems;
      case UserType.VanSalesMan:
        return items.vanSalesItems;
      case UserType.SalesRepresentative:
        // They have one page, and the logo leads to it.
        return [];
      // Customers land here, and so does a null user type. A menu set for the country wins over
      // `useCustomNav`.
      default:
        return this.rules.menu ? items.customerMenus[this.rules.menu] : ownCustomerItems;
    }
  }

  private isOpen({ name, link }: NavigationItem, now: Circumstances): boolean {
    // A user without a contact gets no outlet and an empty list, so the rules below need no checks
    // of their own.
    const { outlet, outlets = [], isParentContact } = now.user.contact ?? {};
    // Comes before the rules for single pages, so none of them can reopen a hidden page or one
    // that needs the network.
    if (now.hiddenLinks.includes(link) || (!now.isOnline && onlineOnly.includes(name))) return false;
    switch (link) {
      case '/distributor/new-orders':
        return Boolean(now.settings.showNewOrdersOnDistributorPortal);
      case '/order-suggestions':
        return Boolean(now.settings.orderSuggestion);
      case '/group-account-orders':
      case '/order-summary':
        // Two outlets open both pages, one outlet does not, and a parent contact never sees them,
        // however many outlets it has.
        return !isParentContact && outlets.length > 1;
      case '/promotions':
        return !this.rules.hidesPromotionsInMenu;
      case '/billing-document':
        return this.permissions.maySeePrices();
      case '/performance/promotion-tracking':
        return this.featuresService.EnableOffInvoicePerformanceTracking;
      case '/rewards':
        // The outlet has to be checked by itself: without one, `!outlet?.isLoyaltyDisabled` would
        // be true and the page would open.
        return this.featuresService.LoyaltyProgram && Boolean(outlet) && !outlet?.isLoyaltyDisabled;
      default:
        // A link without a rule is open, so a new page with a condition needs its own case.
        return true;
    }
  }
}
