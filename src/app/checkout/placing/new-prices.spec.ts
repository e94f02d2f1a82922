import { TestBed } from '@angular/core/testing';
import type { Cart, LineItem } from '#app/api/carts/types';
import { cartFetched } from '#app/cart/index';
import { ConfigurationService } from '#app/core/config/configuration-service';
import { settingsFetched } from '#app/core/settings/actions';
import { settingsWith } from '../../../testing/settings-with';
import { shownAlert } from '../../../testing/shown-alert';
import { startStore } from '../../../testing/store-test-bed';
import { BasketNews } from './basket-news';
import { NewPrices } from './new-prices';

const renewal = '/storefrontapi/kav/cart/items/bulk';
const changed = [{ errorCode: 'KavPriceError' }];
const cartWith = (placedPrice: number, validationErrors: object[] = []) => {
  const line = { id: 'l-1', productId: 'p-1', name: 'Lager', quantity: 2, packageSize: 1, placedPrice };
  return { id: 'cart', items: [{ ...line, validationErrors } as LineItem] } as Cart;
};

describe('prices that have changed', () => {
  function open(country: 'CZ' | 'GR', cart: Cart) {
    const { store, http } = startStore(BasketNews, NewPrices);
    const configuration = TestBed.inject(ConfigurationService);
    vi.spyOn(configuration, 'getCurrentConfiguration').mockReturnValue(country);
    store.dispatch(settingsFetched(settingsWith()));
    TestBed.inject(NewPrices);
    store.dispatch(cartFetched(cart));
    return { http, read: (next: Cart) => store.dispatch(cartFetched(next)) };
  }

  it('are taken over when the checkout opens, and told', async () => {
    const { http } = open('CZ', cartWith(500, changed));
    const request = await vi.waitFor(() => http.expectOne(renewal));
    expect([request.request.body, shownAlert()]).toEqual([['l-1'], null]);
    request.flush(cartWith(700));
    expect(shownAlert()?.text).toBe('checkout.new-prices');
  });

  it.each([
    ['CZ', 0],
    ['GR', 1],
  ] as const)(
    'later on are for the customer to accept, but for some countries: %s',
    async (country, renewals) => {
      const { http, read } = open(country, cartWith(500));
      read(cartWith(500, changed));
      // An answer to something else brings the old price once more.
      read(cartWith(500, changed));
      await new Promise((done) => setTimeout(done, 50));
      expect(http.match(renewal)).toHaveLength(renewals);
    },
  );
});
