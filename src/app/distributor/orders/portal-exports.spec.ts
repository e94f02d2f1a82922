/*
 * Checks on a fake clock that PortalExports drops the second of two quick requests but not a later
 * one, though the first has had no answer.
 */
import { TestBed } from '@angular/core/testing';
import type { DistributorOrderExportCriteria } from '#app/api/distributor/types';
import { startStore } from '../../../testing/store-test-bed';
import { PortalExports } from './portal-exports';

it('asks once for a double click, and for the next file while the first one hangs', () => {
  vi.useFakeTimers();
  const { http } = startStore();
  const exports = TestBed.inject(PortalExports);
  const save = (number?: string) => exports.saveList('new', {} as DistributorOrderExportCriteria, number);
  const asked = () => http.match('/storefrontapi/kav/distributor/orders/export/new');
  save();
  save();
  expect(asked()).toHaveLength(1);
  vi.advanceTimersByTime(10_000);
  save('CO1');
  // The earlier match took the first request out of the queue, so only the new one is left here.
  expect(asked().map(({ request }) => request.body)).toEqual([{ keyword: 'CO1' }]);
  vi.useRealTimers();
});
