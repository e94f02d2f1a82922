import { TestBed } from '@angular/core/testing';
import type { Cart, LineItem } from '#app/api/carts/types';
import type { UnitOfMeasure } from '#app/api/catalog/types';
import type { FulfillmentCenter } from '#app/api/fulfillment-centers/types';
import { cartFetched } from '#app/cart/index';
import { ProductService } from '#app/catalog/index';
import { FeatureName } from '#app/core/config/feature-name';
import { settingsFetched } from '#app/core/settings/actions';
import { warehousesFetched } from '#app/depots/actions';
import { WarehouseService } from '#app/depots/index';
import { ModalService } from '#app/ui/modals/modal-service';
import { depotInForce } from '../../../testing/depot-in-force';
import { settingsWith } from '../../../testing/settings-with';
import { startStore } from '../../../testing/store-test-bed';
import type { ListedItem } from './line-quantity';
import { SupplierSwitch } from './supplier-switch';

const ale = { id: 'ale', sku: 'A', quantity: 0, packageSize: 24 } as ListedItem;

it('asks before a product comes from another supplier, and then orders as many as were wanted', async () => {
  const { store } = startStore();
  store.dispatch(settingsFetched(settingsWith(FeatureName.SplitOrdersBySuppliersWhenCheckout)));
  store.dispatch(warehousesFetched([{ id: 'east', storeId: 'B' } as FulfillmentCenter]));
  const line = { productId: 'ale', storeId: 'B', quantity: 48, packageSize: 24, sku: 'A' } as LineItem;
  store.dispatch(cartFetched({ id: 'cart', items: [line] } as Cart));
  const ask = vi.spyOn(TestBed.inject(ModalService), 'ask').mockResolvedValue({ isAgreed: false });
  const change = vi.spyOn(TestBed.inject(ProductService), 'setQuantity').mockReturnValue();
  const choose = vi
    .spyOn(TestBed.inject(WarehouseService), 'changeInCatalog')
    .mockImplementation((...[, , then]) => then?.());
  const supplierSwitch = TestBed.inject(SupplierSwitch);

  const keep = vi.fn();
  const maySell = (storeIds: string[] | undefined, quantity: number, addMethod: string) =>
    supplierSwitch.maySell({ ...ale, storeIds }, { ...ale, storeIds, quantity, addMethod }, keep);

  // Nobody is known to deliver yet.
  expect(maySell(['B'], 24, 'plus button')).toBe(true);
  store.dispatch(depotInForce('west', 'A'));
  expect(maySell(undefined, 24, 'plus button')).toBe(true);
  expect(maySell(['B', 'A'], 24, 'plus button')).toBe(true);
  expect(ask).not.toHaveBeenCalled();

  expect(maySell(['B'], 24, 'plus button')).toBe(false);
  await vi.waitFor(() => expect(keep).toHaveBeenCalledOnce());
  expect(choose).not.toHaveBeenCalled();

  ask.mockResolvedValue({ isAgreed: true });
  const ordered = expect.objectContaining({ storeId: 'B' }) as ListedItem;
  maySell(['B'], 24, 'plus button');
  await vi.waitFor(() => expect(change).toHaveBeenLastCalledWith(ordered, 72));
  maySell(['B'], 120, 'inserted amount');
  await vi.waitFor(() => expect(change).toHaveBeenLastCalledWith(ordered, 120));
  // A layer has a line of its own, beside that of the crates.
  const layer = { id: 'ale-layer', packageType: 'Layer', quantity: 0 } as UnitOfMeasure;
  const inLayers = { ...ale, storeIds: ['B'], unitCurrent: layer };
  const wanted = { ...inLayers, id: 'ale-layer', quantity: 24, addMethod: 'plus button' };
  supplierSwitch.maySell(inLayers, wanted, keep);
  await vi.waitFor(() =>
    expect(change).toHaveBeenLastCalledWith(expect.objectContaining({ id: 'ale-layer', storeId: 'B' }), 24),
  );
  expect(keep).toHaveBeenCalledOnce();
});
