/*
 * Checks that storeId tells lines of one product apart: the south item makes holdsNoMore false,
 * and orderedLines appends it after the north line that was sent.
 */
import type { Order, OrderLineItem } from '#app/api/orders/types';
import { holdsNoMore, orderedLines } from './order-record';

it('tells a product of one depot from that of another, which a colleague has added', () => {
  const lineOf = (storeId: string) => ({ id: storeId, productId: 'beer', quantity: 2, storeId });
  const lines = [lineOf('north')];
  const order = { items: ['north', 'south'].map(lineOf) as OrderLineItem[] } as Order;
  expect(holdsNoMore(order, { lines })).toBe(false);
  expect(orderedLines(lines, [order]).map(({ storeId }) => storeId)).toEqual(['north', 'south']);
});
