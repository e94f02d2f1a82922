/*
 * Pins down which quantities are suggested for given lines, from promotions in the store to the
 * service's result. Each case names the steps, the lines and the expected pairs of product and
 * lacking quantity.
 */
import { TestBed } from '@angular/core/testing';
import { firstValueFrom } from 'rxjs';
import type { LineItem } from '#app/api/carts/types';
import type { Promotion, PromotionProduct } from '#app/api/marketing/types';
import { promotionsFetched } from '#app/marketing/index';
import { startStore } from '../../../testing/store-test-bed';
import { PromotionSuggestionsService } from './promotion-suggestions-service';

const line = (productId: string, quantity: number, isGift = false) =>
  ({ productId, quantity, isGift }) as LineItem;
/**
 * A step that gives one gift by default; more overrides single fields, such as a discount in place
 * of the plain gift.
 */
const step = (productId: string, quantity: number, more: Partial<PromotionProduct> = {}) =>
  ({ productId, quantity, rewardProductId: 'gift', rewardProductQuantity: 1, ...more }) as PromotionProduct;

// The next full step counts: 7 ale at a step of 6 lack 5 for 12, while 12 lack nothing. The 3 gift
// ales are ignored, so 4 lack 2. Of two products only the incomplete one is named. A step of 0
// yields no suggestion.
it.each<[string, PromotionProduct[], LineItem[], [string, number][]]>([
  ['what the next step needs', [step('ale', 6)], [line('ale', 7)], [['ale', 5]]],
  ['nothing at a full step', [step('ale', 6)], [line('ale', 12)], []],
  ['no gift', [step('ale', 6)], [line('ale', 3, true), line('ale', 4)], [['ale', 2]]],
  ['a part of a unit', [step('ale', 2)], [line('ale', 0.5)], [['ale', 1.5]]],
  [
    'one of two products',
    [step('ale', 6), step('stout', 4)],
    [line('ale', 6), line('stout', 1)],
    [['stout', 3]],
  ],
  ['no discount', [step('ale', 6, { rewardDiscountAmount: 10 })], [line('ale', 1)], []],
  ['no promotion without a step', [step('ale', 0)], [line('ale', 1)], []],
])('suggests %s', async (_, products, lines, expected) => {
  const { store } = startStore();
  const promotions = [{ id: 'promotion', products } as unknown as Promotion];
  store.dispatch(promotionsFetched([{ id: '', promotions }]));
  const service = TestBed.inject(PromotionSuggestionsService);
  // The promotions must be dispatched before this, because only the first value is taken.
  const suggestions = await firstValueFrom(service.getSuggestedPromotions(lines));
  const found = suggestions.flatMap((suggestion) => suggestion.products);
  expect(found.map(({ product, suggestedQuantity }) => [product.productId, suggestedQuantity])).toEqual(
    expected,
  );
});
