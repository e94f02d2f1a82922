import { Type } from '@angular/core';
import { ActionReducerMap } from '@ngrx/store';
import { PushTokenEffects } from '#app/auth/push-token/effects';
import { ProductsBufferEffects } from '#app/cart/store/buffer-effects';
import { CartChangeEffects } from '#app/cart/store/change-effects';
import { OfflineCartEffects } from '#app/cart/store/offline-effects';
import { OrderToCartEffects } from '#app/cart/store/order-effects';
import { CartReadEffects } from '#app/cart/store/read-effects';
import { cartReducer } from '#app/cart/store/reducer';
import { SaveTemplateEffects } from '#app/cart/store/template-effects';
import { CartSyncEffects } from '#app/catalog/cart-sync-effects';
import { productsReducer } from '#app/catalog/products/reducer';
import { CatalogEffects } from '#app/catalog/store/effects';
import { catalogReducer } from '#app/catalog/store/reducer';
import { ChildContactsEffects } from '#app/core/auth-state/child-contacts-effects';
import { NotificationsEffects } from '#app/device/notifications/effects';
import { notificationsReducer } from '#app/device/notifications/reducer';
import { CarouselsEffects } from '#app/marketing/carousels/effects';
import { carouselsReducer } from '#app/marketing/carousels/reducer';
import { InsightsEffects } from '#app/marketing/insights/effects';
import { insightsReducer } from '#app/marketing/insights/reducer';
import { PromotionsEffects } from '#app/marketing/promotions/effects';
import { promotionsReducer } from '#app/marketing/promotions/reducer';
import { WidgetsEffects } from '#app/marketing/widgets/effects';
import { widgetsReducer } from '#app/marketing/widgets/reducer';
import { TutorialsEffects } from '#app/layout/tutorials/effects';
import { tutorialsReducer } from '#app/layout/tutorials/reducer';
import { WarehousesEffects } from '#app/depots/effects';
import { warehousesReducer } from '#app/depots/reducer';
import { OrderTemplatesEffects } from '#app/order-tools/templates/effects';
import { orderTemplatesReducer } from '#app/order-tools/templates/reducer';
import { OrderFollowUpEffects } from '#app/order-history/store/follow-up-effects';
import { OrderLoadEffects } from '#app/order-history/store/load-effects';
import { ordersReducer } from '#app/order-history/store/reducer';
import { FeedbackTopicsEffects } from '#app/profile/feedback-topics/effects';
import { feedbackTopicsReducer } from '#app/profile/feedback-topics/reducer';
import { LoyaltyEffects } from '#app/rewards/loyalty/effects';
import { loyaltyReducer } from '#app/rewards/loyalty/reducer';

/** Slices and side effects of every feature area; loaded together after the sign-in. */
export const featureReducers = {
  cart: cartReducer,
  catalog: catalogReducer,
  products: productsReducer,
  promotions: promotionsReducer,
  orders: ordersReducer,
  templates: orderTemplatesReducer,
  notifications: notificationsReducer,
  insights: insightsReducer,
  carousels: carouselsReducer,
  loyalty: loyaltyReducer,
  feedbackTopics: feedbackTopicsReducer,
  widgets: widgetsReducer,
  tutorials: tutorialsReducer,
  warehouses: warehousesReducer,
} satisfies ActionReducerMap<object>;

export const featureEffects: Type<object>[] = [
  CarouselsEffects,
  CartChangeEffects,
  CartReadEffects,
  CartSyncEffects,
  CatalogEffects,
  ChildContactsEffects,
  FeedbackTopicsEffects,
  InsightsEffects,
  LoyaltyEffects,
  NotificationsEffects,
  OfflineCartEffects,
  OrderFollowUpEffects,
  OrderLoadEffects,
  OrderTemplatesEffects,
  OrderToCartEffects,
  ProductsBufferEffects,
  PromotionsEffects,
  PushTokenEffects,
  SaveTemplateEffects,
  TutorialsEffects,
  WarehousesEffects,
  WidgetsEffects,
];
