import type { Cart } from '#app/api/carts/types';
import { countEmpties } from '../empties';
import type { CartItemChange } from '../store/state';
import { compareLines, isMadeFor, quantityIn } from './cart-lines';
import { wantedLines } from './wanted-cart';

export const isEarly = ({ comesWithPackages, isOnTop }: CartItemChange): boolean =>
  Boolean(comesWithPackages || isOnTop);

/** What was chosen before this cart was known counts from what it holds. */
export function countedFrom(
  known: Cart,
  changes: readonly CartItemChange[],
  { holdsAllStores, countsPackages }: { holdsAllStores: boolean; countsPackages: boolean },
): readonly CartItemChange[] {
  const isCounted = (change: CartItemChange) => isEarly(change) && isMadeFor(change, known, holdsAllStores);
  if (!changes.some(isCounted)) return changes;
  const heldOf = (change: CartItemChange) => quantityIn(known.items, change, compareLines(holdsAllStores));
  const counted = changes.map((change) => {
    if (!isCounted(change)) return change;
    const held = heldOf(change);
    const quantity = change.isOnTop ? held + change.quantity : change.quantity;
    return { ...change, isOnTop: false, quantity, seen: [held] };
  });
  const lines = wantedLines(known, counted, holdsAllStores);
  const ofDepot = ({ storeId }: CartItemChange) =>
    holdsAllStores ? lines.filter((line) => line.storeId === storeId) : lines;
  return counted.map((change) =>
    change.comesWithPackages && change.product && isCounted(change)
      ? {
          ...change,
          comesWithPackages: false,
          quantity: countEmpties(change.product, ofDepot(change), countsPackages),
        }
      : change,
  );
}
