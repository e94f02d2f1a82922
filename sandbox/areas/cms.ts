import { cmsOperations } from '#app/api/cms/operations';
import {
  type CmsImage,
  CmsImageType,
  type DashboardItem,
  type DistributorHomePageTileSet,
  type DistributorTileType,
  type HomePageTile,
  type HomePageWidget,
  type HomePageWidgetSet,
  HomePageWidgetType,
} from '#app/api/cms/types';
import { OrderStatus } from '#app/api/orders/types';
import { present } from '../catalog/stock.ts';
import { newStatuses } from '../orders/write.ts';
import { type ApiRoute, on, onPublic } from '../routes.ts';
import { picture } from '../seeds.ts';

export interface CmsState {
  cmsImages: CmsImage[];
  distributorTiles: DistributorHomePageTileSet[];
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

const distributorTiles: [type: DistributorTileType, image: string | undefined, ...titles: string[]][] = [
  ['NewOrders', 'tile-templates', 'New orders', 'Nové objednávky', 'طلبات جديدة'],
  ['PendingOrders', undefined, 'Pending orders', 'Čekající objednávky', 'طلبات معلقة'],
  ['ConfirmedOrders', undefined, 'Confirmed orders', 'Potvrzené objednávky', 'طلبات مؤكدة'],
  ['DispatchedOrders', undefined, 'Dispatched orders', 'Odeslané objednávky', 'طلبات مرسلة'],
  ['CompletedOrders', undefined, 'Completed orders', 'Dokončené objednávky', 'طلبات مكتملة'],
  ['ProductsCatalog', 'crate-pilsner', 'My catalogue', 'Můj katalog', 'كتالوجي'],
];

const partTitles = {
  'en-US': [
    'Popular with bars near you',
    'What sells now',
    'By kind',
    'From all depots',
    'Beer',
    'Soft drinks',
    'Water',
  ],
  'cs-CZ': [
    'Oblíbené v barech ve vašem okolí',
    'Co se teď prodává',
    'Podle druhu',
    'Ze všech skladů',
    'Pivo',
    'Limonády',
    'Voda',
  ],
  'ar-EG': [
    'الأكثر طلبًا قربك',
    'الرائج الآن',
    'حسب النوع',
    'من كل المستودعات',
    'بيرة',
    'مشروبات غازية',
    'ماء',
  ],
};

const categoryPictures = ['bottle-lager', 'can-zero', 'bottle-wheat'];

const widgetsOf = (titles: string[], parts: string[]): HomePageWidget[] => {
  const [popular, insightTitle, kinds, everywhere, ...categories] = parts;
  const categoryTiles = categories.map((title, index) => ({
    title,
    categoryTitle: title,
    imageUrl: picture(categoryPictures[index] ?? ''),
    targetUrl: '/brands/all',
  }));
  return [
    { type: HomePageWidgetType.Tiles, tiles: homePageTiles(titles) },
    { type: HomePageWidgetType.PopularProducts, title: popular, products: [] },
    { type: HomePageWidgetType.InsightAndLatestOrder, insightId: 'insight-1', insightTitle },
    { type: HomePageWidgetType.ProductCategories, title: kinds, tiles: categoryTiles },
    {
      type: HomePageWidgetType.MultiCategory,
      title: everywhere,
      tiles: categoryTiles,
      catalogLinkText: titles[0],
      catalogLinkUrl: '/brands/all',
    },
    {
      type: HomePageWidgetType.BrandValues,
      title: 'Brevanto',
      tiles: ['Feedback', 'Promotions', 'Safe online payment'].map((title) => ({ title, linkText: title })),
    },
    // A newer server may know more kinds than the client.
    { type: 'KavWeatherWidget' as HomePageWidgetType },
  ];
};

const popularIds = ['p-2', 'p-8', 'p-9', 'p-5', 'p-4', 'p-20', 'p-7'];

export const seedCms = (): CmsState => ({
  cmsImages: [
    { type: CmsImageType.PageHeaderLogo, url: picture('brevanto-wordmark-on-dark') },
    { type: CmsImageType.SignInPageLogoDesktop, url: picture('brevanto-wordmark') },
    { type: CmsImageType.SignInPageLogoMobile, url: picture('brevanto-wordmark') },
    { type: CmsImageType.SignInPageBackgroundDesktop, url: picture('sign-in-background') },
    { type: CmsImageType.SignInPageBackgroundMobile, url: picture('sign-in-background') },
  ],
  distributorTiles: Object.keys(tileTitles).map((language, at) => ({
    language,
    tiles: distributorTiles.map(([type, image, ...titles]) => ({
      type,
      title: titles[at] ?? type,
      imageUrl: image && picture(image),
    })),
  })),
  homePageWidgets: Object.entries(tileTitles).map(([language, titles]) => ({
    language,
    widgets: widgetsOf(titles, partTitles[language as keyof typeof partTitles]),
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
  on(cmsOperations.getHomePageWidgets, ({ state }) => {
    const products = popularIds.flatMap((id) => state.products[id] ?? []).map(present);
    return state.homePageWidgets.map(({ language, widgets }) => ({
      language,
      widgets: widgets.map((widget) =>
        widget.type === HomePageWidgetType.PopularProducts ? { ...widget, products } : widget,
      ),
    }));
  }),
  on(cmsOperations.getDashboardPageWidgets, ({ state }) => state.dashboardItems),
  on(cmsOperations.getLoyaltyBanners, () => ({
    shop: { title: 'New in the rewards shop', imageUrl: picture('sign-in-background') },
  })),
  on(cmsOperations.getDistributorHomePageTiles, ({ state }) => state.distributorTiles),
  // The dispatched ones are not counted.
  on(cmsOperations.getTotalItemsCountByTileTypes, ({ state: { orders } }) => {
    const count = (...statuses: OrderStatus[]) =>
      orders.filter(({ status }) => statuses.includes(status)).length;
    return {
      NewOrders: count(...newStatuses),
      PendingOrders: 0,
      ConfirmedOrders: count(OrderStatus.Confirmed),
      CompletedOrders: count(OrderStatus.Delivered, OrderStatus.ConfirmedDelivery, OrderStatus.Cancelled),
    };
  }),
];
