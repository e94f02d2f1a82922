import type { LineItem } from '#app/api/carts/types';
import type { Product } from '#app/api/catalog/types';
import type { Promotion, PromotionProduct } from '#app/api/marketing/types';
import type { ChosenLine } from '#app/core/quantity/merge-cart-lines';
import {
  completeSetCount,
  linesForSetQuantity,
  promotionProductsWithCart,
  promotionSetProducts,
} from './promotion-sets';

const line = (productId: string, quantity: number, more: Partial<LineItem> = {}) =>
  ({ productId, sku: productId, quantity, packageSize: 24, ...more }) as LineItem;
const condition = (id: string, quantity: number, more: Partial<PromotionProduct> = {}) =>
  ({
    productId: id,
    sku: id,
    quantity,
    conditionProduct: { id, sku: id, packageSize: 24 } as Product,
    ...more,
  }) as PromotionProduct;
const reward = { productId: 'R', rewardProduct: { id: 'R' }, rewardProductQuantity: 2 } as PromotionProduct;

describe('a set of 3 A and 2 B', () => {
  const promotion = { isSet: true, products: [condition('A', 3), condition('B', 2), reward] } as Promotion;

  it('is in the cart as often as all of it is', () => {
    expect(completeSetCount([line('A', 24, { isGift: true }), line('A', 7), line('B', 4)], promotion)).toBe(
      2,
    );
    expect(completeSetCount([line('A', 7)], promotion)).toBe(0);
  });

  it('brings its gifts, up to the limit', () => {
    const shown = (lines: LineItem[]) =>
      promotionSetProducts(lines, { ...promotion, productSetLimit: 1 }).map(({ quantity }) => quantity);
    expect(shown([line('A', 7), line('B', 4)])).toEqual([3, 2, 2]);
    expect(shown([])).toEqual([3, 2]);
  });

  it.each([
    [3, [10, 6]],
    [0, [1, 0]],
  ])('leaves what lies beyond the sets in the cart, with %d sets', (sets, quantities) => {
    const lines = linesForSetQuantity([line('A', 7), line('B', 4)], promotion, sets);
    expect(lines.map(({ quantity }) => quantity)).toEqual(quantities);
  });
});

it('shows what is chosen of each product and unit, and the gifts that it earns', () => {
  const products = [
    condition('A', 1, { rewardProductId: 'R' }),
    condition('B', 1, {
      rewardProductId: 'S',
      conditionProduct: { id: 'B', sku: 'B', unitsOfMeasure: [{ id: 'B' }, { id: 'B-pallet' }] } as Product,
    }),
  ];
  const lines = [
    line('A', 3),
    line('B-pallet', 2),
    line('B', 5),
    line('R', 1, { isGift: true }),
    line('S', 1, { isGift: true }),
  ] as ChosenLine[];
  const shown = promotionProductsWithCart({ products } as Promotion, lines).map(
    ({ sku, quantity, unitsOfMeasure = [] }) => [
      sku,
      quantity,
      ...unitsOfMeasure.map((unit) => unit.quantity),
    ],
  );
  expect(shown).toEqual([
    ['A', 3],
    ['B', 5, 5, 2],
    ['R', 1],
    ['S', 1],
  ]);
});
