import type { Promotion, PromotionProduct } from '#app/api/marketing/types';
import type { WantedLine } from '#app/cart/index';

/** What the cart lacks to earn the next reward of a promotion, in the unit in which the server counts. */
export interface SuggestedPromotion {
  promotion: Promotion;
  products: { product: PromotionProduct; suggestedQuantity: number }[];
}

/** Discounts need no full step. */
const rewardsWithGoods = (product: PromotionProduct): boolean =>
  Boolean(product.quantity && product.rewardProductId && product.rewardProductQuantity) &&
  !product.rewardDiscountAmount;

/** Nothing when no line stands between two steps of the promotion. */
export function suggestionFor(
  promotion: Promotion,
  lines: readonly WantedLine[],
): SuggestedPromotion | undefined {
  const products = promotion.products.filter(rewardsWithGoods).flatMap((product) => {
    const started = lines
      .filter(({ isGift, productId }) => !isGift && productId === product.productId)
      .map(({ quantity }) => quantity % product.quantity)
      .find((rest) => rest > 0);
    return started ? [{ product, suggestedQuantity: product.quantity - started }] : [];
  });
  return products.length ? { promotion, products } : undefined;
}
