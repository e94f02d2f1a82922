import type { LineItem } from '#app/api/carts/types';
import type { Product, ProductRecord } from '#app/api/catalog/types';
import type { Promotion, PromotionProduct } from '#app/api/marketing/types';

export interface CartOfPromotion {
  lines: readonly LineItem[];
  countsPackages: boolean;
  /** Where each store has lines of its own, the one whose lines count. */
  storeId?: string | null;
}

const packagesOf = ({ quantity, packageSize }: ProductRecord, countsPackages: boolean): number =>
  countsPackages || !packageSize ? quantity : quantity / packageSize;

/** What has to be bought, with what the cart holds of it, and then the gifts that have been earned. */
export function promotionProductsWithCart(promotion: Promotion, cart: CartOfPromotion): ProductRecord[] {
  const wanted = promotion.products.map((item) => ({
    item,
    product: conditionProduct(promotion, item, cart),
  }));
  const conditions = wanted.flatMap(({ product }) => product ?? []);
  if (!conditions.length) return [];
  const isEarned = ({ sku }: PromotionProduct) =>
    !sku || conditions.some((product) => product.sku === sku && product.quantity > 0);
  const rewardIds = promotion.products
    .filter(isEarned)
    .flatMap(({ rewardProductId }) => rewardProductId ?? []);
  const gifts = cart.lines
    .filter(({ isGift, productId }) => isGift && rewardIds.includes(productId))
    .map((line) => ({
      ...line,
      quantity: packagesOf(line, cart.countsPackages || Boolean(promotion.isSet)),
    }));
  return [...conditions, ...gifts];
}

function conditionProduct(
  { isSet }: Promotion,
  { conditionProduct: product, storeIds }: PromotionProduct,
  { countsPackages, lines, storeId }: CartOfPromotion,
): Product | undefined {
  if (!product) return undefined;
  const shown = storeIds ? { ...product, storeIds } : product;
  if (isSet) return shown;
  const line = lines.find(
    ({ isGift, sku, ...other }) =>
      !isGift && sku === product.sku && (storeId === undefined || other.storeId === storeId),
  );
  const { packageSize } = product;
  return {
    ...shown,
    quantity: line ? packagesOf({ ...line, packageSize }, countsPackages) : 0,
  };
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
  lines: readonly LineItem[],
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
): Quantity[] {
  const sets = completeSetCount(lines, promotion);
  return promotion.products
    .filter(({ rewardProduct }) => !rewardProduct)
    .map(({ productId, quantity }) => {
      const current = inCart(lines, productId);
      const surplus = current >= quantity ? current - quantity * sets : current;
      return { productId, quantity: quantity * newSetQuantity + surplus };
    });
}
