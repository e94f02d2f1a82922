/*
 * Serves the images, tiles and widgets of the start pages. Most of it is built once when the state
 * is seeded, the home page and the distributor tiles once for each language, and is then returned
 * as it stands. The exceptions are worked out on request: the popular products, which carry the
 * marks of the current outlet, and the order counts of the distributor tiles. Category links are
 * derived from the seeded catalogue, which therefore has to exist first.
 */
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
import { writeTerms } from '#app/product-listing/filters/terms-param';
import { idsWithin } from '../catalog/categories.ts';
import { present } from '../catalog/stock.ts';
import type { Place } from '../countries/place.ts';
import { inEachLanguage, type Say } from '../languages/index.ts';
import type { Text } from '../languages/texts.ts';
import { newStatuses } from '../orders/write.ts';
import { type ApiRoute, on, onPublic } from '../routes.ts';
import { picture } from '../seeds.ts';
import { type CatalogState, withMarks } from './catalog.ts';
import { sayTo } from './settings.ts';

export interface CmsState {
  cmsImages: CmsImage[];
  distributorTiles: DistributorHomePageTileSet[];
  homePageWidgets: HomePageWidgetSet[];
  dashboardItems: DashboardItem[];
}

/**
 * Each entry gives type, title, target and image in that order. The const assertion keeps the
 * titles as literal types, where a plain array would widen them to string.
 */
const tiles = [
  ['Brands', 'New order', '/brands', 'crate-pilsner'],
  ['OrderTemplates', 'Templates', '/order-templates', 'tile-templates'],
  ['Promotions', 'Promotions', '/promotions', 'tile-promotions'],
  ['Rewards', 'Rewards', '/rewards', 'tile-rewards'],
] as const;

const homePageTiles = (say: Say): HomePageTile[] =>
  tiles.map(([type, title, targetUrl, image]) => ({
    type,
    targetUrl,
    imageUrl: picture(image),
    title: say(title),
  }));

/**
 * The image is optional, and a tile without one gets an undefined imageUrl instead of a picture.
 */
const distributorTiles: [type: DistributorTileType, title: Text, image?: string][] = [
  ['NewOrders', 'New orders', 'tile-templates'],
  ['PendingOrders', 'Pending orders'],
  ['ConfirmedOrders', 'Confirmed orders'],
  ['DispatchedOrders', 'Dispatched orders'],
  ['CompletedOrders', 'Completed orders'],
  ['ProductsCatalog', 'My catalogue', 'crate-pilsner'],
];

/**
 * Each entry gives the title shown, the image, and the code by which the category is found in the
 * catalogue.
 */
const categories = [
  ['Beer', 'bottle-lager', 'beer'],
  ['Soft drinks', 'can-zero', 'lemonades'],
  ['Water', 'bottle-wheat', 'water'],
] as const;

const brandValues = ['Feedback', 'Promotions', 'Safe online payment'] as const;

/** Lists a category by the types of its products, which the client reads whatever its first filter is. */
function pathTo(code: string, { categories, products }: CatalogState): string {
  // Takes in the products of all category ids that idsWithin gives for the code. Three products of
  // which two share a type lead to two terms, as the set drops the double. The type is the only
  // thing passed on, so the link also finds products of that type that stand in another category.
  const ids = idsWithin(code, categories);
  const found = Object.values(products).filter(({ shelf }) => ids.includes(shelf.categoryId));
  const types = new Set(found.map(({ type = '' }) => type));
  const terms = writeTerms([...types].map((value) => ({ groupLabel: 'Type', value })));
  // The terms are one value within a query, so they are encoded; an ampersand in the name of a
  // type would otherwise end it early.
  return `/brands/all?terms=${encodeURIComponent(terms)}`;
}

/**
 * Puts the home page together for one language. The list of popular products stays empty here,
 * because its marks differ between outlets and are not known when seeding; the route fills it in.
 */
