/*
 * Checks how unsaved changes to the catalog are kept, merged and saved, with the test playing the
 * server by answering each request by hand. A save first reads what the server has now, then sends
 * only what still differs, and after a failed answer reads once more to see what got through. The
 * order of the answers in each test is therefore part of what it checks.
 */
import { TestBed } from '@angular/core/testing';
import { Store } from '@ngrx/store';
import type { ProductAvailability } from '#app/api/distributor/types';
import type { StoreSettings } from '#app/api/settings/types';
import { authUserLogout } from '#app/core/auth-state/actions';
import { StorageKey } from '#app/core/config/storage-key';
import { settingsStoreFetched } from '#app/core/settings/actions';
import { startStore } from '../../../testing/store-test-bed';
import { CatalogChanges } from './catalog-changes';

const distributor = '/storefrontapi/kav/distributor';

/**
 * Holds just the fields these tests need, hence the cast to the full type.
 */
const record = (productId: string) =>
  ({
    productId,
    productName: productId,
    sku: productId,
    isAvailable: true,
    allowPreorder: false,
    isActive: true,
  }) as ProductAvailability;
const [lager, stout] = [record('lager'), record('stout')];

/**
 * Brings the service to its usual starting point: the store has its settings and the first read of
 * the products is answered. What a test offers afterwards is compared with these two records.
 */
function start() {
  const { http, store } = startStore(CatalogChanges);
  store.dispatch(settingsStoreFetched([{ id: '', settings: {} }]));
  const changes = TestBed.inject(CatalogChanges);
  changes.load();
  // Matches by address alone, and a POST of products goes to the same one. It fails unless exactly
  // one such request is open, so the call must come at the right moment.
  const read = (...records: ProductAvailability[]) =>
    http.expectOne(`${distributor}/product-availabilities`).flush(records);
  read(lager, stout);
  const readSettings = (settings: StoreSettings) =>
    http.expectOne('/storefrontapi/kav/store-settings').flush(settings);
  // Fails when two POSTs are open at once, so it also proves that only one was sent.
  const sent = () => http.expectOne(({ method }) => method === 'POST');
  return { changes, http, read, readSettings, sent };
}

it('changes only the switches of what the server has by now, and nothing where a change was taken back', async () => {
  const { changes, read, sent } = start();
  changes.offer(stout, { isAvailable: false });
  changes.offer(stout, { isActive: false });
  changes.offer(lager, { allowPreorder: true });
  // Back to the value the server gave, so lager no longer counts as changed.
  changes.offer(lager, { allowPreorder: false });
  const saving = changes.save();
  // Somebody else has changed both records since they were loaded.
  const news = { allowPreorder: true, priceForAllCustomers: 900 };
  read({ ...lager, ...news }, { ...stout, ...news });
  const request = sent();
  // Stout keeps the new price of 900 and the new preorder, and only its two switched fields are
  // the user's. Lager is missing, as its change was taken back.
  expect(request.request.body).toEqual([{ ...stout, ...news, isAvailable: false, isActive: false }]);
  request.flush({});
  expect([await saving, changes.exist()]).toEqual([true, false]);
  // Lager shows the server's preorder, although the user last switched it off.
  expect(changes.products()[0]).toEqual({ ...lager, ...news });
});

it('is saved also when only the answer was lost', async () => {
  const { changes, read, sent } = start();
  changes.offer(lager, { isAvailable: false });
  const saving = changes.save();
  read(lager, stout);
  sent().flush(null, { status: 504, statusText: 'No' });
  // The request had reached the server before the answer was lost. This second read shows the
  // wanted value, so the save counts as done.
  read({ ...lager, isAvailable: false }, stout);
  expect([await saving, changes.exist()]).toEqual([true, false]);
});

it('remembers what changes while a save is on its way, and goes back to what the server has', async () => {
  const { changes, read, sent } = start();
  changes.offer(lager, { isAvailable: false });
  const saving = changes.save();
  read(lager, stout);
  // The request under way already carries false. This newer wish must outlive its answer.
  changes.offer(lager, { isAvailable: true });
  sent().flush({});
  await saving;
  expect(changes.exist()).toBe(true);
  changes.undo();
  // Undo goes back to false, which the server has just taken, and not to the true that the page
  // was loaded with.
  expect([changes.exist(), changes.products()[0]?.isAvailable]).toEqual([false, false]);
});

