import { createSelector } from '@ngrx/store';
import { FeatureName } from '#app/core/config/feature-name';
import { selectFeatures } from '#app/core/settings/selectors';

interface FeatureRoute {
  name: FeatureName;
  url: string;
  /** Where a navigation goes while the feature is off. */
  redirect: string;
  /** The link stays in the navigation while the feature is off. */
  showNavLink: boolean;
  requiredNames?: FeatureName[];
}

const closed = (name: FeatureName, url: string): FeatureRoute => ({
  name,
  url,
  redirect: '/',
  showNavLink: false,
});

export const featureRoutes: readonly FeatureRoute[] = [
  closed(FeatureName.Insights, '/trends'),
  { name: FeatureName.BrandsPage, url: '/brands', redirect: '/brands/all', showNavLink: true },
  closed(FeatureName.OrderTemplates, '/order-templates'),
  closed(FeatureName.LoyaltyProgram, '/rewards'),
  closed(FeatureName.LoyaltyProgram, '/rewards/shop'),
  closed(FeatureName.LoyaltyProgram, '/rewards/mechanics'),
  closed(FeatureName.LoyaltyProgram, '/rewards/history'),
  closed(FeatureName.PerformancePage, '/performance'),
  closed(FeatureName.ConfirmedOrdersPageForDistributor, '/distributor/confirmed-orders'),
  closed(FeatureName.OrdersPageForGroupAccount, '/group-account-orders'),
  closed(FeatureName.OrdersStatisticsForGroupAccount, '/order-summary'),
  closed(FeatureName.DashboardHomePage, '/ordering'),
  { ...closed(FeatureName.EnableViewAllCoupons, '/vouchers'), requiredNames: [FeatureName.Coupons] },
];

/** Only a feature that the server lists as off closes its routes; one that it does not list leaves them open. */
const selectInactiveNames = createSelector(selectFeatures, (features) =>
  features.filter((feature) => !feature.isActive).map((feature) => feature.name),
);

export const selectFeatureRedirects = createSelector(selectInactiveNames, (inactive) =>
  inactive.flatMap((name) =>
    featureRoutes
      .filter((route) => route.name === name || route.requiredNames?.some((required) => required === name))
      .map(({ url, redirect }) => ({ url, redirect })),
  ),
);

export const selectHiddenNavLinks = createSelector(selectInactiveNames, (inactive) =>
  inactive.flatMap((name) =>
    featureRoutes.filter((route) => route.name === name && !route.showNavLink).map((route) => route.url),
  ),
);
