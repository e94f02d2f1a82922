/*
 * Feeds hand-made carts, insights and promotions straight to the selector's projector, so no store
 * is needed, and asks the resulting function about several page addresses.
 */
import type { Cart } from '#app/api/carts/types';
import type { Insight, Promotion } from '#app/api/marketing/types';
import { selectIsOfferInCart } from './offer-in-cart';

describe('selectIsOfferInCart', () => {
  const cart = { items: [{ productId: 'lager' }] } as unknown as Cart;
  const insights = [
    { code: 'summer', products: [{ id: 'lager' }] },
    { code: 'winter', products: [{ id: 'stout' }] },
  ] as unknown as Insight[];
  const promotions = [{ products: [{ productId: 'pils' }] }] as unknown as Promotion[];

  // The query after "summer" is cut off. "/trends" carries no code, so no insight matches.
  it.each([
    ['/brands/all', true],
    ['/trends', false],
    ['/trends/summer?from=home', true],
    ['/trends/winter', false],
    ['/promotions', false],
    ['/home', false],
  ])('says of %s: %s', (url, expected) => {
    expect(selectIsOfferInCart.projector(cart, insights, promotions)(url)).toBe(expected);
  });
});
