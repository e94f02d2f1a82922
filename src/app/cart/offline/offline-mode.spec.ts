import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideEffects } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import type { Cart, CartLineUpdate, LineItem } from '#app/api/carts/types';
import type { Catalog, Product } from '#app/api/catalog/types';
import type { OrderLineItem } from '#app/api/orders/types';
import { OfflineCartLines } from '#app/catalog/index';
import { offlineCatalogFetched } from '#app/catalog/index';
import { FeatureName } from '#app/core/config/feature-name';
import { StorageKey } from '#app/core/config/storage-key';
import { settingsFetched, settingsStoreFetched, settingsToggleOnline } from '#app/core/settings/actions';
import { readJson } from '#app/core/storage/storage-service';
import { depotChosen } from '#app/depots/index';
import { answerReads, cartPath } from '../../../testing/changing-cart';
import { settingsWith } from '../../../testing/settings-with';
import { read, startStore } from '../../../testing/store-test-bed';
import { CartService } from '../cart-service';
import {
  cartDataUpdated,
  cartError,
  cartFetched,
  cartInProgress,
  cartItemRemove,
  cartItemsSelect,
} from '../store/actions';
import { OrderCompletion } from '../order-record/order-completion';
import { ProductsBufferEffects } from '../store/buffer-effects';
import { cartRemarksEdit } from '../store/checkout-actions';
import { CartChangeEffects } from '../store/change-effects';
import * as cart from '../store/offline-actions';
import { OfflineCartEffects } from '../store/offline-effects';
import { selectCart, selectCartHasPendingChanges, selectCartRemarks } from '../store/selectors';
import type { CartChangesBuffer, LineTicks } from '../store/state';
import { OfflineCarts } from './offline-carts';

const line = (productId: string, quantity: number) =>
  ({ id: `l-${productId}`, productId, quantity, listPrice: 100, salePrice: 100 }) as LineItem;
const cartOf = (...items: LineItem[]) => ({ id: 'cart-1', items }) as Cart;
const quantities = (lines: Pick<CartLineUpdate, 'productId' | 'quantity'>[]) =>
  lines.map(({ productId, quantity }) => `${productId}:${quantity}`);

