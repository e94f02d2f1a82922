/*
 * Drives PriceEdit through the real store and a mocked server, first for what its fields hold,
 * then for what saving does. Each save sends two requests in turn: one reads the current prices,
 * and the other, which goes out only once the first is answered, writes the new ones. The tests
 * slip a colleague's price or a failure in between. Prices by buyer use 0 for none.
 */
import { TestBed } from '@angular/core/testing';
import type { ProductAvailability } from '#app/api/distributor/types';
import { type CurrentUser, UserType } from '#app/api/security/types';
import { authUserLoginSuccess } from '#app/core/auth-state/actions';
import { shownAlert } from '../../../testing/shown-alert';
import { startStore } from '../../../testing/store-test-bed';
import { PriceEdit, pricesSaved } from './price-edit';
import type { Buyer } from './product-prices';

const availabilities = '/storefrontapi/kav/distributor/product-availabilities';

const product = {
  productId: 'lager',
  priceForAllCustomers: 30,
  userGroupPrices: [{ userGroup: 'Outlets', price: 20 }],
} as ProductAvailability;

/**
 * The user has to be in the store before begin, which opens the single field only if it finds a
 * sub-distributor.
 */
function start(userType: UserType, opened = product) {
  const { http, store } = startStore(PriceEdit);
  store.dispatch(authUserLoginSuccess({ user: { userType } as CurrentUser, homePageUrl: '/' }));
  const edit = TestBed.inject(PriceEdit);
  edit.begin(opened);
  return { edit, http, store };
}

it('saves nothing while a field is open, and knows of what stands in it', () => {
  const { edit } = start(UserType.Distributor);
  edit.open('outlet');
  expect(edit.hasChanges()).toBe(false);
  // An empty field is no wish to remove the price of 20, so nothing has changed yet.
  edit.typed.set('');
  expect(edit.hasChanges()).toBe(false);
  edit.typed.set('25');
  // 25 for outlets would end the 30 for all, hence the warning. Saving has to wait until the field
  // is closed; after that the 30 is gone from the prices too, and there is nothing left to warn
  // of.
  expect([edit.hasChanges(), edit.canSave(), edit.endsOthers()]).toEqual([true, false, true]);
  edit.finish();
  expect(edit.endsOthers()).toBe(false);
  expect([edit.canSave(), edit.prices()]).toEqual([
    true,
    { 'all-customers': 0, 'sub-distributor': 0, outlet: 25 },
  ]);
});

// Each row starts from 30 for all and nothing else. A buyer with a number sets a price, one
// without takes it back. In the fifth row 25 ends the 40 that was set here, so taking back 25
// brings the saved 30 and not 40. In the second and the fourth the 30 was taken away on purpose,
// or replaced, and stays away only where its own removal is still the last word.
it.each([
  ['outlet 25, outlet', 30],
  ['outlet 25, outlet 0', 30],
  ['outlet 25, sub-distributor 18, outlet, sub-distributor', 30],
  ['all-customers, outlet 25, outlet', 0],
  ['all-customers 40, outlet 25, outlet', 30],
  ['sub-distributor 18, all-customers 40, all-customers', 0],
  ['outlet 25, sub-distributor 18, all-customers 30, all-customers', 0],
])('gives back only a saved price where the one that ended it is taken back: %s', (steps, forAll) => {
  const { edit } = start(UserType.Distributor, { ...product, userGroupPrices: [] });
  for (const step of steps.split(', ')) {
    const [buyer, price] = step.split(' ') as [Buyer, string?];
    // The price is still text here: '0' counts as given and goes through the field, unlike a step
    // without a price.
    if (!price) edit.clear(buyer);
    else {
      edit.open(buyer);
      edit.typed.set(price);
      edit.finish();
    }
  }
  expect(edit.prices()).toEqual({ 'all-customers': forAll, 'sub-distributor': 0, outlet: 0 });
});

it('gives a sub-distributor one field, which leaves the prices of groups alone, and keeps what it holds when the server refuses it', async () => {
  const { edit, http } = start(UserType.SubDistributor);
  // The field opens by itself with the saved 30, which is no change.
  expect([edit.typed(), edit.hasChanges()]).toEqual(['30', false]);
  edit.typed.set('3o');
  expect(edit.canSave()).toBe(false);
  edit.typed.set('35');
  const saving = edit.save();
  // The first save has marked itself as running before it waits for anything, so the second press
  // gives null and sends nothing. A second request would make expectOne below fail.
  expect([edit.canSave(), await edit.save()]).toEqual([false, null]);
  http.expectOne(availabilities).flush([product]);
  const request = http.expectOne('/storefrontapi/kav/distributor/prices');
  expect(request.request.body).toEqual([
    { productId: 'lager', priceForAllCustomers: 35, userGroupPrices: product.userGroupPrices },
  ]);
  request.flush(null, { status: 400, statusText: 'Broken' });
  // The end of the request frees the button again, and the 35 is still in the field for another
  // try.
  expect([await saving, edit.canSave()]).toEqual([null, true]);
});

