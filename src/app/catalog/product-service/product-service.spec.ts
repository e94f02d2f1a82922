import { TestBed } from '@angular/core/testing';
import { Action, ScannedActionsSubject, Store } from '@ngrx/store';
import { filter } from 'rxjs';
import type { Cart, LineItem } from '#app/api/carts/types';
import type { ProductRecord, UnitOfMeasure } from '#app/api/catalog/types';
import { cartAddPendingChanges, cartFetched, cartInProgress, selectCart } from '#app/cart/index';
import { FeatureName } from '#app/core/config/feature-name';
import { settingsFetched } from '#app/core/settings/actions';
import { settingsWith } from '../../../testing/settings-with';
import { read, startStore } from '../../../testing/store-test-bed';
import { emptiesCatalogFetched } from '../store/actions';
import { ProductService } from './product-service';

const crate = { id: 'p-1', sku: '1', packageSize: 20, returnableEmptySku: 'E' } as ProductRecord;
const line = (sku: string, more: Partial<LineItem> = {}) =>
  ({
    id: `line-${sku}`,
    productId: `p-${sku}`,
    sku,
    quantity: 100,
    packageSize: 20,
    isInStock: true,
    validationErrors: [],
    ...more,
  }) as LineItem;

describe('ProductService', () => {
  let store: Store;
  let service: ProductService;
  let sent: (Action & { payload?: unknown })[];

  function start(storeSettings: object, features: FeatureName[], items: LineItem[] = []): void {
    ({ store } = startStore());
    const settings = settingsWith(...features);
    // The service is there before the settings are.
    service = TestBed.inject(ProductService);
    store.dispatch(
      settingsFetched({
        ...settings,
        settingsStore: [{ id: '', settings: storeSettings }],
      } as typeof settings),
    );
    store.dispatch(cartFetched({ id: 'cart', items } as unknown as Cart));
    sent = [];
    TestBed.inject(ScannedActionsSubject)
      .pipe(filter(({ type }) => type === cartInProgress.type))
      .subscribe((action) => sent.push(action));
  }

  const quantities = () =>
    sent
      .map(({ payload }) => payload as { productId: string; quantity: number })
      .map((change) => [change.productId, change.quantity]);

  it.each<[string, FeatureName[], number, number]>([
    ['packages', [FeatureName.UsePackagesWithCartsAndOrders], 10, 110],
    ['base units', [], 200, 15],
  ])('adds an empty for every crate where the cart counts %s', (_, features, quantity, empties) => {
    start(
      { autoAddEmpties: true },
      [FeatureName.ReturnEmpties, ...features],
      [line('1'), line('2', { returnableEmptySku: 'E' }), line('3')],
    );
    const data = [{ products: [{ id: 'empty', sku: 'E', packageSize: 1 }] }];
    store.dispatch(emptiesCatalogFetched(data as Parameters<typeof emptiesCatalogFetched>[0]));
    service.setQuantity(crate, quantity);
    expect(quantities()).toEqual([
      ['p-1', quantity],
      ['empty', empties],
    ]);
  });

  it('leaves on top what is returned beyond the packages', () => {
    const returned = line('E', { productId: 'empty', quantity: 15, packageSize: 1 });
    start(
      { autoAddEmpties: true },
      [FeatureName.ReturnEmpties],
      [line('1', { ...crate, quantity: 220 }), returned],
    );
    const data = [{ products: [{ id: 'empty', sku: 'E', packageSize: 1 }] }];
    store.dispatch(emptiesCatalogFetched(data as Parameters<typeof emptiesCatalogFetched>[0]));
    service.setQuantity(crate, 240);
    expect(quantities()).toContainEqual(['empty', 16]);
  });

  it('counts the empties of what was chosen a moment ago, too', () => {
    start({ autoAddEmpties: true }, [FeatureName.ReturnEmpties]);
    const data = [{ products: [{ id: 'empty', sku: 'E', packageSize: 1 }] }];
    store.dispatch(emptiesCatalogFetched(data as Parameters<typeof emptiesCatalogFetched>[0]));
    const product = { ...crate, id: 'p-2', sku: '2' };
    const pending = [{ productId: 'p-2', quantity: 60, packageSize: 20, product }];
    store.dispatch(cartAddPendingChanges({ pending, processing: [], changedItems: [] }));
    service.setQuantity(crate, 40);
    service.setQuantity(product, 20);
    expect(quantities()).toEqual([
      ['p-1', 40],
      ['empty', 5],
      ['p-2', 20],
      ['empty', 1],
    ]);
  });

  it('counts a layer as its crates, and what is free as soon as the server has told of it', () => {
    const item = { ...crate, basePackagesRatio: 20 };
    const unitCurrent = { id: 'layer', packageType: 'Layer', basePackagesRatio: 160 } as UnitOfMeasure;
    start({ autoAddEmpties: true }, [FeatureName.ReturnEmpties]);
    const data = [{ products: [{ id: 'empty', sku: 'E', packageSize: 1 }] }];
    store.dispatch(emptiesCatalogFetched(data as Parameters<typeof emptiesCatalogFetched>[0]));
    service.setQuantity({ ...item, id: 'layer', unitCurrent }, 40);
    const bought = line('1', { ...item, id: 'l-1', productId: 'layer', quantity: 40, unitCurrent });
    const gift = line('2', { quantity: 20, isGift: true, returnableEmptySku: 'E' });
    const empties = (quantity: number) => line('E', { productId: 'empty', quantity, packageSize: 1 });
    const answer = (quantity: number) =>
      store.dispatch(cartFetched({ id: 'cart', items: [bought, gift, empties(quantity)] } as Cart));
    answer(16);
    answer(17);
    expect(quantities()).toEqual([
      ['layer', 40],
      ['empty', 16],
      ['empty', 17],
    ]);
  });

  it('tells for reports how much of a product is about to leave the cart, without its gifts', () => {
    const ofOrder = (purchaseOrderNumber: string, quantity: number) =>
      line('2', { id: purchaseOrderNumber, purchaseOrderNumber, quantity });
    start({}, [], [line('1'), line('1', { id: 'gift', isGift: true }), ofOrder('A', 40), ofOrder('B', 60)]);
    const inCart = (record: object) => service.withQuantityInCart(record as ProductRecord).quantity;
    expect(inCart(crate)).toBe(100);
    expect(inCart({ id: 'B', productId: 'p-2', purchaseOrderNumber: 'B', quantity: 3 })).toBe(60);
  });

  it('drops without the network what cannot be delivered, and keeps gifts', () => {
    localStorage.setItem('mode', '{"online":false}');
    start(
      {},
      [],
      [
        line('1'),
        line('2', { isInStock: false }),
        line('3', { isInStock: false, isGift: true }),
        line('4', { isUnavailableForCustomers: true }),
        line('5', { isUnavailableForCustomers: true, isGift: true }),
      ],
    );
    const dropped: string[] = [];
    service.removeOutOfStockFromCart().subscribe((lines) => dropped.push(...lines.map(({ id }) => id)));
    expect(dropped).toEqual(['line-2', 'line-4']);
    expect(read(selectCart).items.map(({ id }) => id)).toEqual(['line-1', 'line-3', 'line-5']);
  });
});