function widgetsOf(say: Say, catalog: CatalogState): HomePageWidget[] {
  // Two of the widgets below show these same tiles, so the links are worked out once for both.
  const categoryTiles = categories.map(([title, image, code]) => ({
    title: say(title),
    categoryTitle: say(title),
    imageUrl: picture(image),
    targetUrl: pathTo(code, catalog),
  }));
  return [
    { type: HomePageWidgetType.Tiles, tiles: homePageTiles(say) },
    { type: HomePageWidgetType.PopularProducts, title: say('Popular with bars near you'), products: [] },
    {
      type: HomePageWidgetType.InsightAndLatestOrder,
      insightId: 'insight-1',
      insightTitle: say('What sells now'),
    },
    { type: HomePageWidgetType.ProductCategories, title: say('By kind'), tiles: categoryTiles },
    {
      type: HomePageWidgetType.MultiCategory,
      title: say('From all depots'),
      tiles: categoryTiles,
      catalogLinkText: say('New order'),
      catalogLinkUrl: '/brands/all',
    },
    {
      type: HomePageWidgetType.BrandValues,
      title: 'Brevanto',
      tiles: brandValues.map((title) => ({ title: say(title), linkText: say(title) })),
    },
    // A newer server may know more kinds than the client.
    { type: 'KavWeatherWidget' as HomePageWidgetType },
  ];
}

/**
 * The order here is the order on the page.
 */
const popularIds = ['p-2', 'p-8', 'p-9', 'p-5', 'p-4', 'p-20', 'p-7'];

/**
 * Within inEachLanguage the inner say hides the one of the place, so tiles and widgets exist in
 * each language. The dashboard items use the outer one and are written in a single language. The
 * links to categories are fixed now and do not follow later changes of the products.
 */
export const seedCms = ({ country, say }: Place, catalog: CatalogState): CmsState => ({
  cmsImages: [
    { type: CmsImageType.PageHeaderLogo, url: picture('brevanto-wordmark-on-dark') },
    { type: CmsImageType.SignInPageLogoDesktop, url: picture('brevanto-wordmark') },
    { type: CmsImageType.SignInPageLogoMobile, url: picture('brevanto-wordmark') },
    { type: CmsImageType.SignInPageBackgroundDesktop, url: picture('sign-in-background') },
    { type: CmsImageType.SignInPageBackgroundMobile, url: picture('sign-in-background') },
  ],
  distributorTiles: inEachLanguage(country, (say) => ({
    tiles: distributorTiles.map(([type, title, image]) => ({
      type,
      title: say(title),
      imageUrl: image && picture(image),
    })),
  })),
  homePageWidgets: inEachLanguage(country, (say) => ({ widgets: widgetsOf(say, catalog) })),
  dashboardItems: [
    {
      title: say('Order'),
      description: say('Beer, soft drinks and empties'),
      imageUrl: picture('crate-pilsner'),
      linkUrl: '/ordering',
      isActive: true,
      isComingSoon: false,
    },
    {
      title: say('Bar school'),
      description: say('Short lessons for your staff'),
      isActive: true,
      isComingSoon: true,
    },
  ],
});

export const cmsRoutes: ApiRoute[] = [
  onPublic(cmsOperations.getImagesByTypes, ({ state, query }) => {
    // Without any types asked for, all images are returned. This is the one route here registered
    // with onPublic, and it accordingly uses no account.
    const types = query.getAll('types');
    return types.length ? state.cmsImages.filter(({ type }) => types.includes(type)) : state.cmsImages;
  }),
  on(cmsOperations.getHomePageWidgets, (request) => {
    const { state } = request;
    // An id that the catalogue lacks turns into an empty list, which flatMap drops, so the popular
    // products may be fewer than the ids.
    const popular = popularIds.flatMap((id) => state.products[id] ?? []);
    // The marks are added before present, since withMarks works on stocked products and not on the
    // client's form.
    const products = withMarks(request, popular).map(present);
    // Copies the widget that receives products and leaves the seeded one empty. Writing into the
    // seeded widget would carry the marks of one outlet over to the next.
    return state.homePageWidgets.map(({ language, widgets }) => ({
      language,
      widgets: widgets.map((widget) =>
        widget.type === HomePageWidgetType.PopularProducts ? { ...widget, products } : widget,
      ),
    }));
  }),
  on(cmsOperations.getDashboardPageWidgets, ({ state }) => state.dashboardItems),
  on(cmsOperations.getLoyaltyBanners, (request) => ({
    shop: { title: sayTo(request)('New in the rewards shop'), imageUrl: picture('sign-in-background') },
  })),
  on(cmsOperations.getDistributorHomePageTiles, ({ state }) => state.distributorTiles),
  // Dispatched orders are not counted.
  on(cmsOperations.getTotalItemsCountByTileTypes, ({ state: { orders } }) => {
    // Takes several statuses, as one tile may stand for more than one. Completed orders include
    // the cancelled ones: two delivered and one cancelled count as 3.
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
