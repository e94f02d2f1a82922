/*
 * Checks when NewPrices has changed prices renewed: at the opening in any case, later only where
 * the country rules say so, and not twice for the same lines unless a change has failed. Each test
 * opens the checkout with a first cart, feeds it further carts through the store and counts the
 * cartUpdateItems actions.
 */
import { TestBed } from '@angular/core/testing';
import { ScannedActionsSubject, Store } from '@ngrx/store';
import type { Cart, LineItem } from '#app/api/carts/types';
import { cartChangeFailed, cartDataUpdated, cartFetched, cartUpdateItems } from '#app/cart/index';
import { ConfigurationService } from '#app/core/config/configuration-service';
import { settingsFetched } from '#app/core/settings/actions';
import { settingsWith } from '../../../testing/settings-with';
import { startStore } from '../../../testing/store-test-bed';
import { NewPrices } from './new-prices';

const changed = [{ errorCode: 'KavPriceError' }];
const cartWith = (placedPrice: number, validationErrors: object[] = []) => {
  const line = { id: 'l-1', productId: 'p-1', name: 'Lager', quantity: 2, packageSize: 1, placedPrice };
  return { id: 'cart', items: [{ ...line, validationErrors } as LineItem] } as Cart;
};

describe('prices that have changed', () => {
  // The country must be set before NewPrices is injected, as that reads its rule once, while it is
  // created. Listening starts earlier too, so the renewal at the opening is counted.
  function open(country: 'CZ' | 'GR', cart: Cart) {
    const { store } = startStore(NewPrices);
    const configuration = TestBed.inject(ConfigurationService);
    vi.spyOn(configuration, 'getCurrentConfiguration').mockReturnValue(country);
    const renewals: unknown[] = [];
    TestBed.inject(ScannedActionsSubject).subscribe((action) => {
      if (action.type === cartUpdateItems.type) renewals.push(action);
    });
    store.dispatch(settingsFetched(settingsWith()));
    TestBed.inject(NewPrices);
    const read = (next: Cart) => store.dispatch(cartFetched(next));
    read(cart);
    return { read, renewals };
  }

  it('are taken over when the checkout opens', () => {
    expect(open('CZ', cartWith(500, changed)).renewals).toEqual([cartUpdateItems(['l-1'])]);
  });

  it.each([
    ['CZ', 0],
    ['GR', 1],
  ] as const)('later on are for the customer to accept, but for some countries: %s', (country, count) => {
    const { read, renewals } = open(country, cartWith(500));
    // The first cart had no new price but has used up the opening. CZ therefore asks for nothing
    // here, while GR asks once and remembers l-1, so the same cart read again adds no second
    // renewal.
    read(cartWith(500, changed));
    // An answer to something else brings the old price once more.
    read(cartWith(500, changed));
    expect(renewals).toHaveLength(count);
  });

  it('are asked for again after a failure', () => {
    const { renewals } = open('GR', cartWith(500, changed));
    const store = TestBed.inject(Store);
    store.dispatch(cartDataUpdated(cartWith(500, changed)));
    expect(renewals).toHaveLength(1);
    // The failure empties the remembered ids. The same l-1 then counts as not yet asked for, and
    // the next cartDataUpdated brings the second renewal.
    store.dispatch(cartChangeFailed());
    store.dispatch(cartDataUpdated(cartWith(500, changed)));
    expect(renewals).toHaveLength(2);
  });
});
