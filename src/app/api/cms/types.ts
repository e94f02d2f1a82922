import type { Product } from '#app/api/catalog/types';

export const CmsImageType = {
  SignInPageBackgroundDesktop: 'SignInPageBackgroundDesktop',
  SignInPageBackgroundMobile: 'SignInPageBackgroundMobile',
  SignInPageLogoDesktop: 'SignInPageLogoDesktop',
  SignInPageLogoMobile: 'SignInPageLogoMobile',
  PageHeaderLogo: 'PageHeaderLogo',
} as const;

export type CmsImageType = (typeof CmsImageType)[keyof typeof CmsImageType];

export interface CmsImage {
  type: CmsImageType;
  url: string;
}

export const HomePageWidgetType = {
  PopularProducts: 'KavPopularProductsWidget',
  Tiles: 'KavHomePageTilesWidget',
  ProductCategories: 'KavProductCategoriesWidget',
  BrandValues: 'KavBrevantoValuesWidget',
  InsightAndLatestOrder: 'KavInsightAndLatestOrderWidget',
  MultiCategory: 'KavMultiCategoryProductCategoriesWidget',
} as const;

export type HomePageWidgetType = (typeof HomePageWidgetType)[keyof typeof HomePageWidgetType];

export interface HomePageTile {
  title: string;
  imageUrl?: string;
  targetUrl?: string;
  type?: string;
  /** Only on tiles of brand values. */
  linkText?: string;
  /** Only on tiles of several categories. */
  categoryTitle?: string;
}

/** Its type decides which of the fields are there. */
export interface HomePageWidget {
  type: HomePageWidgetType;
  title?: string;
  tiles?: HomePageTile[];
  products?: Product[];
  insightId?: string;
  insightTitle?: string;
  latestOrderTitle?: string;
  latestOrderImageUrl?: string;
  showLatestOrderBeforeInsight?: boolean;
  catalogLinkText?: string;
  catalogLinkUrl?: string;
}

/** The layout of the home page in one language. */
export interface HomePageWidgetSet {
  language: string;
  widgets: HomePageWidget[];
}

export interface DashboardItem {
  title: string;
  description: string;
  imageUrl?: string;
  linkUrl?: string;
  isActive: boolean;
  isComingSoon: boolean;
}

export interface LoyaltyBanner {
  title: string;
  imageUrl: string;
}

/** The rewards pages have a tile of their own for each one that is absent. */
export interface LoyaltyBanners {
  shop?: LoyaltyBanner;
  mechanics?: LoyaltyBanner;
  history?: LoyaltyBanner;
  voucher?: LoyaltyBanner;
}

export type DistributorTileType =
  | 'NewOrders'
  | 'PendingOrders'
  | 'ConfirmedOrders'
  | 'DispatchedOrders'
  | 'CompletedOrders'
  | 'ProductsCatalog';

export interface DistributorHomePageTile {
  type: DistributorTileType;
  title: string;
  imageUrl?: string;
}

export interface DistributorHomePageTileSet {
  language: string;
  tiles: DistributorHomePageTile[];
}

/** How many items wait behind each tile. */
export type TileItemCounts = Partial<Record<DistributorTileType, number>>;
