import { TestBed } from '@angular/core/testing';
import type { ProductAvailability } from '#app/api/distributor/types';
import { settingsStoreFetched } from '#app/core/settings/actions';
import { startStore } from '../../../testing/store-test-bed';
import { CatalogChanges } from './catalog-changes';

const distributor = '/storefrontapi/kav/distributor';

const record = (productId: string) =>
  ({ productId, isAvailable: true, allowPreorder: false, isActive: true }) as ProductAvailability;
const [lager, stout] = [record('lager'), record('stout')];

function start() {
  const { http, store } = startStore(CatalogChanges);
  store.dispatch(settingsStoreFetched([{ id: '', settings: {} }]));
  const changes = TestBed.inject(CatalogChanges);
  changes.load();
  http.expectOne(`${distributor}/product-availabilities`).flush([lager, stout]);
  const sent = () => http.expectOne(({ method }) => method === 'POST');
  return { changes, http, sent };
}

it('is saved with whole records, each once, and nothing is left of a change that was taken back', async () => {
  const { changes, sent } = start();
  changes.offer(stout, { isAvailable: false });
  changes.offer(stout, { isActive: false });
  changes.offer(lager, { allowPreorder: true });
  changes.offer(lager, { allowPreorder: false });
  changes.takePrices({ productId: 'stout', priceForAllCustomers: 900, userGroupPrices: [] });
  const saving = changes.save();
  const request = sent();
  expect(request.request.body).toEqual([
    { ...stout, isAvailable: false, isActive: false, priceForAllCustomers: 900, userGroupPrices: [] },
  ]);
  request.flush({});
  expect([await saving, changes.exist()]).toEqual([true, false]);
});

it('remembers what changes while a save is on its way, and goes back to what the server has', async () => {
  const { changes, sent } = start();
  changes.offer(lager, { isAvailable: false });
  const saving = changes.save();
  changes.offer(lager, { isAvailable: true });
  sent().flush({});
  await saving;
  expect(changes.exist()).toBe(true);
  changes.undo();
  expect([changes.exist(), changes.products()[0]?.isAvailable]).toEqual([false, false]);
});

it('counts nothing as saved when a part of it fails', async () => {
  const { changes, http } = start();
  changes.offer(lager, { isAvailable: false });
  changes.choose({ displayOutOfStockProductsInCustomersCatalog: true });
  const saving = changes.save();
  http.expectOne(`${distributor}/product-availabilities`).flush({});
  http.expectOne(`${distributor}/distributor-settings`).flush(null, { status: 500, statusText: 'Broken' });
  expect([await saving, changes.changed().length]).toEqual([false, 1]);
});

it('knows the display settings by what was saved last', async () => {
  const { changes, sent } = start();
  changes.choose({ displayOutOfStockProductsInCustomersCatalog: true });
  const saving = changes.save();
  const request = sent();
  expect([request.request.url, request.request.body]).toEqual([
    `${distributor}/distributor-settings`,
    {
      displayOutOfStockProductsInCustomersCatalog: true,
      displayIndicatorForOutOfStockProductsInCustomersCatalog: false,
    },
  ]);
  request.flush({});
  await saving;
  expect(changes.exist()).toBe(false);
  changes.choose({ displayOutOfStockProductsInCustomersCatalog: false });
  expect(changes.exist()).toBe(true);
});
