export { keepNewsFresh } from './keep-news-fresh';
export { MarketingService } from './marketing-service';
export { Countdown } from './countdown/countdown';
export { carouselsPending } from './carousels/actions';
export { selectCarouselBanners, selectCarouselsPending } from './carousels/selectors';
export { insightsPending, insightsPendingFromDepot } from './insights/actions';
export {
  selectInsights,
  selectInsightsFetched,
  selectInsightsHaveFailed,
  selectInsightsPending,
} from './insights/selectors';
export { promotionsFetched, promotionsPending, promotionsPendingFromDepot } from './promotions/actions';
export {
  selectCenterPromotions,
  selectPromotionsFetched,
  selectPromotionsHaveFailed,
  selectPromotionsPending,
  selectStorefrontPromotions,
  selectSuggestedPromotions,
} from './promotions/selectors';
export { offerReadyOrder, type OfferingPage } from './ready-orders/ready-order-offers';
export { type SuggestedPromotion, suggestionFor } from './promotions/suggestions';
export { widgetsPending } from './widgets/actions';
export {
  selectEnglishWidgetSet,
  selectPopularProducts,
  selectWidgetSet,
  selectWidgetsPending,
} from './widgets/selectors';
