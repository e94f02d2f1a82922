/*
 * Builds the menus as constant lists, one for each type of user or country variant. Each item
 * comes from the page table by its path, and shared groups keep the order alike across the
 * customer menus. The lists are made once when the module loads and include pages that may be
 * closed; `MainNavigation` picks one and filters it.
 */
import type { CountryRules } from '#app/core/country/country-rules';
import { NavigationItem } from '#app/core/navigation/navigation-service';
import { PageFacts, PagePath, pages } from '#app/core/navigation/pages';
import { isOpenOffline } from '#app/core/settings/app-mode';

/**
 * A page without `menu` keeps the empty name and icon, as spreading undefined adds nothing. `link`
 * and `needsNetwork` come last, so the table can't override them.
 */
const entry = (link: PagePath): NavigationItem => {
  const { menu }: PageFacts = pages[link];
  return { name: '', icon: '', ...menu, link, needsNetwork: !isOpenOffline(link) };
};
/**
 * `map` also passes the index, so `entry` must not gain a second parameter without a wrapper here.
 */
const entries = (...links: PagePath[]): readonly NavigationItem[] => links.map(entry);

const orders = entries('/brands', '/orders', '/group-account-orders');
const tools = entries('/rewards', '/order-templates', '/performance', '/trends');
const summary = entry('/order-summary');
const promotions = entry('/promotions');
const contactUs = entry('/feedback');

export const customerItems = [...orders, summary, promotions, ...tools, contactUs];
/**
 * Differs from `customerItems` in two places: no promotions, and the account view before the
 * contact page.
 */
export const customCustomerItems = [...orders, summary, ...tools, entry('/account-view'), contactUs];

/** What some countries have in place of `customerItems`. */
export const customerMenus: Record<NonNullable<CountryRules['menu']>, readonly NavigationItem[]> = {
  withSuggestions: [...orders, ...tools, entry('/order-suggestions'), contactUs],
  withPromotionTracking: [
    ...orders,
    summary,
    promotions,
    entry('/performance/promotion-tracking'),
    ...tools,
    contactUs,
  ],
  withBills: entries(
    '/brands',
    '/orders',
    '/order-templates',
    '/billing-document',
    '/trends',
    '/performance',
    '/feedback',
  ),
};

/**
 * The order here is the order in the menu, as the filters that follow don't sort.
 */
export const distributorItems = entries(
  '/distributor',
  '/distributor/pending-orders',
  '/distributor/dispatched-orders',
  '/distributor/completed-orders',
  '/distributor/new-orders',
  '/distributor/confirmed-orders',
  '/distributor/catalog',
  '/distributor/manage-pricing',
);
export const distributorItemsWithPerformance = entries(
  '/distributor',
  '/distributor/new-orders',
  '/distributor/confirmed-orders',
  '/distributor/catalog',
  '/distributor/manage-pricing',
  '/distributor/performance-report',
);
export const opcoDistributorItems = entries(
  '/distributor',
  '/distributor/new-orders',
  '/distributor/confirmed-orders',
);
export const vanSalesItems = entries('/vsm');
