import type { CartChangesBuffer, CartItemChange } from '../store/state';
import type { LineComparison } from './cart-lines';

export const emptyBuffer: CartChangesBuffer = { pending: [], processing: [], changedItems: [] };

/** The last word on each line, in the place where it was said. */
const latest = (changes: CartItemChange[], isSameLine: LineComparison): CartItemChange[] =>
  changes.filter((change, index) => !changes.slice(index + 1).some((later) => isSameLine(change, later)));

export function addChange(
  buffer: CartChangesBuffer,
  change: CartItemChange,
  isSameLine: LineComparison,
): CartChangesBuffer {
  const waiting = buffer.pending.find((other) => isSameLine(other, change));
  const pending = waiting
    ? buffer.pending.map((other) => (other === waiting ? { ...other, quantity: change.quantity } : other))
    : [...buffer.pending, change];
  return { ...buffer, pending };
}

export const beginBatch = (
  { pending, changedItems }: CartChangesBuffer,
  isSameLine: LineComparison,
): CartChangesBuffer => ({
  pending: [],
  processing: pending,
  changedItems: latest([...changedItems, ...pending], isSameLine),
});

/** The batch has not arrived, so its changes wait again, unless there are newer ones. */
export const takeBatchBack = (buffer: CartChangesBuffer, isSameLine: LineComparison): CartChangesBuffer => ({
  ...buffer,
  pending: latest([...buffer.processing, ...buffer.pending], isSameLine),
  processing: [],
});
