import { createEnvironmentInjector, EnvironmentInjector } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import type { Cart, LineItem } from '#app/api/carts/types';
import { cartFetched, cartRemarksClear, cartRemarksEdit } from '#app/cart/index';
import { startStore } from '../../../testing/store-test-bed';
import { KeptRemarks } from './kept-remarks';

function visit(): { number?: string; leave: () => void } {
  const page = createEnvironmentInjector([KeptRemarks], TestBed.inject(EnvironmentInjector));
  const { purchaseOrderNumber: number } = page.get(KeptRemarks).remarks;
  return { number, leave: () => page.destroy() };
}

describe('what was written for an order', () => {
  it.each([
    ['stays while the basket keeps something of it', ['a', 'b'], ['b', 'c'], '4711'],
    ['is gone with the basket', ['a', 'b'], ['c'], undefined],
    ['is gone where a colleague has emptied the basket', [], ['c'], undefined],
  ])('%s', (_, before, after, number) => {
    const { store } = startStore();
    const hold = (ids: string[]) =>
      store.dispatch(cartFetched({ id: 'cart', items: ids.map((id) => ({ id }) as LineItem) } as Cart));
    hold(['a', 'b']);
    const { leave } = visit();
    store.dispatch(cartRemarksEdit({ field: 'purchaseOrderNumber', value: '4711' }));
    hold(before);
    leave();
    hold(after);
    expect(visit().number).toBe(number);
  });

  it('comes back with an order that was taken back', () => {
    const { store } = startStore();
    visit().leave();
    store.dispatch(cartRemarksClear({ purchaseOrderNumber: '4711' }));
    expect(visit().number).toBe('4711');
  });
});
