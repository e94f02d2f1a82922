/*
 * Gathers in one table, keyed by address, what the client says of its pages elsewhere: their menu
 * entry, the feature that can close them and their breadcrumbs. A trail is a function, worked out
 * from the `Place` it is given and not when the table is loaded. The order of the entries matters,
 * for the first fitting trail holds: '/promotions/history' has to stand before '/promotions'.
 * `allPages` hands out the same entries as a list in that order, and `portalPageOf` finds the
 * entry for an address in the distributors' portal.
 */
import { FeatureName } from '#app/core/config/feature-name';
import { pathOf } from '#app/core/routing/path-of';
import {
  checkoutTrail,
  crumb,
  performanceTrail,
  Place,
  registrationTrail,
  thankYouTrail,
  titled,
  toCart,
  toCatalogue,
  TrailItem,
} from './trail-items';

/**
 * Each part may be missing without the others: '/cart' has only a trail, '/orders' only a menu
 * entry, '/ordering' only a feature.
 */
export interface PageFacts {
  /** Its entry in the menus of those who have it (`layout/navigation`). The name is also that of its text. */
  menu?: { name: string; icon?: string; hiddenInMenu?: boolean };
  /** The page is closed while the server lists this feature, or one that it needs, as off. */
  feature?: {
    name: FeatureName;
    needs?: FeatureName;
    /** Where a navigation goes then, if not home. */
    redirect?: string;
    /** The menu goes on showing it. */
    showNavLink?: boolean;
  };
  /** What stands between home and the page in its breadcrumbs, and in those of the pages below it. */
  trail?: (place: Place) => TrailItem[];
}

const hidden = (name: string) => ({ name, hiddenInMenu: true });
/**
 * Shared by the four rewards pages of the table, so that they close together.
 */
const loyalty = { name: FeatureName.LoyaltyProgram };
/**
 * Serves both as the label to compare with and as the title shown, so the two can't drift apart.
 */
const confirmDelivery = 'shared.breadcrumbs.confirm-delivery';
/** Pages of the rewards area add what they lie in. */
const rewardPages = ['shop', 'mechanics', 'history', 'voucher'];

