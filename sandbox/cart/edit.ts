/*
 * Changes the lines of a cart and answers with the whole cart. Additions are merged into a copy of
 * the lines and then go the same way as a replacement, through settleLines, which decides what is
 * stored. Renewing prices instead writes to the stored lines directly. Each of these changes is
 * made before answerCart runs, so the totals fit the new lines.
 */
import type { Cart, CartLineAddition, CartLineUpdate } from '#app/api/carts/types';
import { findSellable, priceOf } from '../catalog/stock.ts';
import { type Asked, currentStoreId } from '../context.ts';
import { answerCart, cartOf, splitsBySupplier } from './answer.ts';
import type { StoredLine } from './lines.ts';

/** A product of one store under one purchase-order number is one line. */
const isSameLine = (a: Omit<StoredLine, 'id'>, b: Omit<StoredLine, 'id'>): boolean =>
  a.productId === b.productId && a.storeId === b.storeId && a.purchaseOrderNumber === b.purchaseOrderNumber;

/** Puts lines together, without those of no quantity or of unknown products. */
export function settleLines(request: Asked, wanted: CartLineUpdate[], known: StoredLine[]): StoredLine[] {
  const products = Object.values(request.state.products);
  const lines: StoredLine[] = [];
  for (const { productId, quantity, packageTypeQel, isSelected = true, ...rest } of wanted) {
    const sellable = findSellable(products, productId);
    // The settled list replaces the old one, so skipping a line here is how quantity 0 removes it
    // from the cart.
    if (!sellable || quantity <= 0) continue;
    // A missing purchase-order number becomes '', so that isSameLine treats absent and empty
    // alike. A requested store counts only when orders are split by supplier.
    const line = {
      productId,
      quantity,
      packageTypeQel,
      isSelected,
      purchaseOrderNumber: rest.purchaseOrderNumber ?? '',
      storeId: (splitsBySupplier(request) && rest.storeId) || currentStoreId(request),
      seenPrice: priceOf(sellable),
    };
    const twin = lines.find((other) => isSameLine(other, line));
    // A line that was there before keeps its id and the price seen then. Taking today's price
    // would accept a price change that the outlet has not been told about.
    const before = known.find((other) => isSameLine(other, line));
    // Quantities of 2 and 3 become one line of 5, which keeps the package type and selection of
    // the first.
    if (twin) twin.quantity += quantity;
    else {
      const { id, seenPrice } = before ?? { id: `l-${++request.state.createdLines}`, ...line };
      lines.push({ ...line, id, seenPrice });
    }
  }
  return lines;
}

export function replaceLines(request: Asked, wanted: CartLineUpdate[]): Cart {
  const cart = cartOf(request);
  cart.lines = settleLines(request, wanted, cart.lines);
  return answerCart(request);
}

export function addLines(request: Asked, additions: CartLineAddition[]): Cart {
  // Copies, because replaceLines still needs the stored lines as they were to recognise them.
  const lines: CartLineUpdate[] = cartOf(request).lines.map((line) => ({ ...line }));
  for (const { updatePurchaseOrderNumber: newNumber, ...addition } of additions) {
    const { productId, purchaseOrderNumber = '', storeId } = addition;
    const line = lines.find(
      (other) =>
        other.productId === productId &&
        other.purchaseOrderNumber === purchaseOrderNumber &&
        (!storeId || other.storeId === storeId),
    );
    if (!line) lines.push({ ...addition, purchaseOrderNumber: newNumber || purchaseOrderNumber });
    else {
      // Without a new number the quantity is added: 2 in the cart and 3 more make 5. With one,
      // even an empty one, the 3 replaces the 2. A line that gets a different number no longer
      // matches its stored self, so settleLines gives it a new id and today's price, unless a
      // stored line already bears that number.
      line.quantity = addition.quantity + (newNumber === undefined ? line.quantity : 0);
      line.purchaseOrderNumber = newNumber || purchaseOrderNumber;
    }
  }
  return replaceLines(request, lines);
}

/** The outlet has seen what these lines cost now. */
export function renewPrices(request: Asked, lineIds: string[]): Cart {
  const products = Object.values(request.state.products);
  for (const line of cartOf(request).lines.filter(({ id }) => lineIds.includes(id))) {
    const sellable = findSellable(products, line.productId);
    // A product that can't be found leaves the line with its old price.
    if (sellable) line.seenPrice = priceOf(sellable);
  }
  return answerCart(request);
}
