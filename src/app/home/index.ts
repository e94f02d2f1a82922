export { carouselsPending } from './carousels/actions';
export { selectCarouselBanners, selectCarouselsFetched } from './carousels/selectors';
export { insightsPending, insightsPendingFromCenter, insightsSyncronied } from './insights/actions';
export {
  selectInsightByCode,
  selectInsightById,
  selectInsights,
  selectInsightsPending,
} from './insights/selectors';
export {
  promotionsGetOrderSuggestions,
  promotionsPending,
  promotionsPendingFromCenter,
} from './promotions/actions';
export {
  selectCenterPromotions,
  selectOrderSuggestionToShow,
  selectPromotionsPending,
  selectStorefrontPromotions,
  selectSuggestedPromotions,
  type SuggestedPromotion,
} from './promotions/selectors';
export { popularProductsSynchronized, widgetsPending } from './widgets/actions';
export { selectPopularProducts, selectWidgetSet, selectWidgetsFetched } from './widgets/selectors';
