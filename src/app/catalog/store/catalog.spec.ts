/*
 * Runs the catalogue's effects and reducer, together with the cart sync, against a real store and
 * a mocked HTTP backend. A test dispatches settings and catalogue actions, answers the requests
 * these cause, and reads the outcome through the selectors. The order inside a test matters:
 * features are set before the first load, because they decide which address is asked. The nested
 * block at the end covers loading and searching the catalogue that is kept on the device.
 */
import { HttpTestingController } from '@angular/common/http/testing';
import { provideEffects } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import type { Cart, LineItem } from '#app/api/carts/types';
import type { Catalog, Product, ProductSearchCriteria } from '#app/api/catalog/types';
import type { FulfillmentCenter } from '#app/api/fulfillment-centers/types';
import { cartFetched, cartOrderPlacementError, selectCartPending } from '#app/cart/index';
import { FeatureName } from '#app/core/config/feature-name';
import { settingsChangeFfcId, settingsFetched } from '#app/core/settings/actions';
import { warehousesFetched } from '#app/depots/index';
import { settingsWith } from '../../../testing/settings-with';
import { shownAlert } from '../../../testing/shown-alert';
import { read, startStore } from '../../../testing/store-test-bed';
import { CartSyncEffects } from '../cart-sync-effects';
import * as catalog from './actions';
import { CatalogEffects } from './effects';
import * as selectors from './selectors';

/**
 * Without the Pwa feature the first load of a depot comes here too, just like the searches for
 * further pages and the reloads. A test therefore has to take each request before it expects the
 * next, since expectOne fails when two are open.
 */
const searchPath = '/storefrontapi/kav/catalog/products/search/v2';
const product = (id: string, more: Partial<Product> = {}) =>
  ({ id, name: id, quantity: 0, ...more }) as Product;
/**
 * 48 pieces in packages of 24 make 2 packages, which is the quantity that the tests below expect
 * on a product.
 */
const line = (productId: string, more: Partial<LineItem> = {}) =>
  ({ productId, quantity: 48, packageSize: 24, extendedPrice: 900, ...more }) as LineItem;
/**
 * The small page size lets four products fill two pages in the offline searches.
 */
const criteria: ProductSearchCriteria = { pageNumber: 1, pageSize: 2 };

