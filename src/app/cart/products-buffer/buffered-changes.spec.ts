/*
 * Checks on plain objects how waiting cart changes are rewritten after an order and when a later
 * change joins them.
 */
import { addChange, changesAfterOrder, emptyBuffer } from './buffered-changes';
import { compareLines } from './cart-lines';

// 80 less the ordered 48 leaves 32, but a first seen quantity of 0 or isOnTop keeps the whole 80.
it.each([
  ['with the ordered line', { seen: [48] }, 32],
  ['once others had taken that out', { seen: [0] }, 80],
  ['that nobody had seen', { isOnTop: true }, 80],
])('keeps of a change what is for the next order, made from a cart %s', (_, made, kept) => {
  const pending = [{ productId: 'a', quantity: 80, ...made }];
  const ordered = [{ id: '', productId: 'a', quantity: 48, storeId: '' }];
  const buffer = changesAfterOrder({ ...emptyBuffer, pending }, ordered, compareLines(false));
  expect(buffer.pending[0]?.quantity).toBe(kept);
});

// The later change's own 5 is dropped as equal to the waiting quantity, so 5 stays only where
// wasNeverSent is unset.
it.each([
  ['nothing that it has only passed', { wasNeverSent: true }, [2]],
  ['what the release before has left, which may have arrived', {}, [2, 5]],
])('lets a later change replace %s', (_, made, seen) => {
  const pending = [{ productId: 'a', quantity: 5, seen: [2], ...made }];
  const later = { productId: 'a', quantity: 6, seen: [5] };
  expect(addChange({ ...emptyBuffer, pending }, later, compareLines(false)).pending).toMatchObject([
    { seen },
  ]);
});
