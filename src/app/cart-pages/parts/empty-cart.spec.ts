/*
 * Checks what `EmptyCart` says while a cart without lines is known, unread, being filled or left
 * behind on the server. Each test brings the real store into a state by dispatching actions, then
 * renders the component and looks for its heading. No heading means that the component does not
 * yet call the cart empty.
 */
import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import type { Cart } from '#app/api/carts/types';
import { cartAddPendingChanges, cartFetched, cartPending } from '#app/cart/index';
import { settingsToggleOnline } from '#app/core/settings/actions';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { selectOpenModals } from '#app/ui/modals/store/index';
import { read, startStore } from '../../../testing/store-test-bed';
import { EmptyCart } from './empty-cart';
import { provideCartView } from './provide-cart-view';

// The last two rows differ in `outletId` alone: without a network, a cart that names its outlet
// has been read before, and one without an outlet has not.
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
  // The cart has an id but no lines, and a product is waiting. That makes `isBeingFilled` true and
  // `isKnown` false, so the placeholder rows appear in place of the heading.
  store.dispatch(cartAddPendingChanges({ pending, processing: [], changedItems: [] }));
  const fixture = TestBed.createComponent(EmptyCart);
  fixture.detectChanges();
  expect((fixture.nativeElement as HTMLElement).querySelector('h2')).toBeNull();
});

it('an empty cart leads to the catalogue, also from the sheet over a page', () => {
  const { store } = startStore(...provideCartView('overlay'));
  store.dispatch(cartFetched({ id: 'cart-1', items: [], outletId: 'out-1' } as unknown as Cart));
  // The sheet has to be open first, or the empty list of modals at the end would prove nothing.
  TestBed.inject(ModalService).toggleModal(ModalId.basketOverlayPopup, true, 'widget');
  // Replaces the navigation, so that the test needs no route for the catalogue.
  const navigate = vi.spyOn(TestBed.inject(Router), 'navigateByUrl').mockResolvedValue(true);
  const fixture = TestBed.createComponent(EmptyCart);
  fixture.detectChanges();
  (fixture.nativeElement as HTMLElement).querySelector('button')?.click();
  expect(navigate).toHaveBeenCalledWith('/brands/all');
  expect(read(selectOpenModals)).toEqual([]);
});

// Follows one component through a change of network, because `isKnown` depends on its previous
// value. Offline the cart counts as empty; once online, that knowledge is dropped until a cart
// with an id arrives.
it('nobody calls a cart empty after a time without the network before the server has shown its own', () => {
  const { store } = startStore(...provideCartView('page'));
  const show = (id: string) =>
    store.dispatch(cartFetched({ id, items: [], outletId: 'out-1' } as unknown as Cart));
  store.dispatch(settingsToggleOnline(false));
  show('');
  const fixture = TestBed.createComponent(EmptyCart);
  // Renders again before each look, so every call sees the latest dispatch. Without a heading the
  // optional chaining gives `undefined`, not null.
  const title = () => {
    fixture.detectChanges();
    return (fixture.nativeElement as HTMLElement).querySelector('h2')?.textContent;
  };
  expect(title()).toBe('shared.cart-sidebar.empty');
  // The changed `isOnline` is what keeps the earlier true from being carried over.
  store.dispatch(settingsToggleOnline(true));
  store.dispatch(cartPending());
  expect(title()).toBeUndefined();
  show('cart-1');
  expect(title()).toBe('shared.cart-sidebar.empty');
});