describe('catalogue', () => {
  let store: Store;
  let http: HttpTestingController;
  const listed = () => read(selectors.selectCatalogProducts).map(({ id }) => id);

  beforeEach(() => {
    ({ store, http } = startStore(provideEffects(CatalogEffects, CartSyncEffects)));
    // The store ids come from the first letter of the depot: north gets store-n and south gets
    // store-s. The tests that split orders by supplier rely on these names in their cart lines.
    const depots = ['north', 'south'].map((id) => ({ id, storeId: `store-${id[0]}` }) as FulfillmentCenter);
    store.dispatch(warehousesFetched(depots));
  });

  const start = (...features: FeatureName[]) => store.dispatch(settingsFetched(settingsWith(...features)));

  // Chooses the depot, loads it and answers at once, so that a listing exists when the test goes
  // on. The total of 9 is deliberately unlike the number of products, so that a later total can be
  // told from it.
  function open(products: Product[], depotId = 'north'): void {
    store.dispatch(settingsChangeFfcId(depotId));
    store.dispatch(catalog.offlineCatalogPendingFromDepot(depotId));
    http.expectOne(searchPath).flush({ products, totalCount: 9 });
  }

  it('begins with the first page and adds the next ones, each product once', () => {
    start();
    open([product('a'), product('b')]);
    expect(listed()).toEqual(['a', 'b']);
    store.dispatch(catalog.catalogProductsSearch({ criteria, ffcId: 'north' }));
    // The reply holds b again under a new name. It has to replace the listed b in its place, not
    // follow as a fourth entry, and its total of 3 has to replace the 9 from the first load.
    http
      .expectOne(searchPath)
      .flush({ products: [product('b', { name: 'B' }), product('c')], totalCount: 3 });
    expect(listed()).toEqual(['a', 'b', 'c']);
    expect(read(selectors.selectCatalogProducts)[1]?.name).toBe('B');
    expect(read(selectors.selectCatalogProductsCount)).toBe(3);
  });

  it('leaves a cart that does not arrive at the start to those who read it until it does', () => {
    vi.useFakeTimers();
    store.dispatch(catalog.cartDataGetPending());
    // Four requests fail in all: the first one and three retries, after pauses of 500, 1000 and
    // 2000 ms. The 0 belongs to the last failure, after which nothing is retried. The cart must
    // not count as pending before that, which is why the check stands ahead of each failure.
    for (const pause of [500, 1000, 2000, 0]) {
      expect(read(selectCartPending)).toBe(false);
      http.expectOne('/storefrontapi/kav/cart').flush(null, { status: 504, statusText: 'Lost' });
      vi.advanceTimersByTime(pause);
    }
    expect(read(selectCartPending)).toBe(true);
    vi.useRealTimers();
  });

  it('is not read again a moment later, but after a while and when an order is refused', () => {
    // Only the clock is faked, because the age check reads Date.now(). Timers go on running for
    // real.
    vi.useFakeTimers({ toFake: ['Date'] });
    start(FeatureName.Pwa);
    const isWhole = ({ url }: { url: string }) => url === '/storefrontapi/kav/catalog/offline';
    store.dispatch(catalog.offlineCatalogPendingFromDepot('north'));
    http.expectOne(isWhole).flush({ products: [] });
    store.dispatch(catalog.offlineCatalogRenew());
    http.expectNone(isWhole);
    // 61 seconds is just past the 60 that a catalogue counts as fresh. The renewal before this
    // moment must send nothing, and the one after it must send a request.
    vi.setSystemTime(Date.now() + 61_000);
    store.dispatch(catalog.offlineCatalogRenew());
    http.expectOne(isWhole).flush({ products: [] });
    // Something may just have been sold out.
    store.dispatch(cartOrderPlacementError());
    // Hardly any time has passed since the last read, so this request can only come from the
    // refused order, which resets the time of reading before it asks for a renewal.
    http.expectOne(isWhole);
    vi.useRealTimers();
  });

  it('drops the products of a depot that the user has left meanwhile', () => {
    start();
    open([product('a')]);
    store.dispatch(catalog.catalogProductsSearch({ criteria, ffcId: 'north' }));
    const late = http.expectOne(searchPath);
    open([product('z')], 'south');
    // The reply for north arrives when the catalogue of south has already taken its place.
    // Flushing a cancelled request would throw, so the reply does reach the store here, and it is
    // its depot id that keeps b out of the listing.
    late.flush({ products: [product('b')], totalCount: 1 });
    expect(listed()).toEqual(['z']);
  });

  it('shows the cart’s quantities in packages, and units of measure from small to large', () => {
    start();
    const unitsOfMeasure = ['PAL', 'CS', 'LAY'].map((unitOfMeasure) => ({
      id: `porter-${unitOfMeasure}`,
      unitOfMeasure,
      sku: '',
      listPrice: 1,
      salePrice: 1,
      quantity: 0,
    }));
    open([product('lager'), product('porter', { unitsOfMeasure })]);
    // The second line names the id of a unit, not of a product, so its 2 packages must land on LAY
    // alone while CS and PAL stay at 0. The units were given as PAL, CS, LAY and have to come out
    // sorted.
    store.dispatch(cartFetched({ items: [line('lager'), line('porter-LAY')] } as Cart));
    const [lager, porter] = read(selectors.selectCatalogProducts);
    expect(lager?.quantity).toBe(2);
    expect(porter?.unitsOfMeasure?.map((unit) => [unit.unitOfMeasure, unit.quantity])).toEqual([
      ['CS', 0],
      ['LAY', 2],
      ['PAL', 0],
    ]);
  });

  it('leaves out what the cart holds of another supplier', () => {
    start(FeatureName.SplitOrdersBySuppliersWhenCheckout);
    open([product('lager'), product('ale')]);
    // North is the open depot and belongs to store-n. The line for lager is from store-s and must
    // count as 0, while ale gets its 2 packages.
    const items = [line('lager', { storeId: 'store-s' }), line('ale', { storeId: 'store-n' })];
    store.dispatch(cartFetched({ items } as Cart));
    expect(read(selectors.selectCatalogProducts).map(({ quantity }) => quantity)).toEqual([0, 2]);
  });

  it('tells what the cart holds of the next supplier, too, where both send the same', () => {
    start(FeatureName.SplitOrdersBySuppliersWhenCheckout);
    store.dispatch(settingsChangeFfcId('north'));
    const items = ['store-n', 'store-s'].map((storeId) => line('crate', { storeId }));
    store.dispatch(cartFetched({ items } as Cart));
    const catalogs = ['north', 'south'].map((id) => ({ id, products: [product('crate')] }) as Catalog);
    // The empties arrive after the cart, so their quantities have to come from lines that are
    // already in the store. Each depot must show the 2 packages of its own line, not the 4 of both
    // lines together.
    store.dispatch(catalog.emptiesCatalogFetched(catalogs));
    for (const id of ['north', 'south']) {
      store.dispatch(settingsChangeFfcId(id));
      expect(read(selectors.selectEmptiesProducts)[0]?.quantity).toBe(2);
    }
  });

  it('says so when the next page fails, and answers the next search', () => {
    // The empty first load is needed all the same: it creates the entry for north, to which the
    // later page is added.
    start();
    open([]);
    const search = () => {
      store.dispatch(
        catalog.catalogProductsSearch({ criteria: { ...criteria, pageNumber: 2 }, ffcId: 'north' }),
      );
      expect(read(selectors.selectIsSearching)).toBe(true);
      return http.expectOne(searchPath);
    };
    search().flush(null, { status: 503, statusText: 'Busy' });
    expect(shownAlert()).toMatchObject({ type: 'error', key: 'shared.errors.request-failed' });
    expect(read(selectors.selectIsSearching)).toBe(false);
    // The second search shows that a failure ends only its own request and not the effect, which
    // must still answer later actions.
    search().flush({ products: [product('a')], totalCount: 1 });
    expect(listed()).toEqual(['a']);
  });

  it('goes on with the catalogue that is here when a new one cannot be loaded', () => {
    start();
    open([product('a')]);
    store.dispatch(catalog.offlineCatalogPendingFromDepot('north'));
    // A new load takes the flag back even though a catalogue is there. After the failure it
    // returns to true, because the catalogue from the first load is still kept.
    expect(read(selectors.selectOfflineCatalogFetched)).toBe(false);
    http.expectOne(searchPath).flush(null, { status: 503, statusText: 'Busy' });
    expect(read(selectors.selectOfflineCatalogFetched)).toBe(true);
    expect(read(selectors.selectCatalogPending)).toBe(false);
    expect(listed()).toEqual(['a']);
  });

  it('knows the empties of each depot where they are added on their own', () => {
    const settingsStore = [{ id: '', settings: { autoAddEmpties: true } }];
    const settings = { ...settingsWith(FeatureName.ReturnEmpties), settingsStore, ffc: { id: 'north' } };
    store.dispatch(settingsFetched(settings as Parameters<typeof settingsFetched>[0]));
    // No action asks for the empties here. The settings and the chosen depot alone must start the
    // load, exactly once for each depot, as expectOne checks.
    for (const id of ['north', 'south']) {
      store.dispatch(settingsChangeFfcId(id));
      http
        .expectOne(`/storefrontapi/kav/catalog?returnableEmpties=true&fulfillmentCenterId=${id}`)
        .flush({ products: [product(`crate-${id}`)] });
      expect(read(selectors.selectEmptiesProducts).map((empty) => empty.id)).toEqual([`crate-${id}`]);
    }
  });

  it('brings new prices for the listed products only, and keeps the chosen unit', () => {
    start();
    const unit = {
      id: 'u',
      sku: '',
      unitOfMeasure: 'CS',
      packageType: 'Case',
      listPrice: 1,
      salePrice: 1,
      quantity: 0,
    };
    open([product('a', { unitsOfMeasure: [unit], unitCurrent: unit }), product('b')]);
    store.dispatch(catalog.catalogProductsReload({ criteria, ffcId: 'north' }));
    const dearer = { ...unit, salePrice: 2 };
    http
      .expectOne(searchPath)
      .flush({ products: [product('c'), product('a', { unitsOfMeasure: [dearer] })], totalCount: 2 });
    expect(listed()).toEqual(['a', 'b']);
    expect(read(selectors.selectCatalogProducts)[0]?.unitCurrent?.salePrice).toBe(2);
  });

  it('marks a product that the user waits for, and not one with a longer id', () => {
    start();
    // One id begins with the other, so a comparison by prefix or by substring would mark both
    // products.
    open([product('12'), product('123')]);
    store.dispatch(catalog.catalogItemChangeSubscription('12'));
    expect(read(selectors.selectCatalogProducts).map(({ isSubscribed }) => isSubscribed)).toEqual([
      true,
      undefined,
    ]);
  });

  describe('without the network', () => {
    const catalogue: Catalog = {
      products: [
        product('Lager', { brandGroup: 'Gold', isAlcoholic: true, unitName: '0.5 l bottle' }),
        product('Zero', { brandGroup: 'Gold', isAlcoholic: false }),
        product('Radler', { brandGroup: 'Gold', isAlcoholic: false, unitName: '0.5 l can' }),
        product('Porter', { brandGroup: 'Dark', isAlcoholic: true }),
      ],
      totalCount: 4,
    };

    // Each row gives the criteria, the ids on the page and the count of all matches, which may
    // exceed the page: the first row lists 2 of 4. Terms with the same name are alternatives,
    // while different names must all hold. In the last row Gold or Dark lets all four through, and
    // the alcohol term then leaves Lager and Porter.
    it.each<[string, Partial<ProductSearchCriteria>, string[], number]>([
      ['the first page', {}, ['Lager', 'Zero'], 4],
      ['the second page', { pageNumber: 2 }, ['Radler', 'Porter'], 4],
      ['a keyword in the name of the unit', { keyword: 'CAN' }, ['Radler'], 1],
      [
        'a brand group without alcohol',
        {
          brandGroup: 'Gold',
          terms: [{ name: 'Is alcoholic', value: false }],
        },
        ['Zero', 'Radler'],
        2,
      ],
      [
        'either of two brand groups with alcohol',
        {
          terms: [
            { name: 'Brand group', value: 'Gold' },
            { name: 'Brand group', value: 'Dark' },
            { name: 'Is alcoholic', value: true },
          ],
        },
        ['Lager', 'Porter'],
        2,
      ],
    ])('finds %s', (_, wanted, found, count) => {
      start(FeatureName.Pwa);
      store.dispatch(settingsChangeFfcId('north'));
      store.dispatch(catalog.offlineCatalogPending());
      http.expectOne('/storefrontapi/kav/catalog/offline?fulfillmentCenterId=north').flush(catalogue);
      // Empties the listing that the load has filled, so that what is listed afterwards comes from
      // the search alone. The catalogue that the search reads is kept apart and survives this.
      store.dispatch(catalog.catalogProductsClear());
      store.dispatch(
        catalog.offlineCatalogProductsSearch({ criteria: { ...criteria, ...wanted }, ffcId: 'north' }),
      );
      expect(listed()).toEqual(found);
      expect(read(selectors.selectCatalogProductsCount)).toBe(count);
    });

    it('loads every depot, since the user may change it', () => {
      start(FeatureName.Pwa);
      localStorage.setItem('mode', '{"online":false}');
      store.dispatch(catalog.offlineCatalogPending());
      const requests = http.match(({ url }) => url.endsWith('/catalog/offline'));
      // Each product is named after the query of its own request, so the listing tells which
      // depot's reply is shown.
      requests.forEach((request) =>
        request.flush({ products: [product(request.request.params.toString())] }),
      );
      store.dispatch(settingsChangeFfcId('south'));
      expect(listed()).toEqual(['fulfillmentCenterId=south']);
    });

    it('does without a depot whose products cannot be read, and says so where there are none at all', () => {
      start(FeatureName.Pwa);
      store.dispatch(settingsChangeFfcId('north'));
      localStorage.setItem('mode', '{"online":false}');
      const load = (...failing: string[]) => {
        store.dispatch(catalog.offlineCatalogPending());
        for (const id of ['north', 'south']) {
          const request = http.expectOne(`/storefrontapi/kav/catalog/offline?fulfillmentCenterId=${id}`);
          if (failing.includes(id)) request.error(new ProgressEvent('error'));
          else request.flush({ products: [product(id)] });
        }
        return [read(selectors.selectOfflineCatalogFetched), listed()];
      };
      // The three loads build on each other. At first nothing was ever read, so the load counts as
      // failed. Then north is read without south. In the last one north fails, yet its product
      // from the load before is still listed.
      expect(load('north', 'south')).toEqual([false, []]);
      expect(load('south')).toEqual([true, ['north']]);
      expect(load('north')).toEqual([true, ['north']]);
    });
  });
});
