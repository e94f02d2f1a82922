/*
 * Checks which sums of one cart `CartInformer` shows, by country and by whether the sum stands
 * alone. The three sums differ, so each text reveals its field: 950 is the subtotal, 929 the
 * extended price and 1089 the total.
 */
import { TestBed } from '@angular/core/testing';
import type { Cart, LineItem } from '#app/api/carts/types';
import { cartFetched } from '#app/cart/index';
import { OPCO_CONFIGURATION, opcoConfiguration } from '#app/core/config/opco-configuration';
import { startStore } from '../../../testing/store-test-bed';
import { CartInformer } from './cart-informer';

it.each([
  ['CZ', false, ['1089']],
  ['NG', false, ['950', '929']],
  ['NG', true, ['1089']],
] as const)('says in %s, alone: %s, what the cart comes to', (currentConfigurationName, isAlone, amounts) => {
  const useValue = { ...opcoConfiguration, currentConfigurationName };
  const { store } = startStore({ provide: OPCO_CONFIGURATION, useValue });
  const items = [{ productId: 'beer', quantity: 1 } as LineItem];
  store.dispatch(
    cartFetched({ id: 'cart-1', items, subTotal: 950, extendedPriceTotal: 929, total: 1089 } as Cart),
  );
  const fixture = TestBed.createComponent(CartInformer);
  fixture.componentRef.setInput('isItemsNumberHidden', isAlone);
  fixture.detectChanges();
  // Earlier amounts stand in `s` and the last in `b`. The query returns them in document order, so
  // their sequence is tested as well.
  const shown = (fixture.nativeElement as HTMLElement).querySelectorAll('s, b');
  expect([...shown].map(({ textContent }) => textContent)).toEqual(amounts);
});
