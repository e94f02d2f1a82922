/*
 * Runs ListingSearch with a store and CatalogEffects, while the HTTP answers are made by hand, so
 * the tests follow a choice down to the request and back to the signals. enter fills the store and
 * creates the search, which at once asks for the catalogue, so the first reply in a test goes to
 * that request. answer replies to the one open search request and returns its body for checking.
 */
import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { ActivatedRoute, convertToParamMap } from '@angular/router';
import { provideEffects } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import type { Cart } from '#app/api/carts/types';
import type { Catalog, Product, ProductSearchCriteria } from '#app/api/catalog/types';
import type { FulfillmentCenter } from '#app/api/fulfillment-centers/types';
import { cartFetched, cartPending } from '#app/cart/index';
import { emptiesCatalogPending } from '#app/catalog/index';
import { CatalogEffects } from '#app/catalog/store/effects';
import { FeatureName } from '#app/core/config/feature-name';
import { settingsFetched } from '#app/core/settings/actions';
import { warehousesFetched } from '#app/depots/actions';
import { settingsWith } from '../../../testing/settings-with';
import { startStore } from '../../../testing/store-test-bed';
import { advancedFilters } from '../filters/advance-filter-service';
import { ListingSearch } from './listing-search';

const searchPath = '/storefrontapi/kav/catalog/products/search/v2';
const isWholeCatalog = ({ url }: { url: string }) => url === '/storefrontapi/kav/catalog/offline';

/** So many products, the first of which has this number. */
const products = (count: number, first = 0) =>
  Array.from({ length: count }, (_, index) => {
    // products(2, 100) gives p100 and p101, which keeps the ids of different pages apart.
    const name = `p${first + index}`;
    return { id: name, name, quantity: 0 } as Product;
  });

