import type { OrderedLine } from '../order-record/order-record';
import type { CartChangesBuffer, CartItemChange } from '../store/state';
import type { LineComparison } from './cart-lines';

export const emptyBuffer: CartChangesBuffer = { pending: [], processing: [], changedItems: [] };

/** The last word on each line, in the place where it was said. */
export const lastChanges = (
  changes: readonly CartItemChange[],
  isSameLine: LineComparison,
): CartItemChange[] =>
  changes.filter((change, index) => !changes.slice(index + 1).some((later) => isSameLine(change, later)));

export function addChange(
  buffer: CartChangesBuffer,
  change: CartItemChange,
  isSameLine: LineComparison,
): CartChangesBuffer {
  const { quantity, madeFor } = change;
  const waiting = buffer.pending.find((other) => isSameLine(other, change));
  const pending = waiting
    ? buffer.pending.map((other) => (other === waiting ? { ...other, quantity, madeFor } : other))
    : [...buffer.pending, change];
  return { ...buffer, pending };
}

/** Another tab may have added to the batch meanwhile, or changed it. */
export const withoutSent = (
  buffer: CartChangesBuffer,
  sent: readonly CartItemChange[],
  isSameLine: LineComparison,
): CartChangesBuffer => {
  const isSent = (change: CartItemChange) =>
    sent.some((other) => isSameLine(change, other) && change.quantity === other.quantity);
  return { ...buffer, processing: buffer.processing.filter((change) => !isSent(change)) };
};

/** Changes made while the screen still showed what was ordered: that part of a quantity has left with the order. */
export const withoutOrdered = (
  buffer: CartChangesBuffer,
  ordered: readonly OrderedLine[],
  isSameLine: LineComparison,
): CartChangesBuffer => {
  const lower = (change: CartItemChange): CartItemChange => {
    const line = ordered.find((other) => isSameLine(other, change));
    return line ? { ...change, quantity: Math.max(0, change.quantity - line.quantity) } : change;
  };
  return {
    pending: buffer.pending.map(lower),
    processing: buffer.processing.map(lower),
    changedItems: buffer.changedItems.map(lower),
  };
};
