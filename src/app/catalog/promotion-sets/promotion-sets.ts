import type { LineItem } from '#app/api/carts/types';
import type { Product, ProductRecord } from '#app/api/catalog/types';
import type { Promotion, PromotionProduct } from '#app/api/marketing/types';
import type { CartItemChange } from '#app/cart/index';
import { type ChosenLine, mergeCartLinesIntoProducts } from '#app/core/quantity/merge-cart-lines';

/** What has to be bought, with what is chosen of it, and then the gifts that have been earned. */
export function promotionProductsWithCart(
  { products }: Promotion,
  lines: readonly ChosenLine[],
): ProductRecord[] {
  const conditions = products.flatMap(({ conditionProduct, storeIds }) =>
    conditionProduct ? withLine({ ...conditionProduct, ...(storeIds && { storeIds }) }, lines) : [],
  );
  if (!conditions.length) return [];
  const isEarned = ({ sku }: PromotionProduct) =>
    !sku || conditions.some((product) => product.sku === sku && product.quantity > 0);
  const rewardIds = products.filter(isEarned).flatMap(({ rewardProductId }) => rewardProductId ?? []);
  const gifts = lines.filter(({ isGift, productId }) => isGift && rewardIds.includes(productId));
  return [...conditions, ...(gifts as LineItem[])];
}

/** The product as the cart holds it. Its units of measure have lines of their own. */
function withLine(product: Product, lines: readonly ChosenLine[]): Product {
  const line = lines.find(
    ({ isGift, productId, sku }) => !isGift && (productId === product.id || sku === product.sku),
  );
  const [merged = product] = mergeCartLinesIntoProducts([product], lines);
  return { ...merged, quantity: line?.quantity ?? 0 };
}

type Quantity = Pick<LineItem, 'productId' | 'quantity'> & { isGift?: boolean };

/** Gifts earn nothing. */
const inCart = (lines: readonly Quantity[], id: string): number =>
  lines.find(({ isGift, productId }) => !isGift && productId === id)?.quantity ?? 0;

/** How many whole sets the cart holds. */
export function completeSetCount(lines: readonly Quantity[], { products }: Promotion): number {
  const counts = products
    .filter(({ conditionProduct }) => conditionProduct)
    .map(({ productId, quantity }) => Math.floor(inCart(lines, productId) / quantity));
  return counts.length ? Math.min(...counts) : 0;
}

/** What a set consists of; once the cart holds one, with the gifts that it brings. */
export function promotionSetProducts(
  lines: readonly Quantity[],
  promotion: Promotion,
): (Product | PromotionProduct)[] {
  const { products, productSetLimit } = promotion;
  const sets = Math.min(completeSetCount(lines, promotion), productSetLimit || Infinity);
  return products.flatMap((item): (Product | PromotionProduct)[] => {
    const { conditionProduct, quantity, rewardProduct, rewardProductQuantity = 0 } = item;
    if (rewardProduct && sets > 0) {
      return [{ ...rewardProduct, quantity: sets * rewardProductQuantity, isGift: true }];
    }
    if (conditionProduct) return [{ ...conditionProduct, quantity }];
    return rewardProduct ? [] : [item];
  });
}

/** The lines that give the cart so many sets. What it holds beyond whole sets stays. */
export function linesForSetQuantity(
  lines: readonly Quantity[],
  promotion: Promotion,
  newSetQuantity: number,
): CartItemChange[] {
  const sets = completeSetCount(lines, promotion);
  return promotion.products
    .filter(({ rewardProduct }) => !rewardProduct)
    .map(({ conditionProduct, productId, quantity }) => {
      const current = inCart(lines, productId);
      const surplus = current >= quantity ? current - quantity * sets : current;
      return {
        productId,
        quantity: quantity * newSetQuantity + surplus,
        packageSize: conditionProduct?.packageSize,
        product: current ? undefined : conditionProduct,
      };
    });
}
