import { cmsOperations } from '#app/api/cms/operations';
import {
  type CmsImage,
  CmsImageType,
  type DashboardItem,
  type HomePageTile,
  type HomePageWidgetSet,
  HomePageWidgetType,
} from '#app/api/cms/types';
import { type ApiRoute, on, onPublic } from '../routes.ts';
import { picture } from '../seeds.ts';

export interface CmsState {
  cmsImages: CmsImage[];
  homePageWidgets: HomePageWidgetSet[];
  dashboardItems: DashboardItem[];
}

/** Type, address and picture of each tile; the titles stand in the same order. */
const tiles = [
  ['Brands', '/brands', 'crate-pilsner'],
  ['OrderTemplates', '/order-templates', 'tile-templates'],
  ['Promotions', '/promotions', 'tile-promotions'],
  ['Rewards', '/rewards', 'tile-rewards'],
] as const;

const tileTitles = {
  'en-US': ['New order', 'Templates', 'Promotions', 'Rewards'],
  'cs-CZ': ['Nová objednávka', 'Šablony', 'Akce', 'Odměny'],
  'ar-EG': ['طلب جديد', 'القوالب', 'العروض', 'المكافآت'],
};

const homePageTiles = (titles: string[]): HomePageTile[] =>
  tiles.map(([type, targetUrl, image], index) => ({
    type,
    targetUrl,
    imageUrl: picture(image),
    title: titles[index] ?? type,
  }));

export const seedCms = (): CmsState => ({
  cmsImages: [
    { type: CmsImageType.PageHeaderLogo, url: picture('brevanto-wordmark-on-dark') },
    { type: CmsImageType.SignInPageLogoDesktop, url: picture('brevanto-wordmark') },
    { type: CmsImageType.SignInPageLogoMobile, url: picture('brevanto-wordmark') },
    { type: CmsImageType.SignInPageBackgroundDesktop, url: picture('sign-in-background') },
    { type: CmsImageType.SignInPageBackgroundMobile, url: picture('sign-in-background') },
  ],
  homePageWidgets: Object.entries(tileTitles).map(([language, titles]) => ({
    language,
    widgets: [{ type: HomePageWidgetType.Tiles, tiles: homePageTiles(titles) }],
  })),
  dashboardItems: [
    {
      title: 'Order',
      description: 'Beer, soft drinks and empties',
      imageUrl: picture('crate-pilsner'),
      linkUrl: '/ordering',
      isActive: true,
      isComingSoon: false,
    },
    {
      title: 'Bar school',
      description: 'Short lessons for your staff',
      isActive: true,
      isComingSoon: true,
    },
  ],
});

export const cmsRoutes: ApiRoute[] = [
  onPublic(cmsOperations.getImagesByTypes, ({ state, query }) => {
    const types = query.getAll('types');
    return types.length ? state.cmsImages.filter(({ type }) => types.includes(type)) : state.cmsImages;
  }),
  on(cmsOperations.getHomePageWidgets, ({ state }) => state.homePageWidgets),
  on(cmsOperations.getDashboardPageWidgets, ({ state }) => state.dashboardItems),
  on(cmsOperations.getLoyaltyBanners, () => ({})),
  on(cmsOperations.getDistributorHomePageTiles, () => []),
  on(cmsOperations.getTotalItemsCountByTileTypes, () => ({})),
];
