/*
 * Describes the marketing requests, from banners, promotions and off-invoice programmes to
 * insights, order suggestions and coupons. They share one base path, and their type arguments give
 * the reply first and then what the caller passes. Reads name their query parameters or fill a
 * placeholder in the path, while the searches for coupons and for a suggested insight post their
 * criteria as a body.
 */
import { get, post } from '#app/api/operation';
import type {
  OffInvoiceProgramList,
  OffInvoicePromotionDetails,
  OffInvoicePromotionList,
  OffInvoiceQuery,
} from './off-invoice';
import type {
  CarouselBanner,
  CouponSearchCriteria,
  CouponSearchResult,
  Insight,
  InsightsQuery,
  OrderSuggestion,
  Promotion,
  PromotionsQuery,
  SuggestedInsight,
  SuggestedInsightRequest,
} from './types';

const marketing = '/storefrontapi/kav/marketing';

/**
 * Where query lists two names, the argument is an object with those fields; getPromotionsHistory
 * takes the bare value of its one parameter. Single promotions and insights are asked for by code,
 * although both types also have an id. Either order suggestion may be null, which callers have to
 * handle.
 */
export const marketingOperations = {
  getCarouselBanners: get<CarouselBanner[]>(`${marketing}/carousel-banners`),
  getPromotions: get<Promotion[], PromotionsQuery>(`${marketing}/promotions`, {
    query: ['includeInvisiblePromotions', 'fulfillmentCenterId'],
  }),
  getOffInvoicePromotions: get<OffInvoicePromotionList, OffInvoiceQuery>(
    `${marketing}/offinvoice/promotions`,
    { query: ['PromotionStatus', 'ProgramId'] },
  ),
  getOffInvoicePrograms: get<OffInvoiceProgramList, OffInvoiceQuery>(`${marketing}/offinvoice/programs`, {
    query: ['PromotionStatus', 'ProgramId'],
  }),
  getPromotionsHistory: get<Promotion[], boolean | undefined>(`${marketing}/promotions/history`, {
    query: ['includeInvisiblePromotions'],
  }),
  getPromotion: get<Promotion, string>(`${marketing}/promotions/{code}`),
  getInsights: get<Insight[], InsightsQuery>(`${marketing}/insights`, {
    query: ['pageSize', 'fulfillmentCenterId'],
  }),
  getInsight: get<Insight, string>(`${marketing}/insights/{code}`),
  /** The partner sites that an insight links to get this token. */
  getToken: get<string>(`${marketing}/insights/getToken`, { reply: 'text' }),
  getOrderSuggestion: get<OrderSuggestion | null>(`${marketing}/suggestions`),
  getOrderSuggestionV2: get<OrderSuggestion | null>(`${marketing}/suggestions/v2`),
  searchSuggestedInsight: post<SuggestedInsight, SuggestedInsightRequest>(
    `${marketing}/insights/suggested-insight`,
    { body: true },
  ),
  searchApplicableCoupons: post<CouponSearchResult, CouponSearchCriteria>(`${marketing}/coupons`, {
    body: true,
  }),
  getOffInvoicePromotionDetails: get<
    OffInvoicePromotionDetails,
    { promotionId: string; outletOuterId: string }
  >(`${marketing}/offinvoice/promotion-details`, { query: ['promotionId', 'outletOuterId'] }),
};
