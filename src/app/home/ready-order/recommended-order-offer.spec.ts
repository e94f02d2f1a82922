/*
 * Checks when RecommendedOrderOffer opens its modal and when it stays quiet. Time is faked and the
 * modal service replaced, so each test counts openings while it moves the clock or changes the
 * outlet in localStorage, where the date of the next offer is kept as well.
 */
import { TestBed } from '@angular/core/testing';
import type { Product } from '#app/api/catalog/types';
import { settingsFetched } from '#app/core/settings/actions';
import { settingsReducer } from '#app/core/settings/reducer';
import { ModalService } from '#app/ui/modals/modal-service';
import { settingsWith } from '../../../testing/settings-with';
import { startStore } from '../../../testing/store-test-bed';
import { RecommendedOrderOffer } from './recommended-order-offer';

const products = [{ id: 'lager', quantity: 48 }] as Product[];

function start(interval: number) {
  const toggleModal = vi.fn();
  const { store } = startStore(
    { settings: settingsReducer },
    { provide: ModalService, useValue: { toggleModal } },
  );
  store.dispatch(
    settingsFetched({
      ...settingsWith(),
      displayOrderSuggestionPopupOnHomePage: true,
      sourceToDisplaySuggestionProductsOnPopup: 'OKTRA',
      productRecommendationInterval: interval,
    }),
  );
  localStorage.setItem('company_id', 'bar-1');
  return { toggleModal, offer: TestBed.inject(RecommendedOrderOffer) };
}

// With an interval of 2, the next offer is due three days after the midnight that began 1 March.
// In UTC that is stored as 2026-03-04, in zones east of it as 2026-03-03; the times tested below
// fit both.
beforeEach(() => vi.useFakeTimers({ now: new Date('2026-03-01T10:00:00') }));
afterEach(() => vi.useRealTimers());

it('offers one of each, and then not again for some days, each outlet for itself', () => {
  const { offer, toggleModal } = start(2);
  offer.offer(products);
  expect(toggleModal).toHaveBeenCalledWith('recommended-order', true, {
    products: [{ id: 'lager', quantity: 1 }],
    location: 'Home',
  });
  // The quantity of 1 is set on a copy, so the caller's products keep theirs.
  expect(products[0]?.quantity).toBe(48);

  vi.setSystemTime(new Date('2026-03-02T23:00:00Z'));
  offer.offer(products);
  expect(toggleModal).toHaveBeenCalledOnce();
  localStorage.setItem('company_id', 'bar-2');
  offer.offer(products);
  expect(toggleModal).toHaveBeenCalledTimes(2);
  localStorage.setItem('company_id', 'bar-1');
  // Exactly the stored moment is already due.
  vi.setSystemTime(new Date('2026-03-04T00:00:00Z'));
  offer.offer(products);
  expect(toggleModal).toHaveBeenCalledTimes(3);
});

it('keeps no date where the country names no interval', () => {
  const { offer, toggleModal } = start(0);
  offer.offer(products);
  // An empty list ends before the date is looked at, so the count stays at one.
  offer.offer([]);
  expect(toggleModal).toHaveBeenCalledOnce();
  expect(localStorage.getItem('recommended-product_bar-1')).toBeNull();
});
