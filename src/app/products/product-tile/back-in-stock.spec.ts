import { TestBed } from '@angular/core/testing';
import { ClearCacheService } from '#app/api/cache/clear-cache-service';
import type { ProductRecord } from '#app/api/catalog/types';
import { startStore } from '../../../testing/store-test-bed';
import { BackInStock } from './back-in-stock';

it('remembers each product that was asked for, in lists that the store does not keep too', async () => {
  const { http } = startStore();
  const forget = vi.spyOn(TestBed.inject(ClearCacheService), 'deleteCacheByAPIUrl');
  const backInStock = TestBed.inject(BackInStock);
  const product = (sku: string) => ({ id: sku, sku }) as ProductRecord;
  for (const sku of ['ale', 'bock']) {
    backInStock.send(product(sku), 6).subscribe();
    http.expectOne(({ body }) => body.productId === sku && body.quantity === 6).flush({});
  }
  const remembered = () => ['ale', 'bock', 'cider'].filter((sku) => backInStock.isAsked(product(sku)));
  await expect.poll(remembered).toEqual(['ale', 'bock']);
  // Otherwise the page would ask again after a reload.
  expect(forget).toHaveBeenCalledTimes(2);
});
