/*
 * Runs `offerReadyOrder` against a store with the real cart, marketing and settings reducers, and
 * reads from a mocked modal service which dialogs it opens. Each call of `enter` stands for one
 * visit with a fresh store. Local storage and the fake clock outlast a visit, which lets one test
 * play several visits in a row.
 */
import { TestBed } from '@angular/core/testing';
import type { Product } from '#app/api/catalog/types';
import type { AppSettings } from '#app/api/settings/types';
import { cartRecommendedProductsSuccess } from '#app/cart/index';
import { FeatureName } from '#app/core/config/feature-name';
import { settingsFetched } from '#app/core/settings/actions';
import { settingsReducer } from '#app/core/settings/reducer';
import { promotionsGetOrderSuggestionsSuccess } from '#app/marketing/promotions/actions';
import { ModalService } from '#app/ui/modals/modal-service';
import { slicesOf } from '#app/core/store/area-features';
import { cartFeatures } from '#app/cart/features';
import { marketingFeatures } from '#app/marketing/features';
import { settingsWith } from '../../../testing/settings-with';
import { startStore } from '../../../testing/store-test-bed';
import { offerReadyOrder } from './ready-order-offers';

/**
 * Ends with the outlet that `beforeEach` stores, as the key in local storage does.
 */
const dateKey = 'recommended-product_out-1';

describe('ready orders on the listing', () => {
  const toggleModal = vi.fn();

  /** Opens the page; tells which dialogs it has opened. */
  function enter(settings: Partial<AppSettings>): unknown[] {
    // The mock is shared by all visits; without this the dialogs of an earlier one would count
    // again.
    toggleModal.mockClear();
    const { store } = startStore(
      { ...slicesOf(cartFeatures, marketingFeatures), settings: settingsReducer },
      { provide: ModalService, useValue: { toggleModal } },
    );
    const features = settingsWith(FeatureName.OrderSuggestions, FeatureName.EnableProductRecommendation);
    // Must come before the offer, which reads the settings once and does not wait for them.
    store.dispatch(settingsFetched({ ...features, ...settings }));
    TestBed.runInInjectionContext(offerReadyOrder);
    // Both answers arrive on every visit, so a dialog from the wrong source would show up in the
    // result.
    store.dispatch(promotionsGetOrderSuggestionsSuccess({ id: 's', title: 'For Friday', products: [] }));
    store.dispatch(cartRecommendedProductsSuccess([{ id: 'p', quantity: 0 } as Product]));
    // Destroys the injector and with it the subscriptions of this visit, before the next one sets
    // up its own store.
    TestBed.resetTestingModule();
    return toggleModal.mock.calls.map(([id]) => id);
  }

  beforeEach(() => {
    localStorage.clear();
    localStorage.setItem('company_id', 'out-1');
    // Months count from 0, so this is 6 May 2026 at 15:00.
    vi.useFakeTimers({ now: new Date(2026, 4, 6, 15) });
  });
  afterEach(() => vi.useRealTimers());

  it.each<[string, Partial<AppSettings>, string[]]>([
    ['that the server suggests', {}, ['fast-order']],
    ['of what is recommended', { sourceToDisplaySuggestionProductsOnPopup: 'OKTRA' }, ['recommended-order']],
    ['nowhere when the home page does', { displayOrderSuggestionPopupOnHomePage: true }, []],
  ])('offers one %s', (_, settings, dialogs) => {
    expect(enter(settings)).toEqual(dialogs);
  });

  it('offers recommendations again some days later, on the visit after the one that finds the date passed', () => {
    const settings = { sourceToDisplaySuggestionProductsOnPopup: 'OKTRA', productRecommendationInterval: 2 };
    expect(enter(settings)).toHaveLength(1);
    // Counts from midnight of the visit: 6 May plus 2 + 1 days is 9 May at 0:00.
    expect(localStorage.getItem(dateKey)).toBe(new Date(2026, 4, 9).toISOString());
    vi.setSystemTime(new Date(2026, 4, 8, 23, 59));
    expect(enter(settings)).toHaveLength(0);
    vi.setSystemTime(new Date(2026, 4, 9));
    // The first visit on the 9th removes the date without an offer; the second finds none and
    // offers.
    expect(enter(settings)).toHaveLength(0);
    expect(enter(settings)).toHaveLength(1);
  });
});