describe('cart without the network', () => {
  let store: Store;
  let http: HttpTestingController;
  const shown = () => quantities(read(selectCart).items);
  const order = (productId: string, quantity: number) => {
    const product = { id: productId, listPrice: 100, salePrice: 100 } as Product;
    store.dispatch(cartInProgress({ productId, quantity, product }));
  };

  beforeEach(() => {
    vi.useFakeTimers();
    ({ store, http } = startStore(
      provideEffects(CartChangeEffects, OfflineCartEffects, ProductsBufferEffects),
    ));
    store.dispatch(settingsFetched(settingsWith()));
    store.dispatch(settingsStoreFetched([{ id: '', settings: { taxRate: 21 } }]));
  });

  afterEach(() => {
    vi.useRealTimers();
    http.verify();
  });

  function goOffline(): void {
    localStorage.setItem('mode', '{"online":false}');
    store.dispatch(cart.cartItemsRemoveGifts());
  }

  /** The server's lines in the end, when it had these meanwhile. */
  function goOnline(...served: LineItem[]): string[] {
    localStorage.removeItem('mode');
    store.dispatch(cartFetched(cartOf(...served)));
    TestBed.inject(CartService).processProducts([]);
    answerReads(cartOf(...served));
    const [request] = http.match({ method: 'PUT', url: `${cartPath}/items` });
    return quantities((request?.request.body as CartLineUpdate[] | undefined) ?? served).sort();
  }

  it('starts from the server’s cart, keeps the remarks, and brings back only what was changed', () => {
    store.dispatch(cartFetched(cartOf(line('a', 2), { ...line('b', 1), isGift: true }, line('c', 3))));
    store.dispatch(cartRemarksEdit({ field: 'comment', value: 'Ring twice' }));
    goOffline();
    expect(shown()).toEqual(['a:2', 'c:3']);
    expect(read(selectCart)).toMatchObject({ taxTotal: 105, total: 605 });
    order('d', 1);
    order('a', 0);
    expect(read(selectCartRemarks)?.comment).toBe('Ring twice');

    store.dispatch(cart.cartOfflineSynchronized());
    expect(shown()).toEqual(['c:3', 'd:1']);
    // A colleague has changed one line and added another.
    expect(goOnline(line('a', 2), line('c', 30), line('x', 1))).toEqual(['c:30', 'd:1', 'x:1']);
  });

  it('costs what it did with the network, where delivery and excise are a part of that', () => {
    store.dispatch(settingsFetched({ ...settingsWith(), addFixedDeliveryChargeToOrderTotal: true }));
    store.dispatch(settingsStoreFetched([{ id: '', settings: { showExciseTotal: true } }]));
    const total = 260;
    const served = cartOf({ ...line('a', 2), excise: 5 });
    store.dispatch(cartFetched({ ...served, fixedDeliveryCharge: 50, total }));
    goOffline();
    expect(read(selectCart).total).toBe(total);
  });

  it.each<[string, () => void]>([
    ['changed', () => order('a', 9)],
    ['emptied', () => store.dispatch(cart.cartOfflineClear())],
    ['ordered', () => TestBed.inject(OfflineCarts).takeOut(read(selectCart).items)],
  ])('says what the server had against it until it is %s', (_, act) => {
    const objections = {
      validationErrors: [{ errorCode: 'KavMinimumOrderQuantityError', parameters: {} }],
      validationWarnings: [{ warningCode: 'KavMinimumOrderValueWarning', parameters: {} }],
    };
    store.dispatch(cartFetched({ ...cartOf(line('a', 2)), ...objections }));
    goOffline();
    expect(read(selectCart)).toMatchObject(objections);
    act();
    const left = TestBed.inject(OfflineCarts).read();
    expect(left).toMatchObject({ validationErrors: [], validationWarnings: [] });
  });

  it('takes along what another tab has saved of a product that two depots sell', () => {
    const ofDepot = (storeId: string, quantity: number) => ({ ...line('a', quantity), id: storeId, storeId });
    store.dispatch(settingsFetched(settingsWith(FeatureName.SplitOrdersBySuppliersWhenCheckout)));
    store.dispatch(cartFetched(cartOf(ofDepot('north', 2), ofDepot('south', 3))));
    store.dispatch(cartInProgress({ productId: 'a', storeId: 'north', quantity: 7 }));
    store.dispatch(cartInProgress({ productId: 'a', storeId: 'south', quantity: 9 }));
    const { pending = [] } = readJson<Partial<CartChangesBuffer>>('products_buffer') ?? {};
    localStorage.setItem('products_buffer', JSON.stringify({ pending: pending.slice(1) }));
    goOffline();
    expect(shown()).toEqual(['a:7', 'a:9']);
  });

  it.each<[string, LineTicks[], string[]]>([
    ['here as the network went and without it, beside what others have ticked', [], ['l-b', 'l-d']],
    ['here once it was back', [{ itemIds: ['l-b'], isSelected: false }], ['l-d']],
  ])('orders what was ticked %s', (_, newer, expected) => {
    const served = (ids: string) =>
      cartOf(...['a', 'b', 'c', 'd'].map((id) => ({ ...line(id, 2), isSelected: ids.includes(id) })));
    store.dispatch(settingsFetched(settingsWith(FeatureName.SplitOrdersBySuppliersWhenCheckout)));
    store.dispatch(cartFetched(served('ac')));
    store.dispatch(cartItemsSelect({ itemIds: ['l-b'], isSelected: true }));
    goOffline();
    http.expectOne(`${cartPath}/items/select`).error(new ProgressEvent('error'));
    order('e', 1);
    store.dispatch(cartItemsSelect({ itemIds: ['l-a', 'e'], isSelected: false }));

    localStorage.removeItem('mode');
    store.dispatch(settingsToggleOnline(true));
    const { pending } = readJson<CartChangesBuffer>('products_buffer') ?? {};
    expect(pending).toMatchObject([{ productId: 'e', isSelected: false }]);
    for (const ticks of newer) store.dispatch(cartItemsSelect(ticks));
    store.dispatch(cartFetched(served('ad')));
    answerReads(served('ad'));
    http.expectOne({ method: 'PUT', url: `${cartPath}/items` }).flush(served('ad'));
    const { request } = http.expectOne(`${cartPath}/items/select`);
    expect(request.body).toEqual({ itemIds: expected });
  });

  it('changes nothing on the server when nothing was changed here', () => {
    store.dispatch(cartFetched(cartOf(line('a', 2))));
    goOffline();
    expect(goOnline(line('a', 24))).toEqual(['a:24']);
    http.expectNone({ method: 'PUT', url: `${cartPath}/items` });
  });

  it.each([[], [4], [4, 0]])('takes over a cart that arrives only after the network was left', (...old) => {
    for (const quantity of old) order('b', quantity);
    goOffline();
    order('b', 1);
    store.dispatch(cartFetched({ ...cartOf(line('a', 2)), outletId: 'out-1' }));
    expect(shown()).toEqual(['a:2', 'b:1']);
    order('a', 0);
    expect(goOnline(line('a', 2))).toEqual(['b:1']);
  });

  it('shows no line again that was ordered while a failed read hid it', () => {
    store.dispatch(cartFetched(cartOf(line('a', 2))));
    store.dispatch(cartError(true));
    goOffline();
    expect(shown()).toEqual(['a:2']);
    store.dispatch(cartFetched({ ...cartOf(), outletId: 'out-1' }));
    expect(shown()).toEqual([]);
  });

  it('keeps what was chosen in the moment before the page closes', () => {
    goOffline();
    order('b', 1);
    window.dispatchEvent(new Event('pagehide'));
    expect(quantities(readJson<Cart>(StorageKey.offlineCart)?.items ?? [])).toEqual(['b:1']);
  });

  it('stays the one of this device when the server answers late, which is the one that will be ordered', () => {
    const served = { ...cartOf(line('a', 2)), outletId: 'out-1' };
    store.dispatch(cartFetched(served));
    goOffline();
    order('b', 1);
    store.dispatch(cartDataUpdated({ ...served, items: [line('a', 24), line('x', 1)] }));
    expect(shown()).toEqual(['a:2', 'b:1']);
  });

  it('takes along quantities that have not arrived yet, and lets later ones replace them', () => {
    const change = (productId: string, quantity: number, product?: Product) =>
      store.dispatch(cartInProgress({ productId, quantity, packageSize: 0, product }));
    store.dispatch(cartFetched(cartOf(line('a', 2), line('b', 1), line('c', 3))));
    change('a', 5);
    change('b', 0);
    change('d', 1, { id: 'd', listPrice: 100 } as Product);
    change('e', 1);
    goOffline();
    expect(shown()).toEqual(['a:5', 'c:3', 'd:1']);
    order('d', 7);
    store.dispatch(cartItemRemove(line('c', 3)));
    expect(goOnline(line('a', 2), line('b', 1), line('c', 3))).toEqual(['a:5', 'd:7', 'e:1']);
  });

  it('takes nothing back that was taken out while its save was on its way, and came and went here again', () => {
    store.dispatch(cartFetched(cartOf(line('a', 2))));
    order('d', 70);
    vi.advanceTimersByTime(500);
    answerReads(cartOf(line('a', 2)));
    const lost = http.expectOne({ method: 'PUT', url: `${cartPath}/items` });
    order('d', 0);
    goOffline();
    lost.flush(null, { status: 504, statusText: 'Gone' });
    order('d', 1);
    order('d', 0);
    expect(goOnline(line('a', 2), line('d', 70))).toEqual(['a:2']);
  });

  it.each([
    ['leaves what a colleague has made of a line, also where its user has passed the same on the way', 3, 3],
    ['changes a line that nobody else has', 2, 5],
  ])('%s', (_, served, kept) => {
    store.dispatch(cartFetched(cartOf(line('a', 2))));
    goOffline();
    for (const quantity of [3, 4, 5]) order('a', quantity);
    // The network comes for a moment.
    localStorage.removeItem('mode');
    store.dispatch(settingsToggleOnline(true));
    goOffline();
    expect(goOnline(line('a', served))).toEqual([`a:${kept}`]);
  });

  it('leaves with its order only what was its own of a line, though its user has passed what a colleague makes of it', () => {
    store.dispatch(cartFetched(cartOf(line('a', 2))));
    for (const quantity of [3, 4]) order('a', quantity);
    goOffline();
    TestBed.inject(OfflineCarts).takeOut(read(selectCart).items);
    expect(quantities(TestBed.inject(OrderCompletion).shown(cartOf(line('a', 3))).items)).toEqual(['a:1']);
  });

  it('takes products and lines by the actions of its own, too', () => {
    store.dispatch(cartFetched(cartOf(line('a', 2), line('b', 1), line('c', 3))));
    goOffline();
    const d = { id: 'd', listPrice: 100, quantity: 1 } as Product;
    store.dispatch(cart.cartOfflineAddItem(d));
    store.dispatch(cart.cartOfflineChangeItem({ ...d, quantity: 4 }));
    store.dispatch(cart.cartOfflineChangeItem(line('a', 5)));
    for (const id of ['b', 'l-c']) store.dispatch(cart.cartOfflineRemoveItem({ id }));
    expect(shown()).toEqual(['a:5', 'd:4']);
    expect(read(selectCart).total).toBe(1089);
    expect(goOnline(line('a', 2), line('b', 1), line('c', 3))).toEqual(['a:5', 'd:4']);
  });

  it('adds what is in stock of an earlier order', () => {
    store.dispatch(cartFetched(cartOf(line('a', 2))));
    goOffline();
    const ordered = { ...line('a', 4), isInStock: true } as OrderLineItem;
    store.dispatch(cart.cartAddPreviousOrderOffline([ordered]));
    expect(goOnline(line('a', 2))).toEqual(['a:6']);
  });

  it('shows what another tab chooses and orders, and writes nothing over it', () => {
    store.dispatch(cartFetched(cartOf(line('a', 2))));
    goOffline();
    const write = vi.spyOn(Storage.prototype, 'setItem');
    const changeElsewhere = (items: LineItem[], pending: LineItem[]) => {
      // The browser tells of the two one after the other.
      for (const [key, value] of Object.entries({
        offline_cart: cartOf(...items),
        products_buffer: { pending },
      })) {
        localStorage[key] = JSON.stringify(value);
        window.dispatchEvent(new StorageEvent('storage', { key }));
      }
    };
    changeElsewhere([line('a', 2), line('b', 1)], [line('b', 1)]);
    expect([shown(), read(selectCartHasPendingChanges)]).toEqual([['a:2', 'b:1'], true]);
    changeElsewhere([], []);
    expect([shown(), read(selectCartHasPendingChanges)]).toEqual([[], false]);
    store.dispatch(depotChosen('south', true, true));
    expect(write).not.toHaveBeenCalled();
  });

  it('empties the server’s cart only when the user has emptied it', () => {
    store.dispatch(cart.cartOfflineSynchronized());
    expect(localStorage.getItem('offline_cart')).toBeNull();
    expect(goOnline(line('a', 2))).toEqual(['a:2']);

    store.dispatch(cartInProgress({ productId: 'd', quantity: 1 }));
    goOffline();
    store.dispatch(cart.cartOfflineClear());
    expect(goOnline(line('a', 2), line('x', 1))).toEqual(['x:1']);
  });

  it('leaves out what cannot be ordered offline, once it is known what can', () => {
    store.dispatch(cartFetched(cartOf(line('a', 2), line('case', 1), line('c', 3))));
    goOffline();
    const offlineLines = TestBed.inject(OfflineCartLines);
    offlineLines.keepOfflineCartLineItems();
    expect(shown()).toEqual(['a:2', 'case:1', 'c:3']);
    const products = [{ id: 'a' }, { id: 'porter', unitsOfMeasure: [{ id: 'case' }] }] as Product[];
    store.dispatch(offlineCatalogFetched({ data: [{ products } as Catalog], withProducts: true }));
    offlineLines.keepOfflineCartLineItems();
    expect(shown()).toEqual(['a:2', 'case:1']);
    expect(goOnline(line('a', 2), line('c', 3))).toEqual(['a:2', 'c:3']);
  });
});
