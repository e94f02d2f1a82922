import type { Cart, LineItem } from '#app/api/carts/types';
import type { ProductRecord } from '#app/api/catalog/types';
import type { OrderLineItem } from '#app/api/orders/types';
import { asChanges } from '../products-buffer/cart-lines';
import type { CartItemChange } from '../store/state';

/** What the server would take into account. */
export interface OfflinePricing {
  countsPackages: boolean;
  /** In per cent. */
  taxRate?: number;
}

const sum = (lines: LineItem[], read: (line: LineItem) => number): number =>
  lines.reduce((total, line) => total + read(line), 0);

/** Prices the cart as far as the client can. Prices and deposits are those of a package. */
export function priceOffline(cart: Cart, { countsPackages, taxRate = 0 }: OfflinePricing): Cart {
  const items = cart.items.map((line): LineItem => {
    const packages = countsPackages || !line.packageSize ? line.quantity : line.quantity / line.packageSize;
    const price = line.salePrice || line.listPrice;
    return {
      ...line,
      extendedPrice: price * packages,
      discountTotal: Math.max(line.listPrice - price, 0) * packages,
      emptiesDepositTotal: (line.emptiesDeposit ?? 0) * packages,
      totalVolume: (line.packageVolume ?? 0) * packages,
    };
  });
  const extendedPriceTotal = sum(items, (line) => line.extendedPrice);
  const discountTotal = sum(items, (line) => line.discountTotal);
  const emptiesDepositTotal = sum(items, (line) => line.emptiesDepositTotal);
  const taxTotal = sum(items, (line) => Math.round((line.extendedPrice * taxRate) / 100));
  const priced: Cart = {
    ...cart,
    items,
    itemsCount: items.length,
    itemsQuantity: sum(items, (line) => line.quantity),
    itemsVolume: sum(items, (line) => line.totalVolume ?? 0),
    subTotal: extendedPriceTotal + discountTotal,
    extendedPriceTotal,
    discountTotal,
    emptiesDepositTotal,
    taxTotal,
    taxPercentRate: taxRate,
    total: extendedPriceTotal + emptiesDepositTotal + taxTotal,
  };
  // An order without the network holds the whole cart, whatever is selected.
  return cart.checkoutCart ? { ...priced, checkoutCart: priced } : priced;
}

const isLineOf = (line: LineItem, { id, productId = id }: Pick<ProductRecord, 'id' | 'productId'>): boolean =>
  line.productId === productId || line.id === id;

/** Sets the quantity of a product or of one of its units, which then lends it its id. */
export function setQuantity(cart: Cart, product: ProductRecord): Cart {
  const { quantity } = product;
  if (cart.items.some((line) => isLineOf(line, product))) {
    const items = cart.items.map((line) => (isLineOf(line, product) ? { ...line, quantity } : line));
    return { ...cart, items };
  }
  return { ...cart, isValid: cart.isValid || !cart.items.length, items: [...cart.items, writeLine(product)] };
}

export const removeLine = (cart: Cart, id: string): Cart => ({
  ...cart,
  items: cart.items.filter((line) => !isLineOf(line, { id })),
});

export const removeGifts = (cart: Cart): Cart => ({
  ...cart,
  items: cart.items.filter(({ isGift }) => !isGift),
});

/** Adds what can be had of an earlier order. Its discounts may be over. */
export function addOrderLines(cart: Cart, lines: readonly OrderLineItem[]): Cart {
  return lines
    .filter(({ isInStock, isGift }) => isInStock && !isGift)
    .reduce((all, line) => {
      const known = all.items.find(({ productId }) => productId === line.productId);
      const quantity = line.quantity + (known?.quantity ?? 0);
      return setQuantity(all, { ...line, salePrice: line.listPrice, quantity });
    }, cart);
}

/** What a change of the offline cart means for the server's, which may be another one by the time it hears of it. */
export function changesBetween(before: readonly LineItem[], after: readonly LineItem[]): CartItemChange[] {
  const quantityIn = (lines: readonly LineItem[], line: LineItem) =>
    lines.find(({ id }) => id === line.id)?.quantity ?? 0;
  const removed = before.filter((line) => !quantityIn(after, line)).map((line) => ({ ...line, quantity: 0 }));
  const changed = after.filter((line) => quantityIn(before, line) !== line.quantity);
  return [...removed, ...changed].flatMap((line) =>
    asChanges([line]).map((change) => ({ ...change, seen: [quantityIn(before, line)] })),
  );
}

/** A line as the server would write it, from what the catalogue or an order tells. */
function writeLine(product: ProductRecord): LineItem {
  const { id, productId = id, unitsOfMeasure, unitCurrent, ...rest } = product;
  const unit = unitsOfMeasure?.find((other) => other.id === id) ?? unitCurrent;
  const { listPrice, salePrice, packageType } = unit ?? rest;
  return {
    packageSize: 0,
    ...rest,
    id: productId,
    productId,
    product: product.product ?? (product as LineItem['product']),
    listPrice,
    salePrice,
    packageType,
    placedPrice: salePrice,
    imageUrl: rest.imageUrl ?? rest.images?.[0] ?? '',
    purchaseOrderNumber: '',
    isGift: false,
    isInStock: rest.isInStock ?? true,
    isUnavailableForCustomers: false,
    discountAmount: 0,
    extendedPrice: 0,
    discountTotal: 0,
    emptiesDepositTotal: 0,
    validationErrors: [],
    validationWarnings: [],
  };
}
