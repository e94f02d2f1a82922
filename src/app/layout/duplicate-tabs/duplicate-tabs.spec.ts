import { TestBed } from '@angular/core/testing';
import { provideStore, Store } from '@ngrx/store';
import { selectCartState, TabActivity } from '#app/cart/index';
import { ModalId } from '#app/ui/modals/modal-id';
import { selectModalEntry } from '#app/ui/modals/store/index';
import { modalsReducer } from '#app/ui/modals/store/reducer';
import { slicesOf } from '#app/core/store/area-features';
import { cartFeatures } from '#app/cart/features';
import { CheckoutTabWatch } from './checkout-tab-watch';

describe('tabs that share a cart', () => {
  let store: Store;
  let url = '';
  const otherTabActs = () => {
    localStorage.setItem('kav-tab-timestamp', 'later');
    window.dispatchEvent(new StorageEvent('storage'));
  };
  const isWarned = () =>
    store.selectSignal(selectModalEntry(ModalId.duplicatetabCheckoutWarning))()?.isOpened ?? false;

  beforeEach(() => {
    url = '';
    TestBed.configureTestingModule({
      providers: [
        provideStore({
          ...slicesOf(cartFeatures),
          modals: modalsReducer,
          router: () => ({ state: { url } }),
        }),
      ],
    });
    store = TestBed.inject(Store);
    TestBed.inject(CheckoutTabWatch);
    TestBed.inject(TabActivity).mark();
  });

  it('read the cart again when another one has acted, and only then', () => {
    const isReading = () => store.selectSignal(selectCartState)().pending;
    const tabActivity = TestBed.inject(TabActivity);
    tabActivity.catchUp();
    expect(isReading()).toBe(false);
    otherTabActs();
    tabActivity.catchUp();
    expect(isReading()).toBe(true);
  });

  it.each([
    ['/checkout/payment-method', '3', true],
    ['/checkout', null, false],
    ['/cart', '3', false],
  ])('warn %s of a change "%s" in another one: %s', (page, change, expected) => {
    url = page;
    store.dispatch({ type: 'NAVIGATED' });
    if (change) localStorage.setItem('latestCart', change);
    otherTabActs();
    expect(isWarned()).toBe(expected);
    expect(localStorage.getItem('latestCart')).toBe(expected ? null : change);
  });
});
