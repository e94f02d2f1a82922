/*
 * Plays visits to the two pages that can offer a ready order, and checks which dialog opens, what
 * it holds and how long the next offer is held back. One call of enter is a whole visit: it
 * applies the settings, opens the page in an injector of its own, delivers the replies and leaves.
 * Remembered offers, the outlet id and the next date lie in local storage, which outlasts a visit
 * but is cleared before each test. The clock is faked and moves only when a test sets it.
 */
import { HttpTestingController } from '@angular/common/http/testing';
import { createEnvironmentInjector, EnvironmentInjector, runInInjectionContext } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideEffects } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import type { Product } from '#app/api/catalog/types';
import type { AppSettings } from '#app/api/settings/types';
import { cartRecommendedProducts, cartRecommendedProductsSuccess } from '#app/cart/index';
import { FeatureName } from '#app/core/config/feature-name';
import { settingsFetched } from '#app/core/settings/actions';
import { ModalService } from '#app/ui/modals/modal-service';
import { settingsWith } from '../../../testing/settings-with';
import { startStore } from '../../../testing/store-test-bed';
import { PromotionsEffects } from '../promotions/effects';
import { OfferingPage, offerReadyOrder } from './ready-order-offers';

const suggestionPath = '/storefrontapi/kav/marketing/suggestions/v2';
/**
 * The prefix of the key is followed by the outlet id that beforeEach stores.
 */
const dateKey = 'recommended-product_out-1';
const recommends = { sourceToDisplaySuggestionProductsOnPopup: 'OKTRA' };
const onHome = { displayOrderSuggestionPopupOnHomePage: true };

describe('ready orders', () => {
  const toggleModal = vi.fn();
  let store: Store;
  let http: HttpTestingController;

  /** Opens a page; tells which dialogs it has opened. */
  function enter(page: OfferingPage, settings: Partial<AppSettings>, suggestion = 's', leavesEarly = false) {
    toggleModal.mockClear();
    const features = settingsWith(FeatureName.OrderSuggestions, FeatureName.EnableProductRecommendation);
    store.dispatch(settingsFetched({ ...features, ...settings }));
    // Removes the products of the visit before, which would otherwise be offered as soon as the
    // page opens.
    store.dispatch(cartRecommendedProductsSuccess([]));
    // takeUntilDestroyed binds the offer to this injector, so destroying it stands for leaving the
    // page.
    const visit = createEnvironmentInjector([], TestBed.inject(EnvironmentInjector));
    runInInjectionContext(visit, () => offerReadyOrder(page));
    if (leavesEarly) visit.destroy();
    // match accepts that there is no request, as on visits that offer recommendations. After an
    // early leave the effect still gets the reply, but the page no longer listens.
    for (const request of http.match(suggestionPath)) request.flush({ id: suggestion, products: [{}] });
    store.dispatch(cartRecommendedProductsSuccess([{ id: 'p', packageSize: 24, quantity: 48 } as Product]));
    if (!leavesEarly) visit.destroy();
    return toggleModal.mock.calls.map(([id]) => id);
  }

  beforeEach(() => {
    localStorage.clear();
    localStorage.setItem('company_id', 'out-1');
    vi.useFakeTimers({ now: new Date(2026, 4, 6, 15) });
    // Only the effects of promotions are passed in, so enter delivers the recommended products
    // itself.
    ({ store, http } = startStore(provideEffects(PromotionsEffects), {
      provide: ModalService,
      useValue: { toggleModal },
    }));
  });
  afterEach(() => vi.useRealTimers());

  it.each<[string, Partial<AppSettings>, string[], string[]]>([
    ['that the server suggests on the listing', {}, ['fast-order'], []],
    ['of what is recommended on the listing', recommends, ['recommended-order'], []],
    ['that the server suggests on the home page', onHome, [], ['fast-order']],
    ['of what is recommended on the home page', { ...onHome, ...recommends }, [], ['recommended-order']],
  ])('offer one %s', (_, settings, onListing, onHomePage) => {
    expect(enter('plp', settings)).toEqual(onListing);
    expect(enter('Home', settings)).toEqual(onHomePage);
  });

  it('ask for recommendations, which do not come with the first cart', () => {
    const dispatch = vi.spyOn(store, 'dispatch');
    enter('plp', recommends);
    expect(dispatch).toHaveBeenCalledWith(cartRecommendedProducts());
  });

  // The first visit ends before the reply, so nothing is noted and the second may still make the
  // offer; the third finds the id. With 200 old ids in store, the new one pushes out old-0.
  it('are offered once on each device, which remembers the last 200, but not before they are seen', () => {
    const old = Array.from({ length: 200 }, (_, index) => `old-${index}`);
    localStorage.setItem('order-suggestions', old.join(';'));
    expect(enter('Home', onHome, 'new', true)).toEqual([]);
    expect(enter('Home', onHome, 'new')).toEqual(['fast-order']);
    expect(enter('Home', onHome, 'new')).toEqual([]);
    expect(localStorage.getItem('order-suggestions')?.split(';')).toEqual([...old.slice(1), 'new']);
  });

  // With an interval of 2, 2 + 1 days are added to the start of the 6th, which gives the 9th. The
  // home page keeps only the ten characters of the date, which Date.parse reads as midnight in
  // universal time: a millisecond earlier nothing is offered, at that moment it is.
  it('of recommendations hold one package of each, and come again some days later, for each outlet by itself', () => {
    const settings = { ...onHome, ...recommends, productRecommendationInterval: 2 };
    expect(enter('Home', settings)).toHaveLength(1);
    // The recommendation says 48, yet one package of 24 is offered.
    const products = [expect.objectContaining({ id: 'p', quantity: 24 })];
    expect(toggleModal).toHaveBeenCalledWith('recommended-order', true, { products, location: 'Home' });
    // The day in universal time on which 9 May begins here.
    const next = new Date(2026, 4, 9).toISOString().slice(0, 10);
    expect(localStorage.getItem(dateKey)).toBe(next);
    vi.setSystemTime(Date.parse(next) - 1);
    expect(enter('Home', settings)).toHaveLength(0);
    // This outlet has no date under its own key, so it gets an offer at once, while the date of
    // the first one stays in force.
    localStorage.setItem('company_id', 'out-2');
    expect(enter('Home', settings)).toHaveLength(1);
    localStorage.setItem('company_id', 'out-1');
    vi.setSystemTime(Date.parse(next));
    expect(enter('Home', settings)).toHaveLength(1);
  });

  // On the date, the first visit only removes the entry and offers nothing; the second finds no
  // entry and is due. The listing stores the full moment, so its pause ends at local midnight.
  it('come on the listing with the visit after the one that finds the date passed', () => {
    const settings = { ...recommends, productRecommendationInterval: 2 };
    expect(enter('plp', settings)).toHaveLength(1);
    expect(localStorage.getItem(dateKey)).toBe(new Date(2026, 4, 9).toISOString());
    vi.setSystemTime(new Date(2026, 4, 9));
    expect(enter('plp', settings)).toHaveLength(0);
    expect(enter('plp', settings)).toHaveLength(1);
  });

  // Without an interval wait returns before it writes, so the next visit is due again.
  it('keep no date where the country names no interval', () => {
    expect(enter('plp', recommends)).toHaveLength(1);
    expect(localStorage.getItem(dateKey)).toBeNull();
  });
});
