import type { CartLineUpdate, LineItem } from '#app/api/carts/types';
import { applyChanges, compareLines, sendableLines, withoutRepetition } from './cart-lines';

const line = (productId: string, quantity: number, more: Partial<CartLineUpdate> = {}): CartLineUpdate => ({
  productId,
  quantity,
  ...more,
});

/** What is sent, shortened to what each case is about. */
const sent = (lines: CartLineUpdate[], changes: CartLineUpdate[], splitsByStore = false) =>
  applyChanges(sendableLines(lines as LineItem[]), changes, compareLines(splitsByStore)).map(
    ({ productId, quantity, storeId, purchaseOrderNumber, isSelected }) =>
      [productId, quantity, storeId ?? '', purchaseOrderNumber, isSelected ? 'selected' : '']
        .join(' ')
        .trim(),
  );

describe('applyChanges', () => {
  it('leaves every other line exactly as the server counts it', () => {
    const odd = { ...line('a', 9), packageSize: 53 };
    expect(sent([odd, line('b', 1), line('c', 5)], [line('c', 0), line('d', 2)])).toEqual([
      'd 2   selected',
      'a 9   selected',
      'b 1   selected',
    ]);
  });

  it('never sends gifts', () => {
    const gift = { ...line('a', 1), isGift: true };
    expect(sent([line('a', 10), gift], [line('a', 20)])).toEqual(['a 20   selected']);
  });

  it('changes the line of the named store only, and selects a new one', () => {
    const north = { storeId: 'north', isSelected: false };
    const lines = [line('a', 1, north), line('a', 2, { storeId: 'south', isSelected: true })];
    const changes = [line('a', 5, { storeId: 'north' }), line('a', 7, { storeId: 'west' })];
    expect(sent(lines, changes, true)).toEqual(['a 7 west  selected', 'a 5 north', 'a 2 south  selected']);
  });

  it('keeps the lines of an uploaded cart with their purchase orders, and lets none join', () => {
    const lines = [
      line('a', 1, { purchaseOrderNumber: 'P-1' }),
      line('a', 2, { purchaseOrderNumber: 'P-2' }),
      line('b', 3, { purchaseOrderNumber: 'P-2' }),
    ];
    const changes = [
      line('a', 5, { purchaseOrderNumber: 'P-2' }),
      line('b', 0, { purchaseOrderNumber: 'P-2' }),
      line('c', 9),
    ];
    expect(sent(lines, changes)).toEqual(['a 1  P-1 selected', 'a 5  P-2 selected', 'b 0  P-2 selected']);
  });
});

it.each([
  ['twice', 60, [{ productId: 'a', quantity: 36 }]],
  ['once', 36, []],
])('takes back what an addition has brought %s', (_, quantity, wanted) => {
  const lineOf = (amount: number) => [{ productId: 'a', quantity: amount } as LineItem];
  const additions = [{ productId: 'a', quantity: 24 }];
  expect(withoutRepetition(lineOf(12), lineOf(quantity), additions, compareLines(false))).toEqual(wanted);
});