it('changes one price, and leaves the others as a colleague has set them meanwhile', async () => {
  const { edit, http } = start(UserType.Distributor);
  edit.open('sub-distributor');
  edit.typed.set('18');
  edit.finish();
  const saving = edit.save();
  // Outlets went from 20 to 24, and the price for all is gone, which 18 for sub-distributors would
  // have ended anyway. Nothing that the colleague set is lost by this save, so it goes through
  // without a question and sends the 24 along.
  const userGroupPrices = [{ userGroup: 'Outlets', price: 24 }];
  http.expectOne(availabilities).flush([{ ...product, priceForAllCustomers: null, userGroupPrices }]);
  http.expectOne('/storefrontapi/kav/distributor/prices').flush({});
  expect(await saving).toEqual({
    prices: {
      productId: 'lager',
      priceForAllCustomers: null,
      userGroupPrices: [{ userGroup: 'SubDistributors', price: 18 }, ...userGroupPrices],
    },
    hasChanged: false,
  });
});

// The saved outlet price was 20. A newer 24 would be lost to 25, or to 40 for all, so the first
// save only shows it. A newer 25 is what is wanted already, and the save goes on.
it.each<[string, Buyer, string, number, boolean]>([
  ['the same buyer’s', 'outlet', '25', 24, true],
  ['one that ends with his', 'all-customers', '40', 24, true],
  ['the one that he wants, as where an earlier press has arrived', 'outlet', '25', 25, false],
])('has its user read a newer price before it ends, once: %s', async (_, buyer, typed, price, isRead) => {
  const { edit, http } = start(UserType.Distributor);
  edit.open(buyer);
  edit.typed.set(typed);
  edit.finish();
  const newer = {
    ...product,
    priceForAllCustomers: null,
    userGroupPrices: [{ userGroup: 'Outlets', price }],
  };
  const first = edit.save();
  http.expectOne(availabilities).flush([newer]);
  if (isRead) {
    const { priceForAllCustomers, productId, userGroupPrices } = newer;
    const prices = { productId, priceForAllCustomers, userGroupPrices };
    expect(await first).toEqual({ prices, hasChanged: true });
    // The 24 has become the saved price by now. The server still says 24, so this time nothing is
    // new and the prices are sent.
    void edit.save();
    http.expectOne(availabilities).flush([newer]);
  }
  const { body } = http.expectOne('/storefrontapi/kav/distributor/prices').request;
  expect(body).toMatchObject([
    buyer === 'outlet'
      ? { userGroupPrices: [{ userGroup: 'Outlets', price: 25 }] }
      : { priceForAllCustomers: 40, userGroupPrices: [] },
  ]);
});

it('ends the wait for a lost price without a word once a newer one stands', async () => {
  const { edit, http, store } = start(UserType.SubDistributor);
  edit.typed.set('35');
  const saving = edit.save();
  http.expectOne(availabilities).flush([product]);
  const { request } = http.expectOne('/storefrontapi/kav/distributor/prices');
  expect(request.body).toMatchObject([{ priceForAllCustomers: 35 }]);
  // 36 differs from the 30 that this save started from, for the very buyer it is about. That ends
  // the stream before its failure message can come, and the empty stream gives null. The price
  // request is never answered.
  store.dispatch(pricesSaved({ productId: 'lager', priceForAllCustomers: 36, userGroupPrices: [] }));
  expect([await saving, shownAlert()]).toEqual([null, null]);
});

it('says that a price was lost also where another buyer’s has been saved since', async () => {
  const forAll = { ...product, userGroupPrices: [] };
  const { edit, http, store } = start(UserType.Distributor, forAll);
  edit.open('outlet');
  edit.typed.set('25');
  edit.finish();
  const saving = edit.save();
  http.expectOne(availabilities).flush([forAll]);
  // Either ends the price for all.
  const userGroupPrices = [{ userGroup: 'SubDistributors', price: 18 }];
  // The only price wished for here is that of outlets, and it is still unset in this news. That
  // the 30 for all has ended does not count, so the save goes on waiting and its failure is told.
  store.dispatch(pricesSaved({ productId: 'lager', priceForAllCustomers: null, userGroupPrices }));
  http.expectOne('/storefrontapi/kav/distributor/prices').flush(null, { status: 400, statusText: 'Broken' });
  expect([await saving, shownAlert()?.key]).toEqual([null, 'shared.errors.request-failed']);
});
