import type { Product } from '#app/api/catalog/types';

export interface CarouselBanner {
  id: string;
  name: string;
  /** Set when the banner advertises a promotion. */
  objectId?: string;
  isActive: boolean;
  desktopBannerUrl: string;
  mobileBannerUrl: string;
  label?: string;
  title?: string;
  subtitle?: string;
  /** Hexadecimal digits without "#". */
  carouselTitleColor?: string;
  buttonTitle?: string;
  /** An address or a path of the client. */
  buttonLink?: string;
  /** The banner counts down to `endDate`. */
  showTimer?: boolean;
  endDate?: string;
  /** Only banners of the sister product have one, and a second button. */
  heroBannerTitle?: string;
  buttonTwoTitle?: string;
  buttonTwoLink?: string;
}

export interface PromotionProduct {
  productId: string;
  sku: string;
  name: string;
  packageType?: string;
  /** What one step or one set of the promotion needs. */
  quantity: number;
  storeIds?: string[];
  /** What has to be bought. */
  conditionProduct?: Product;
  rewardProduct?: Product;
  rewardProductId?: string;
  rewardProductName?: string;
  rewardProductQuantity?: number;
  /** Set when the reward is a discount instead of goods. */
  rewardDiscountAmount?: number;
}

export interface Promotion {
  id: string;
  code: string;
  name?: string;
  displayName: string;
  type?: string;
  outerType?: string;
  desktopBannerUrl?: string;
  mobileBannerUrl?: string;
  /** Hexadecimal digits without "#". */
  textColor?: string;
  endDate: string;
  /** The banner counts down to `endDate`. */
  showTimer?: boolean;
  showOnStorefront?: boolean;
  /** May hold HTML and line breaks. */
  localizedDescription?: string;
  /** How often the outlet may use it, and how often it has. */
  allocations?: number;
  consumedAllocations?: number;
  /** Bought as whole sets. */
  isSet?: boolean;
  /** 0 or absent: no limit. */
  productSetLimit?: number;
  /** The cart must be empty before its sets are taken. */
  isConsignment?: boolean;
  conditions?: { minQuantity: number; products?: { name: string }[] }[];
  userOutletCondition?: { startDate?: string; endDate?: string; distributors?: { name: string }[] };
  products: PromotionProduct[];
}

export interface PromotionsQuery {
  includeInvisiblePromotions?: boolean | null;
  fulfillmentCenterId?: string | null;
}

/** A short article about a trend, with the products it speaks of. */
export interface Insight {
  id: string;
  code: string;
  name: string;
  description?: string;
  createdDate: string;
  additionalInformation?: string;
  desktopBannerUrl?: string;
  mobileBannerUrl?: string;
  /** Shown in place of the banner. */
  youtubeVideoUrl?: string;
  html?: string;
  products?: Product[];
}

export interface InsightsQuery {
  pageSize?: number | null;
  fulfillmentCenterId?: string | null;
}

export interface SuggestedInsightItem {
  id: string;
  code: string;
  name: string;
  /** Hexadecimal digits without "#". */
  color?: string;
  desktopBannerUrl?: string;
  mobileBannerUrl?: string;
}

/** What fits a search; both are absent when nothing does. */
export interface SuggestedInsight {
  insight?: SuggestedInsightItem;
  promotion?: SuggestedInsightItem;
}

export interface SuggestedInsightRequest {
  keyword: string;
  /** What the user has closed before. */
  excludeIds: string[];
}

export interface OrderSuggestion {
  id: string;
  title: string;
  subTitle?: string;
  description?: string;
  fulfillmentCenterId?: string;
  /** With the suggested quantities. */
  products: Product[];
}

export interface Coupon {
  code: string;
  /** What the coupon is worth. */
  header?: string;
  /** The condition for it. */
  subHeader?: string;
  promotionType?: string;
  /** Absent when it does not expire. */
  expirationDate?: string;
  remainingNumberUses?: number;
  /** The terms; may hold HTML. */
  localizedPromotionDescription?: string;
  /** Set on the coupon of the cart. */
  appliedSuccessfully?: boolean;
}

export interface CouponSearchCriteria {
  pageSize: number;
  /** Counted from 0. */
  pageNumber: number;
}

export interface CouponSearchResult {
  coupons: Coupon[];
  totalCount: number;
}
