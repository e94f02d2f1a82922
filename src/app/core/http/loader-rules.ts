import { HttpRequest } from '@angular/common/http';
import { Service } from '@angular/core';
import { StorageKey } from '#app/core/config/storage-key';

const api = (paths: string[]): string[] => paths.map((path) => `/storefrontapi/kav/${path}`);

const ignoredPaths = api([
  'catalog/suggestions',
  'cart/items',
  'notifications/latest',
  'arbitrary-notifications',
  'catalog/categories/tree',
  'catalog/products/types',
  'cart/items/offline',
  'catalog/offline',
  'orders/statistics/delivered',
  'cart',
  'loyalty/statement',
  'cart/delivery-dates',
  'account/settings',
  'marketing/promotions',
  'tutorials',
  'fulfillment-centers/search-unavailable',
  'marketing/insights',
  'catalog/products/search-by-sku',
  'marketing/carousel-banners',
  'marketing/coupons',
  'cms/distributor/get-tiles-counts',
  'cms/home-page-widgets',
  'orders/close-information-banner',
]);

const ignoredAddresses = api(['orders/latest?pageSize=100', 'orders/latest?pageSize=1']);

/** The orders of the last months, kept for the time without the network. */
const keptOrders = /\/orders\/latest\?.*\bstartDate=/;

const ignoredParts = [
  '/assets/static/svg/',
  ...api(['productrecommendation/evaluate/', 'dynamicassociations/']),
  // Footers load these beside a page, and the dialogs that show them have a waiting picture of their own.
  ...api(['legal-agreements/']),
];

/** Loaded in the background after a start or a sign-in; a later request was asked for by a person. */
const ignoredTheFirstTime = [
  ...api(['catalog/products/search/v2', 'loyalty/status', 'cms/loyalty-banners', 'faq/items']),
  '/GetReminderPopupState',
  ...api(['catalog']),
];

/** An address without its parameters and without an id of 32 digits and what follows it. */
const pathOf = (url: string): string => url.replace(/(\?|\/[0-9a-f]{32}).*$/, '');

/** Decides which requests cover the page while they run. */
@Service()
export class LoaderRules {
  private firstTimes = [...ignoredTheFirstTime];

  isIgnored(request: HttpRequest<unknown>): boolean {
    const path = pathOf(request.url);
    // Asked first, since a first time counts whatever the other rules say.
    return (
      this.isFirstTime(request.url) ||
      ignoredPaths.includes(path) ||
      ignoredAddresses.includes(request.urlWithParams) ||
      keptOrders.test(request.urlWithParams) ||
      ignoredParts.some((part) => path.includes(part)) ||
      location.href.includes('/brands')
    );
  }

  private isFirstTime(url: string): boolean {
    if (localStorage.getItem(StorageKey.reInitializeFirstTimeAPICall)) {
      this.firstTimes = [...ignoredTheFirstTime];
      localStorage.removeItem(StorageKey.reInitializeFirstTimeAPICall);
    }
    const found = this.firstTimes.findIndex((part) => url.includes(part));
    if (found >= 0) this.firstTimes.splice(found, 1);
    return found >= 0;
  }
}
