/*
 * Follows one count through the settings of the store: none until they are known, then a new one
 * with each change.
 */
import { TestBed } from '@angular/core/testing';
import { firstValueFrom, of } from 'rxjs';
import { settingsStoreFetched } from '#app/core/settings/actions';
import { startStore } from '../../testing/store-test-bed';
import { LineItemsCountService } from './line-items-count-service';

it('counts lines, or what they hold where the store wants it, once the store is known', async () => {
  const { store } = startStore();
  const service = TestBed.inject(LineItemsCountService);
  const counts: number[] = [];
  service
    .getItemsCount(of([{ quantity: 2 }, { quantity: 0.5 }, { quantity: 1 }]))
    .subscribe((count) => counts.push(count));
  // The lines are there, but undefined settings are filtered out, so combineLatest still waits.
  expect(counts).toEqual([]);
  store.dispatch(settingsStoreFetched([{ id: '', settings: {} }]));
  store.dispatch(settingsStoreFetched([{ id: '', settings: { showLineItemsQuantitySum: true } }]));
  // Three lines count 3; their quantities make 2 + 0.5 + 1 = 3.5.
  expect(counts).toEqual([3, 3.5]);
  expect(await firstValueFrom(service.count$)).toBe(3.5);
});
