const all = (paths: readonly string[]): string[] => paths.map((path) => `/storefrontapi/kav/${path}`);
const one = (path: string): string => `/storefrontapi/kav/${path}`;

/** Every operation's path begins with it. */
export const apiRoot = one('');

/** Parts of the addresses of replies that the background worker keeps. */
export const cachedPaths = {
  carouselBanners: one('marketing/carousel-banners'),
  currentUser: one('security/user'),
  depots: one('fulfillment-centers'),
  feedbackTopics: one('feedback/topics'),
  insights: one('marketing/insights'),
  latestOrders: one('orders/latest'),
  offlineCatalog: one('catalog/offline'),
  orderSuggestion: one('marketing/suggestions/v2'),
  orderTemplates: one('order-templates'),
  promotions: one('marketing/promotions'),
  widgets: one('cms/home-page-widgets'),
} as const;

/** Paths whose failures are noted apart from those of the rest. */
export const watchedPaths = {
  cart: one('cart'),
  // This list is asked for until it comes. Nobody asks again for that of the rewards, and orders would stay barred.
  depots: `${cachedPaths.depots}?rewardCentersOnly=false`,
  recommendations: one('productrecommendation/evaluate/'),
} as const;

/** Asked for with a body, and yet they only read. */
export const searches = /\/(search|statistics|get-user-invoices)/;

/** Files that the server makes, of orders for instance. That may take a minute. */
export const exportedFiles = /\/export\b/;

/** Texts, settings and pictures, which the sign-in page shows as well. */
export const readsForEverybody = /\/assets\/|\/kav\/(settings|cms\/images)$/;

/** What runs beside a page and never covers it. */
export const quietPaths = all([
  'catalog/suggestions',
  'cart/items',
  'cart/items/select',
  'notifications/latest',
  'arbitrary-notifications',
  'catalog/categories/tree',
  'catalog/products/types',
  'cart/items/offline',
  'catalog/offline',
  'orders/statistics/delivered',
  'distributor/orders/statistics/delivered',
  'vsm/orders/statistics/delivered',
  'cart',
  'loyalty/statement',
  'cart/delivery-dates',
  'account/settings',
  'marketing/promotions',
  'tutorials',
  'fulfillment-centers',
  'fulfillment-centers/search-unavailable',
  'marketing/insights',
  'catalog/products/search-by-sku',
  'marketing/carousel-banners',
  'marketing/coupons',
  'cms/images',
  'cms/distributor/tiles-info',
  'cms/home-page-widgets',
  'orders/close-information-banner',
  // The form shows by itself that it waits.
  'feedback/topics',
  'feedback/message',
]);
export const quietAddresses = all(['orders/latest?pageSize=100', 'orders/latest?pageSize=1']);
export const quietParts = [
  ...all([
    'productrecommendation/evaluate/',
    'dynamicassociations/',
    // Footers load these beside a page, and the dialogs that show them have a waiting picture of their own.
    'legal-agreements/',
    // The page asks every other second how far they are, and covers itself where it has to.
    'distributor/prices/jobs',
  ]),
  // The lines of the order are changed at once, and the next change need not wait.
  '/recalculate',
  // The words of the bar at the foot, which joins a page that can be used already.
  '/next-step.json',
];
/** The server may work on an order for a minute, and nobody has to stay with it. */
export const longPaths = all([
  'cart/order',
  'cart/orders',
  'distributor/distributor-settings',
  'distributor/orders/cancel',
  'distributor/orders/confirm',
  'distributor/orders/ship',
  'distributor/prices',
  'distributor/product-availabilities',
  'orders/adding-rating-reasons',
  'orders/report-order-issue',
]);
/** Every step with a single order is put here. */
export const singleOrders = /\/kav\/((distributor|vsm)\/)?(orders\/|confirm-delivery)/;
/** Loaded in the background after a start or a sign-in; a later request was asked for by a person. */
export const quietTheFirstTime = [
  ...all(['catalog/products/search/v2', 'loyalty/status', 'cms/loyalty-banners', 'faq/items']),
  '/GetReminderPopupState',
  one('catalog'),
];
