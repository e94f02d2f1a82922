import { Type } from '@angular/core';
import { ProductsBufferEffects } from '#app/cart/store/buffer-effects';
import { CartChangeEffects } from '#app/cart/store/change-effects';
import { OfflineCartEffects } from '#app/cart/store/offline-effects';
import { OrderToCartEffects } from '#app/cart/store/order-effects';
import { CartReadEffects } from '#app/cart/store/read-effects';
import { SaveTemplateEffects } from '#app/cart/store/template-effects';
import { CartSyncEffects } from '#app/catalog/cart-sync-effects';
import { CatalogEffects } from '#app/catalog/store/effects';
import { NotificationsEffects } from '#app/device/notifications/effects';
import { CarouselsEffects } from '#app/home/carousels/effects';
import { InsightsEffects } from '#app/home/insights/effects';
import { PromotionsEffects } from '#app/home/promotions/effects';
import { WidgetsEffects } from '#app/home/widgets/effects';
import { TutorialsEffects } from '#app/layout/tutorials/effects';
import { WarehousesEffects } from '#app/layout/warehouses/effects';
import { OrderTemplatesEffects } from '#app/order-tools/templates/effects';
import { OrderFollowUpEffects } from '#app/orders/store/follow-up-effects';
import { OrderLoadEffects } from '#app/orders/store/load-effects';
import { FeedbackTopicsEffects } from '#app/profile/feedback-topics/effects';
import { LoyaltyEffects } from '#app/rewards/loyalty/effects';

/** The side effects of every feature area; loaded together after the sign-in. */
export const featureEffects: Type<object>[] = [
  CarouselsEffects,
  CartChangeEffects,
  CartReadEffects,
  CartSyncEffects,
  CatalogEffects,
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
  SaveTemplateEffects,
  TutorialsEffects,
  WarehousesEffects,
  WidgetsEffects,
];
