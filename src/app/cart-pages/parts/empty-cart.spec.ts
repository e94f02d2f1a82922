import { TestBed } from '@angular/core/testing';
import type { Cart } from '#app/api/carts/types';
import { cartAddPendingChanges, cartFetched } from '#app/cart/index';
import { settingsToggleOnline } from '#app/core/settings/actions';
import { startStore } from '../../../testing/store-test-bed';
import { EmptyCart } from './empty-cart';
import { provideCartView } from './provide-cart-view';

it.each([
  ['is empty', true, 'out-1', 'shared.cart-sidebar.empty'],
  ['was empty when the network was left', false, 'out-1', 'shared.cart-sidebar.empty'],
  ['has stayed on the server', false, '', 'cart-pages.unread.title'],
])('a cart that %s says so', (_, isOnline, outletId, title) => {
  const { store } = startStore(...provideCartView('page'));
  store.dispatch(settingsToggleOnline(isOnline));
  store.dispatch(cartFetched({ id: 'cart-1', items: [], outletId } as unknown as Cart));
  const fixture = TestBed.createComponent(EmptyCart);
  fixture.detectChanges();
  const page = fixture.nativeElement as HTMLElement;
  expect(page.querySelector('h2')?.textContent).toBe(title);
});

it('a cart whose first product is still being saved is not called empty', () => {
  const { store } = startStore(...provideCartView('page'));
  store.dispatch(cartFetched({ id: 'cart-1', items: [], outletId: 'out-1' } as unknown as Cart));
  const pending = [{ productId: 'beer', quantity: 2 }];
  store.dispatch(cartAddPendingChanges({ pending, processing: [], changedItems: [] }));
  const fixture = TestBed.createComponent(EmptyCart);
  fixture.detectChanges();
  expect((fixture.nativeElement as HTMLElement).querySelector('h2')).toBeNull();
});
