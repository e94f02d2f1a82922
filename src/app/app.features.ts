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
import { CarouselsEffects } from '#app/home/carousels/effects';
import { carouselsReducer } from '#app/home/carousels/reducer';
import { InsightsEffects } from '#app/home/insights/effects';
import { insightsReducer } from '#app/home/insights/reducer';
import { PromotionsEffects } from '#app/home/promotions/effects';
import { promotionsReducer } from '#app/home/promotions/reducer';
import { WidgetsEffects } from '#app/home/widgets/effects';
import { widgetsReducer } from '#app/home/widgets/reducer';
import { TutorialsEffects } from '#app/layout/tutorials/effects';
import { tutorialsReducer } from '#app/layout/tutorials/reducer';
import { WarehousesEffects } from '#app/outlet-and-depot/warehouses/effects';
import { warehousesReducer } from '#app/outlet-and-depot/warehouses/reducer';
import { OrderTemplatesEffects } from '#app/order-tools/templates/effects';
import { orderTemplatesReducer } from '#app/order-tools/templates/reducer';
import { OrderFollowUpEffects } from '#app/orders/store/follow-up-effects';
import { OrderLoadEffects } from '#app/orders/store/load-effects';
import { ordersReducer } from '#app/orders/store/reducer';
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
