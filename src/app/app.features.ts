import type { AreaFeatures } from '#app/core/store/area-features';
import { authFeatures } from '#app/auth/features';
import { cartFeatures } from '#app/cart/features';
import { catalogFeatures } from '#app/catalog/features';
import { coreFeatures } from '#app/core/features';
import { depotsFeatures } from '#app/depots/features';
import { layoutFeatures } from '#app/layout/features';
import { loyaltyFeatures } from '#app/loyalty/features';
import { marketingFeatures } from '#app/marketing/features';
import { notificationsFeatures } from '#app/notifications/features';
import { orderHistoryFeatures } from '#app/order-history/features';
import { orderToolsFeatures } from '#app/order-tools/features';
import { paymentsFeatures } from '#app/payments/features';
import { profileFeatures } from '#app/profile/features';

/** What the feature areas keep in the store and do in the background; it joins after the sign-in. */
export const areaFeatures: AreaFeatures[] = [
  authFeatures,
  cartFeatures,
  catalogFeatures,
  coreFeatures,
  depotsFeatures,
  layoutFeatures,
  loyaltyFeatures,
  marketingFeatures,
  notificationsFeatures,
  orderHistoryFeatures,
  orderToolsFeatures,
  paymentsFeatures,
  profileFeatures,
];
