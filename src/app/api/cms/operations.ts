/*
 * Declares the calls that read banners, widgets, tiles and images for the storefront's pages. They
 * are all GET requests, and only the one for images takes an argument.
 */
import { get } from '#app/api/operation';
import type {
  CmsImage,
  CmsImageType,
  DashboardItem,
  DistributorHomePageTileSet,
  HomePageWidgetSet,
  LoyaltyBanners,
  TileItemCounts,
} from './types';

const cms = '/storefrontapi/kav/cms';

/**
 * getImagesByTypes takes the bare list for its one query name, not a record with a types field.
 */
export const cmsOperations = {
  getLoyaltyBanners: get<LoyaltyBanners>(`${cms}/loyalty-banners`),
  getFooterItems: get<unknown>(`${cms}/footer-items`),
  getHomePageWidgets: get<HomePageWidgetSet[]>(`${cms}/home-page-widgets`),
  getDistributorHomePageTiles: get<DistributorHomePageTileSet[]>(`${cms}/distributor/home-page-tiles`),
  getTotalItemsCountByTileTypes: get<TileItemCounts>(`${cms}/distributor/tiles-info`),
  getDashboardPageWidgets: get<DashboardItem[]>(`${cms}/dashboard-page-widgets`),
  getImagesByTypes: get<CmsImage[], CmsImageType[] | undefined>(`${cms}/images`, { query: ['types'] }),
};
