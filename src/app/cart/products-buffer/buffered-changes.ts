import type { LineItem } from '#app/api/carts/types';
import { type OrderedLine, restOf } from '../order-record/ordered-line';
import type { CartChangesBuffer, CartItemChange } from '../store/state';
import { type LineComparison, quantityIn } from './cart-lines';

export const emptyBuffer: CartChangesBuffer = { pending: [], processing: [], changedItems: [] };

export const allChanges = ({ changedItems, processing, pending }: CartChangesBuffer): CartItemChange[] => [
  ...changedItems,
  ...processing,
  ...pending,
];

/** What the server may hold of a line without anybody else having changed it. */
export const heldBy = ({ quantity, seen = [], wasNeverSent }: CartItemChange): readonly number[] =>
  wasNeverSent ? seen : [...seen, quantity];

/** What the later of two changes may replace. Its user has seen the one before, which only counts once it was sent. */
const together = (before: CartItemChange, { seen }: CartItemChange): readonly number[] | undefined =>
  before.seen &&
  seen && [...new Set([...heldBy(before), ...seen.filter((quantity) => quantity !== before.quantity)])];

/** The last word on each line, in the place where it was said. */
export const lastChanges = (
  changes: readonly CartItemChange[],
  isSameLine: LineComparison,
): CartItemChange[] =>
  changes
    .filter((change, index) => !changes.slice(index + 1).some((later) => isSameLine(change, later)))
    .map((change) =>
      changes
        .filter((other) => isSameLine(change, other))
        .reduce((before, later) => ({ ...later, seen: together(before, later) })),
    );

export function addChange(
  buffer: CartChangesBuffer,
  change: CartItemChange,
  isSameLine: LineComparison,
): CartChangesBuffer {
  const { quantity, madeFor, comesWithPackages, wasNeverSent } = change;
  const waiting = buffer.pending.find((other) => isSameLine(other, change));
  const joined = waiting && {
    ...waiting,
    // Steps that know nothing of the line were made in another tab.
    quantity: change.isOnTop ? waiting.quantity + quantity : quantity,
    madeFor,
    comesWithPackages,
    wasNeverSent,
    // Two kegs have become two pallets.
    packageTypeQel: change.packageTypeQel ?? waiting.packageTypeQel,
    isOnTop: waiting.isOnTop && !change.isTyped,
    seen: together(waiting, change),
  };
  const pending = joined
    ? buffer.pending.map((other) => (other === waiting ? joined : other))
    : [...buffer.pending, change];
  return { ...buffer, pending };
}

/** The server has answered. Another tab may have added to the batch meanwhile, or changed it. */
export const withoutSent = (
  buffer: CartChangesBuffer,
  sent: readonly CartItemChange[],
  answer: readonly LineItem[],
  isSameLine: LineComparison,
): CartChangesBuffer => {
  const isSent = (change: CartItemChange) =>
    sent.some((other) => isSameLine(change, other) && change.quantity === other.quantity);
  // The server may have taken another quantity than it was sent, which is no news from others.
  const pending = buffer.pending.map((change) =>
    change.seen && sent.some((other) => isSameLine(change, other))
      ? { ...change, seen: [...change.seen, quantityIn(answer, change, isSameLine)] }
      : change,
  );
  return { ...buffer, pending, processing: buffer.processing.filter((change) => !isSent(change)) };
};

/** Changes made while the screen still showed what was ordered: that part of a quantity has left with the order. */
export const changesAfterOrder = (
  buffer: CartChangesBuffer,
  ordered: readonly OrderedLine[],
  isSameLine: LineComparison,
): CartChangesBuffer => {
  const lower = (change: CartItemChange): CartItemChange => {
    const line = ordered.find((other) => isSameLine(other, change));
    // Put in anew once others had taken the line out, or on top of what nobody had seen.
    const isNew = change.isOnTop || change.seen?.[0] === 0;
    if (!line || isNew) return change;
    const rest = (quantity: number) => restOf(quantity, line);
    return { ...change, quantity: rest(change.quantity), seen: change.seen?.map(rest) };
  };
  return {
    pending: buffer.pending.map(lower),
    processing: buffer.processing.map(lower),
    changedItems: buffer.changedItems.map(lower),
  };
};
