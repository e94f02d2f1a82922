/*
 * Renders ToCartBar on a real store and reads the amount from the page, so that selectors,
 * subtotal and currency format are tested together.
 */
import { TestBed } from '@angular/core/testing';
import type { Cart, LineItem } from '#app/api/carts/types';
import { cartFetched } from '#app/cart/index';
import { FeatureName } from '#app/core/config/feature-name';
import { settingsFetched, settingsStoreFetched } from '#app/core/settings/actions';
import { plainNumbers, settingsWith } from '../../testing/settings-with';
import { startStore } from '../../testing/store-test-bed';
import { ToCartBar } from './to-cart-bar';

it('tells what the goods cost after the promotions, and before the coupon', async () => {
  const { store } = startStore();
  // The subtotal appears only with the overlay; without this feature the bar would show other
  // figures.
  store.dispatch(settingsFetched(settingsWith(FeatureName.EnableBasketOverlay)));
  store.dispatch(settingsStoreFetched([{ id: '', settings: { currencyFormat: plainNumbers } }]));
  const items = [{ id: 'l-1', quantity: 1 } as LineItem];
  // The total discount of 300 includes the coupon's 100, which leaves 200 for the promotions: 1000
  // - 200 = 800.
  const cart = { id: 'c', items, subTotal: 1000, discountTotal: 300, couponDiscountAmount: 100 };
  store.dispatch(cartFetched(cart as Cart));
  const fixture = TestBed.createComponent(ToCartBar);
  await fixture.whenStable();
  const page = fixture.nativeElement as HTMLElement;
  expect(page.querySelector('.order-total__amount')?.textContent.trim()).toBe('800');
});
