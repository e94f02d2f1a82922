import type { FeaturesService } from '#app/core/features/features-service';

/** On phones the cart can be a sheet over the page. An order split by supplier is put together on a page. */
export const hasBasketOverlay = (features: FeaturesService): boolean =>
  features.EnableBasketOverlay && !features.SplitOrdersBySuppliersWhenCheckout;
