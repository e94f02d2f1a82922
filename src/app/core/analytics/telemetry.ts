/** Names of what is counted and timed. */
export const TelemetryEventName = {
  HomePageLoadingTime: 'HomePageLoadingTime',
  CatalogLoadingTime: 'CatalogLoadingTime',
  CatalogPageLoadingTime: 'CatalogPageLoadingTime',
  PromotionsLoadingTime: 'PromotionsLoadingTime',
  InsightsLoadingTime: 'InsightsLoadingTime',
  CartChangedOnline: 'CartChangedOnline',
  OrderCreateResponseTime: 'OrderCreateResponseTime',
  OrderGetResponseTime: 'OrderGetResponseTime',
  OrderCreateFullResponseTime: 'OrderCreateFullResponseTime',
  CheckoutButtonClick: 'CheckoutButtonClick',
  ProductItemClick: 'ProductItemClick',
  BrandItemClick: 'BrandItemClick',
  SearchKeyword: 'SearchKeyword',
  CartTotal: 'CartTotal',
  ThemeVersionChanged: 'ThemeVersionChanged',
  LoginPageLoadingTime: 'LoginPageLoadingTime',
  LoginEventResponseTime: 'LoginEventResponseTime',
  LoginFailedAttempt: 'LoginFailedAttempt',
  LoginFullResponseTime: 'LoginFullResponseTime',
  CartItem: 'CartItem',
} as const;

/**
 * The union of the values above, which "as const" keeps as literals instead of widening them to
 * string. It shares its name with the object, so one import serves as both value and type, and an
 * entry added there joins the union by itself. A bare 'CartTotal' fits the type too.
 */
export type TelemetryEventName = (typeof TelemetryEventName)[keyof typeof TelemetryEventName];