/** What the client says of a page outside of it. Of two trails that fit an address the first one holds. */
export const pages = {
  '/warehouses': { trail: () => [crumb('warehouses')] },
  '/self-registration': { trail: registrationTrail },
  '/customer-self-registration': { trail: registrationTrail },
  '/create-account': { trail: registrationTrail },
  '/ordering': { feature: { name: FeatureName.DashboardHomePage } },
  '/brands': {
    menu: { name: 'new-order', icon: 'new-order-icon' },
    feature: { name: FeatureName.BrandsPage, redirect: '/brands/all', showNavLink: true },
    // This is the shared array itself, not a copy: whoever changed the result would change the
    // trail of '/order-upload-template' too.
    trail: () => toCatalogue,
  },
  '/order-upload-template': {
    trail: () => [...toCatalogue, crumb('mass-order-upload', '/order-upload-template')],
  },
  '/kegs-catalog': { trail: () => [crumb('kegs-catalog')] },
  '/kegs-history': { trail: () => [titled('shared.kegs-sidebar.kegHistory', '/kegs-history')] },
  '/open-invoices-history': {
    trail: () => [titled('shared.desktop-menu.open-invoices', '/open-invoices-history')],
  },
  '/billing-document': {
    menu: { name: 'billing-document', icon: 'billing-document' },
    trail: () => [crumb('billing-document')],
  },
  '/promotions/history': { trail: () => [crumb('promotion-history', '/promotions/history')] },
  '/promotions': { menu: { name: 'promotions', icon: 'promotions' }, trail: () => [crumb('promotions')] },
  '/trends': {
    menu: { name: 'trends', icon: 'news' },
    feature: { name: FeatureName.Insights },
    trail: ({ label, isWide, last }) => {
      if (last === 'trends') return [crumb('trends')];
      // Below the list there are two items in either case. With a label, `isWide` and '42' as
      // `last`, the second leads to '/trends/42'; otherwise 'trends' takes its place.
      return [crumb('trends'), isWide && label ? titled(label, `/trends/${last}`) : crumb('trends')];
    },
  },
  '/parent-account-management': {
    trail: ({ isWide }) => [
      ...(isWide ? [crumb('profile')] : []),
      crumb('manage-child-accounts', '/parent-account-management'),
    ],
  },
  '/profile': { trail: () => [crumb('profile')] },
  '/cart': { trail: () => toCart },
  '/empties': { trail: () => [...toCart, crumb('empties')] },
  '/thank-you': { trail: thankYouTrail },
  '/thank-you-page': { trail: thankYouTrail },
  '/retry-payment': { trail: ({ last }) => [crumb('newcheckout', `/retry-payment/${last}`)] },
  '/checkout': { trail: checkoutTrail },
  '/orders': { menu: { name: 'previous-orders', icon: 'orders' } },
  '/order-templates': {
    menu: { name: 'order-templates', icon: 'saved' },
    feature: { name: FeatureName.OrderTemplates },
    trail: () => [crumb('order-templates')],
  },
  '/feedback': { menu: { name: 'contact-us', icon: 'email' }, trail: () => [crumb('feedback')] },
  '/performance': {
    menu: { name: 'performance', icon: 'performance' },
    feature: { name: FeatureName.PerformancePage },
    trail: performanceTrail,
  },
  '/performance/promotion-tracking': { menu: { name: 'promotion-tracking', icon: 'promotion-tracking' } },
  '/vouchers': {
    feature: { name: FeatureName.EnableViewAllCoupons, needs: FeatureName.Coupons },
    // The cart comes first though the address doesn't lie below '/cart': a trail follows the way
    // people take, not the path.
    trail: () => [...toCart, crumb('vouchers')],
  },
  '/notifications': {
    // Unlike in '/trends', the label replaces the general crumb and doesn't follow it, so there is
    // one item in either case.
    trail: ({ label, isWide, last }) => [
      isWide && label ? titled(label, `/notifications/${last}`) : crumb('notifications'),
    ],
  },
  '/rewards': {
    menu: { name: 'rewards', icon: 'rewards' },
    feature: loyalty,
    // The pages below have no trail of their own and rely on this one. Where `has` holds for
    // 'history' alone, 'rewards' is followed by 'rewards-history', which leads to
    // '/rewards/history'.
    trail: ({ has }) => [
      crumb('rewards'),
      ...rewardPages.filter((page) => has(page)).map((page) => crumb(`rewards-${page}`, `/rewards/${page}`)),
    ],
  },
  '/rewards/shop': { feature: loyalty },
  '/rewards/mechanics': { feature: loyalty },
  '/rewards/history': { feature: loyalty },
  '/distributor/catalog': {
    menu: { name: 'my-catalog', icon: 'orders' },
    trail: () => [crumb('distributor-catalog', '')],
  },
  '/distributor/performance-report': {
    menu: { name: 'performance-report', icon: 'performance' },
    trail: () => [crumb('performance-report', '/distributor/performance-report')],
  },
  '/distributor/confirmed-orders': {
    menu: { name: 'confirmed-orders', icon: 'confirmed-orders' },
    feature: { name: FeatureName.ConfirmedOrdersPageForDistributor },
    // Any other label, or none, gives the crumb of the list.
    trail: ({ label }) => [
      label === confirmDelivery ? titled(confirmDelivery, '/orders') : crumb('confirmed-orders', ''),
    ],
  },
  '/distributor/new-orders': {
    menu: { name: 'new-orders', icon: 'basket' },
    trail: () => [crumb('new-orders', '')],
  },
  '/distributor/pending-orders': {
    menu: hidden('pending-orders'),
    trail: () => [crumb('pending-orders', '')],
  },
  '/distributor/dispatched-orders': {
    menu: hidden('dispatched-orders'),
    trail: () => [crumb('dispatched-orders', '')],
  },
  '/distributor/completed-orders': {
    menu: hidden('completed-orders'),
    trail: () => [crumb('completed-orders', '')],
  },
  '/distributor/manage-pricing': {
    menu: hidden('manage-pricing'),
    // The catalogue has to be named here, since '/distributor/manage-pricing' doesn't lie below
    // its address.
    trail: () => [
      crumb('distributor-catalog', '/distributor/catalog'),
      crumb('manage-pricing-list', '/distributor/manage-pricing'),
    ],
  },
  '/distributor': { menu: { name: 'distributor-home', icon: 'new-order-icon' } },
  '/group-account-orders': {
    menu: { name: 'group-orders', icon: 'group-account' },
    feature: { name: FeatureName.OrdersPageForGroupAccount },
    trail: () => [crumb('group-order', '/group-account-orders')],
  },
  '/order-summary': {
    menu: { name: 'order-summary', icon: 'order-summary' },
    feature: { name: FeatureName.OrdersStatisticsForGroupAccount },
    trail: () => [crumb('order-summary')],
  },
  '/account-view': {
    menu: { name: 'account-view', icon: 'account-view' },
    trail: () => [crumb('account-view')],
  },
  '/order-suggestions': {
    menu: { name: 'order-suggestions', icon: 'saved' },
    trail: () => [crumb('order-suggestions')],
  },
  '/cookie-policy': { trail: () => [crumb('cookie-policy')] },
  '/pay-on-delivery-orders': { trail: () => [crumb('pay-on-delivery', '/pay-on-delivery-orders')] },
  '/vsm': {
    menu: { name: 'confirmed-orders', icon: 'confirmed-orders' },
    trail: () => [crumb('confirmed-orders', '/vsm')],
  },
} satisfies Record<string, PageFacts>;

/**
 * A union of the addresses above, so a mistyped one doesn't compile. It depends on `satisfies`:
 * with a type annotation on `pages` it would be a mere `string`.
 */
export type PagePath = keyof typeof pages;
/**
 * Typed as `PageFacts`, so that a loop can ask any entry for `menu`, `feature` or `trail`, also
 * one that was written without it.
 */
export const allPages: readonly (readonly [path: string, PageFacts])[] = Object.entries(pages);

/** The page of the distributors' portal that an address leads to; the lists of orders take a number behind it. */
export function portalPageOf(url: string): string | undefined {
  // The leading slash makes an empty first part, so three parts hold two names:
  // '/distributor/new-orders/17' becomes '/distributor/new-orders'.
  const path = pathOf(url).split('/').slice(0, 3).join('/');
  // Both tests are needed: '/brands' is in the table but outside the portal, and
  // '/distributor/unknown' lies in the portal but has no entry. Either gives `undefined`.
  return path.startsWith('/distributor') && Object.hasOwn(pages, path) ? path : undefined;
}
