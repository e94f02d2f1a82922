/*
 * Follows one cart through several attempts to reach the checkout and records whether the dialog
 * opens or the router moves on. An offer is known by its promotion and the lacking quantity, so
 * the steps differ only in which of these are new.
 */
import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import type { Cart, LineItem } from '#app/api/carts/types';
import type { Promotion } from '#app/api/marketing/types';
import { cartFetched, cartOrdered } from '#app/cart/index';
import { initialCartState } from '#app/cart/store/state';
import { settingsFetched } from '#app/core/settings/actions';
import { promotionsFetched } from '#app/marketing/index';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { settingsWith } from '../../../testing/settings-with';
import { startStore } from '../../../testing/store-test-bed';
import { CheckoutRoad } from '../checks/checkout-road';
import { provideCartView } from '../parts/provide-cart-view';
import { PromotionOffer } from './promotion-offer';

it('asks on the way from the cart to the checkout about gifts that have come within reach, and about no other', () => {
  const { store } = startStore(...provideCartView('page'));
  store.dispatch(settingsFetched(settingsWith('PromotionSuggestions')));
  // Both products have a step of 6, so 4 ale lack 2 and 5 stout lack 1.
  const promotions = ['ale', 'stout'].map((productId) => {
    const product = { productId, quantity: 6, rewardProductId: 'gift', rewardProductQuantity: 1 };
    return { id: productId, products: [product] } as Promotion;
  });
  store.dispatch(promotionsFetched([{ id: '', promotions }]));
  const fill = (quantities: Record<string, number>) => {
    const items = Object.entries(quantities).map(
      ([productId, quantity]) =>
        ({ id: productId, productId, quantity, validationErrors: [] }) as unknown as LineItem,
    );
    // Each call replaces the whole cart under the same id, so what was offered before is still
    // remembered.
    store.dispatch(cartFetched({ ...initialCartState.data.cart, id: 'cart', isValid: true, items } as Cart));
  };
  const open = vi.spyOn(TestBed.inject(ModalService), 'toggleModal').mockReturnValue();
  const navigate = vi.spyOn(TestBed.inject(Router), 'navigateByUrl').mockResolvedValue(true);
  // Clears earlier calls first, so each result holds one attempt: the dialog's calls, then the
  // router's. The mocks keep their return values.
  const goOn = () => {
    open.mockClear();
    navigate.mockClear();
    TestBed.inject(CheckoutRoad).navigateToCheckout();
    return [open.mock.calls, navigate.mock.calls];
  };

  fill({ ale: 4 });
  // The way to the cart asks first; the checkout then stays silent about the same 2 ale.
  expect(TestBed.inject(PromotionOffer).offer('/cart')).toBe(true);
  expect(goOn()).toEqual([[], [['/checkout']]]);
  // The ale offer is old, but 1 lacking stout is new, and one new offer is enough to ask.
  fill({ ale: 4, stout: 5 });
  expect(goOn()).toEqual([[[ModalId.suggestedPromotions, true, { redirectUrl: '/checkout' }]], []]);
  // Stout is at its full step, which leaves only the ale offer that was already made.
  fill({ ale: 4, stout: 6 });
  expect(goOn()).toEqual([[], [['/checkout']]]);
  const { cart, changesBuffer } = initialCartState.data;
  // Ordering ends the memory: the same 2 ale are offered again, although the next cart also has
  // the id 'cart'.
  store.dispatch(cartOrdered({ cart: { ...cart, id: 'cart' }, changesBuffer }));
  fill({ ale: 4 });
  expect(goOn()).toEqual([[[ModalId.suggestedPromotions, true, { redirectUrl: '/checkout' }]], []]);
});
