import type { CachedFamily } from '#app/core/cache/clear-cache-service';

const api = '/storefrontapi/kav/';

/** Cached replies that differ from outlet to outlet. */
export const outletReplies: CachedFamily[] = [
  { dataGroupName: 'performance', url: `${api}security/user` },
  { dataGroupName: 'performance8h', url: `${api}fulfillment-centers` },
  { dataGroupName: 'performance8h', url: `${api}marketing/suggestions/v2` },
  { dataGroupName: 'performance2', url: `${api}order-templates` },
  { dataGroupName: 'performance3', url: `${api}cms/home-page-widgets` },
  { dataGroupName: 'performance', url: `${api}marketing/promotions` },
  { dataGroupName: 'performance', url: `${api}marketing/insights` },
  { dataGroupName: 'performance8h', url: `${api}marketing/carousel-banners` },
];