it('sends with a second press what was switched since the first one', async () => {
  const { changes, read, sent } = start();
  changes.offer(lager, { isAvailable: false });
  const first = changes.save();
  read(lager, stout);
  changes.offer(stout, { isActive: false });
  // Pressed while the first save is still open. It has to wait its turn, since the next line finds
  // a single POST.
  const second = changes.save();
  sent().flush({});
  await first;
  // The second save starts its read a little after the first has ended. Until then expectOne
  // throws, and waitFor tries again.
  await vi.waitFor(() => read({ ...lager, isAvailable: false }, stout));
  const request = sent();
  // Lager is no longer in it, because the server already has its value.
  expect(request.request.body).toEqual([{ ...stout, isActive: false }]);
  request.flush({});
  expect([await second, changes.exist()]).toEqual([true, false]);
});

it.each([
  ['counts nothing as saved when a part of it fails', false],
  ['is saved also when the server has broken only after it', true],
])('%s', async (_, isShown) => {
  const { changes, http, read, readSettings } = start();
  const shown = { displayOutOfStockProductsInCustomersCatalog: true };
  changes.offer(lager, { isAvailable: false });
  changes.choose(shown);
  const saving = changes.save();
  read(lager, stout);
  readSettings({});
  http.expectOne(`${distributor}/product-availabilities`).flush({});
  // The products were taken but the display settings were not, or so it seems from the answer.
  http.expectOne(`${distributor}/distributor-settings`).flush(null, { status: 500, statusText: 'Broken' });
  // This read decides: empty settings mean the save failed and changes remain, while the chosen
  // setting means it went through in spite of the 500.
  readSettings(isShown ? shown : {});
  expect([await saving, changes.exist()]).toEqual([isShown, !isShown]);
});

it('changes only the display setting that was switched, and knows both by what was saved last', async () => {
  const { changes, readSettings, sent } = start();
  changes.choose({ displayOutOfStockProductsInCustomersCatalog: true });
  const saving = changes.save();
  // The indicator was switched on elsewhere in the meantime. It has to be in the body next to the
  // user's own setting, or saving would turn it off again.
  readSettings({ displayIndicatorForOutOfStockProductsInCustomersCatalog: true });
  const request = sent();
  expect([request.request.url, request.request.body]).toEqual([
    `${distributor}/distributor-settings`,
    {
      displayOutOfStockProductsInCustomersCatalog: true,
      displayIndicatorForOutOfStockProductsInCustomersCatalog: true,
    },
  ]);
  request.flush({});
  await saving;
  expect(changes.exist()).toBe(false);
  changes.choose({ displayOutOfStockProductsInCustomersCatalog: false });
  // The saved true is now what counts as unchanged, so switching to false is a change, although
  // nothing was set at the start.
  expect(changes.exist()).toBe(true);
});

it.each([
  ['finds them again', 'u-1', true],
  ['leaves nothing to others', 'u-2', false],
])('whose session has run out over unsaved changes %s', (_, nextUser, expected) => {
  localStorage.setItem(StorageKey.userId, 'u-1');
  const { changes } = start();
  changes.offer(stout, { isActive: false });
  changes.choose({ displayOutOfStockProductsInCustomersCatalog: true });
  TestBed.inject(Store).dispatch(authUserLogout());
  // Discards the store and the service, so whatever the second start finds must come from the
  // browser's storage.
  TestBed.resetTestingModule();
  // With the same user the changes return, so both values are true. With u-2 both are false.
  localStorage.setItem(StorageKey.userId, nextUser);
  const { changes: found } = start();
  expect([found.changed().length > 0, found.display().displayOutOfStockProductsInCustomersCatalog]).toEqual([
    expected,
    expected,
  ]);
  // The storage outlives the test bed, and changes left in it could turn up in another test.
  localStorage.clear();
});
