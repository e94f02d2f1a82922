import { HttpInterceptorFn } from '@angular/common/http';
import { apiRoot } from '#app/api/paths';

/** Families whose replies the background worker or the browser may keep. */
const cachedFamilies = [
  'tutorials',
  'kav/cms/images',
  'en-US',
  'fulfillment-centers',
  'carousel-banners',
  'loyalty-banners',
  'insights',
  'promotions',
  'user',
  'settings',
  'topics',
  'store-settings',
  'suggestions/v2',
  'order-templates',
  'low-rating-reasons',
];

const noCache = {
  'Cache-Control': 'no-cache',
  Pragma: 'no-cache',
  Expires: 'Sat, 01 Jan 2000 00:00:00 GMT',
};

/** Keeps the browser from answering the API's reads from its cache. */
export const noCacheInterceptor: HttpInterceptorFn = (request, next) => {
  const isFresh =
    request.method === 'GET' &&
    request.url.includes(apiRoot) &&
    !cachedFamilies.some((family) => request.url.includes(family));
  return next(isFresh ? request.clone({ setHeaders: noCache }) : request);
};
