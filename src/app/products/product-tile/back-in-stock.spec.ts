/*
 * Checks how long and for which products `BackInStock` remembers a request. The records used here
 * carry no `isSubscribed`, so a true `isAsked` can come only from the mark that the service itself
 * sets once the faked server has answered.
 */
import { TestBed } from '@angular/core/testing';
import { Store } from '@ngrx/store';
import { ClearCacheService } from '#app/api/cache/clear-cache-service';
import type { ProductRecord } from '#app/api/catalog/types';
import { startStore } from '../../../testing/store-test-bed';
import { authUserLogout } from '#app/core/auth-state/actions';
import { BackInStock } from './back-in-stock';

// No request is sent for 'cider', which shows that the marks are kept by product.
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

// Each row names one event that must end the mark: a logout, or 30 * 60,000 ms, which is half an
// hour.
it.each([
  ['the next user of the phone', () => TestBed.inject(Store).dispatch(authUserLogout())],
  ['a page that has been open since it was sold again', () => vi.advanceTimersByTime(30 * 60_000)],
])('says to %s only what the server knows', async (_, pass) => {
  // Comes before the service is made, so that its clock is the faked one from the start.
  vi.useFakeTimers();
  const { http } = startStore();
  const backInStock = TestBed.inject(BackInStock);
  const ale = { id: 'ale', sku: 'ale' } as ProductRecord;
  backInStock.send(ale, 0).subscribe();
  http.expectOne(({ method }) => method === 'PUT').flush({});
  await vi.advanceTimersByTimeAsync(1);
  expect(backInStock.isAsked(ale)).toBe(true);
  pass();
  expect(backInStock.isAsked(ale)).toBe(false);
  vi.useRealTimers();
});
