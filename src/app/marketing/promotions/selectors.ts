import { createFeatureSelector, createSelector } from '@ngrx/store';
import type { LineItem } from '#app/api/carts/types';
import type { Promotion, PromotionProduct } from '#app/api/marketing/types';
import { selectCart } from '#app/cart/index';
import { selectFfcId } from '#app/core/settings/selectors';
import { ofCenter } from '#app/core/store/of-center';
import type { PromotionsState } from './state';

/** What the cart lacks to earn the next reward of a promotion. */
export interface SuggestedPromotion {
  promotion: Promotion;
  products: { product: PromotionProduct; suggestedQuantity: number }[];
}

const selectPromotions = createFeatureSelector<PromotionsState>('promotions');
const selectPromotionsData = createSelector(selectPromotions, (state) => state.data);

export const selectPromotionsPending = createSelector(selectPromotions, (state) => state.pending);

export const selectCenterPromotions = createSelector(
  selectPromotionsData,
  selectFfcId,
  ({ slots }, centerId) => ofCenter(slots, centerId)?.promotions ?? [],
);
export const selectStorefrontPromotions = createSelector(selectCenterPromotions, (promotions) =>
  promotions.filter((promotion) => promotion.showOnStorefront),
);
export const selectSuggestedPromotions = createSelector(
  selectCenterPromotions,
  selectCart,
  (promotions, { items }) => promotions.flatMap((promotion) => suggest(promotion, items)),
);
/** Offered once on each device. */
export const selectOrderSuggestionToShow = createSelector(
  selectPromotionsData,
  (data) => data.orderSuggestion,
);

/** Only a promotion of a single product can be completed with a single click. */
function suggest(promotion: Promotion, lines: readonly LineItem[]): SuggestedPromotion[] {
  const [product, ...others] = promotion.products;
  if (!product || others.length || !rewardsWithGoods(product)) return [];
  const started = lines
    .filter(({ isGift, productId }) => !isGift && productId === product.productId)
    .map(({ quantity }) => quantity % product.quantity)
    .find((rest) => rest > 0);
  return started
    ? [{ promotion, products: [{ product, suggestedQuantity: product.quantity - started }] }]
    : [];
}

const rewardsWithGoods = (product: PromotionProduct): boolean =>
  Boolean(product.quantity && product.rewardProductId && product.rewardProductQuantity) &&
  !product.rewardDiscountAmount;