describe('ListingSearch', () => {
  let http: HttpTestingController;
  let store: Store;

  function enter(...features: FeatureName[]): ListingSearch {
    const snapshot = { url: [], paramMap: convertToParamMap({}), queryParamMap: convertToParamMap({}) };
    ({ http, store } = startStore(provideEffects(CatalogEffects), advancedFilters, ListingSearch, {
      provide: ActivatedRoute,
      useValue: { snapshot },
    }));
    // Settings and warehouse go in before the search is created, because its constructor reads the
    // features and sends the first request.
    store.dispatch(settingsFetched(settingsWith(...features)));
    store.dispatch(warehousesFetched([{ id: 'north' } as FulfillmentCenter]));
    return TestBed.inject(ListingSearch);
  }
  const answer = (catalog: Catalog): ProductSearchCriteria => {
    // expectOne throws unless exactly one such request is open, so an answer also proves that no
    // second one was sent.
    const request = http.expectOne(searchPath);
    request.flush(catalog);
    return request.request.body as ProductSearchCriteria;
  };

  it('waits for the catalogue, then searches once for what is chosen by then', () => {
    const search = enter();
    // Without a catalogue neither change sends a search. When it arrives, the brand narrows the
    // list, so takeUpCatalog starts over with the last choice.
    search.change({ brand: 'Marren' });
    search.change({ brand: 'Marren', keyword: 'stout' });
    expect(search.isLoading()).toBe(true);
    answer({ products: products(30), totalCount: 64 });
    expect(answer({ products: products(2, 100), totalCount: 2 })).toMatchObject({
      brandGroup: 'Marren',
      keyword: 'stout',
      pageNumber: 1,
    });
    expect(search.products().map(({ id }) => id)).toEqual(['p100', 'p101']);
  });

  it('shows the first page that the catalogue has brought', () => {
    const search = enter();
    search.change({});
    answer({ products: products(30), totalCount: 64 });
    // With nothing narrowed, one first page and no Pwa, the 30 products of the catalogue already
    // are page 1.
    http.expectNone(searchPath);
    expect([search.products().length, search.hasMore(), search.isLoading()]).toEqual([30, true, false]);
  });

  it('takes up to 100 products of the whole catalogue from this device, and filtered ones from the server', () => {
    const search = enter(FeatureName.Pwa);
    search.change({});
    http.expectOne(isWholeCatalog).flush({ products: products(150), totalCount: 150 });
    // Page 3 ends at 3 × 30 = 90, below the limit of 100 for the device. Page 4 would reach 120,
    // so the last call in the loop goes to the server.
    for (const count of [30, 60, 90]) {
      expect(search.products()).toHaveLength(count);
      search.loadNextPage();
    }
    expect(answer({ products: products(30, 90), totalCount: 150 }).pageNumber).toBe(4);

    search.change({ multiFilter: { categoryId: 'beer', selectedTypes: [], isSoldByBrevanto: false } });
    answer({ products: products(30), totalCount: 40 });
    // Page 2 would end at 60, yet the multi-filter narrows the list and sends it to the server.
    search.loadNextPage();
    expect(answer({ products: products(10, 30), totalCount: 40 })).toMatchObject({
      categoryId: 'beer',
      pageNumber: 2,
    });
    expect(search.hasMore()).toBe(false);
  });

  it('gives the way on after a failure, and skips no page', () => {
    const search = enter();
    search.change({ brand: 'Marren' });
    const fail = () => http.expectOne(searchPath).flush(null, { status: 503, statusText: 'Busy' });
    // Fails the catalogue itself, so tryAgain loads it again. The empty answer is for that load,
    // the next one for the Marren search.
    fail();
    expect([search.hasFailed(), search.isLoading()]).toEqual([true, false]);
    search.tryAgain();
    answer({});
    answer({ products: products(30), totalCount: 35 });

    search.loadNextPage();
    expect(search.isLoadingMore()).toBe(true);
    // Ignored while page 2 is on its way; otherwise lastPage would be 3 and the retry below would
    // skip page 2.
    search.loadNextPage();
    fail();
    expect([search.isLoadingMore(), search.hasMore()]).toEqual([false, true]);
    search.loadNextPage();
    expect(answer({ products: products(5, 30), totalCount: 35 }).pageNumber).toBe(2);
  });

  it('goes on to the next page after pages from which the server has left products out', () => {
    const search = enter();
    search.change({ brand: 'Marren' });
    answer({});
    answer({ products: products(14), totalCount: 90 });
    // Only 14 products come for a page of 30, so the length of the list cannot tell the next page;
    // lastPage counts the pages asked for.
    for (const page of [2, 3]) {
      search.loadNextPage();
      expect(answer({ products: products(14, 14 * (page - 1)), totalCount: 90 }).pageNumber).toBe(page);
    }
  });

  it('begins with the pages that were read before, and goes on after them', () => {
    const search = enter();
    // With two pages wanted, the 30 products of the catalogue are not enough, and one request for
    // 2 × 30 = 60 follows.
    search.beginWith(2);
    search.change({});
    answer({ products: products(30), totalCount: 90 });
    expect(answer({ products: products(60), totalCount: 90 })).toMatchObject({ pageNumber: 1, pageSize: 60 });
    // Leaves lastPage at 2, so the next page is 3 in the usual size. The change of keyword below
    // takes it back to 1.
    search.beginWith(1);
    search.loadNextPage();
    expect(answer({ products: products(30, 60), totalCount: 90 })).toMatchObject({
      pageNumber: 3,
      pageSize: 30,
    });
    search.change({ keyword: 'stout' });
    expect(answer({})).toMatchObject({ pageNumber: 1, pageSize: 30 });
  });

  it('drops the answer to the last search when a new one begins', () => {
    const search = enter();
    search.change({ brand: 'Marren' });
    answer({});
    const late = http.expectOne(searchPath);
    search.change({ brand: 'Pomba' });
    expect(late.cancelled).toBe(true);
  });

  it('brings new prices for all pages that are listed after the cart has changed', () => {
    const search = enter(FeatureName.RefreshCatalogsAfterCartChanges);
    const changeCart = () => {
      // The fetched flag has to fall before it can rise again, or the select would not emit.
      store.dispatch(cartPending());
      store.dispatch(cartFetched({ id: 'c', items: [] as Cart['items'] } as Cart));
    };
    // The first fetched cart is skipped as the starting point, so this one sends no reload.
    changeCart();
    search.change({});
    answer({ products: products(30), totalCount: 64 });
    search.loadNextPage();
    answer({ products: products(30, 30), totalCount: 64 });
    changeCart();
    const [first, ...others] = products(60);
    // The reload replaces both pages with one request, so 60 products stay 60 and the first has
    // its new price.
    const criteria = answer({ products: [{ ...first, listPrice: 7 } as Product, ...others], totalCount: 64 });
    expect(criteria).toMatchObject({ pageNumber: 1, pageSize: 60 });
    expect(search.products()).toHaveLength(60);
    expect(search.products()[0]?.listPrice).toBe(7);
  });

  it('waits for the page that was asked for, whatever else is answered or fails meanwhile', () => {
    const search = enter(FeatureName.RefreshCatalogsAfterCartChanges);
    store.dispatch(cartFetched({ id: 'c', items: [] as Cart['items'] } as Cart));
    search.change({});
    answer({ products: products(30), totalCount: 64 });
    search.loadNextPage();
    // Takes the request off the open list without a reply, so the answer below meets the reload
    // that the cart sets off.
    const page = http.expectOne(searchPath);
    store.dispatch(cartPending());
    store.dispatch(cartFetched({ id: 'c', items: [] as Cart['items'] } as Cart));
    answer({ products: products(30), totalCount: 64 });
    // A failure elsewhere in the catalogue must neither end the wait for page 2 nor count as a
    // failed search.
    store.dispatch(emptiesCatalogPending());
    http.expectOne(({ url }) => url.endsWith('/catalog')).flush(null, { status: 401, statusText: 'Ended' });
    expect([search.isLoadingMore(), search.hasFailed()]).toEqual([true, false]);

    search.loadNextPage();
    http.expectNone(searchPath);
    page.flush({ products: products(30, 30), totalCount: 64 });
    expect(search.products()).toHaveLength(60);
  });
});
