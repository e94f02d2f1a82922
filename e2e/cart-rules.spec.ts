/*
 * Calls the cart's endpoints directly, without a page, and pins down the arithmetic and the life
 * of lines that the server has to keep. The requests of a test build on one another, since the
 * sandbox keeps the cart between them, so their order matters. Amounts are in hundredths: 29000
 * reads 290,00.
 */
import type { Cart, CreateOrderResponse } from '#app/api/carts/types';
import { expect, type Sandbox, test } from './fixtures.ts';

/**
 * The request is a method and a path in one string, and a reply counts as a Cart unless the caller
 * names another type.
 */
type Call = <Reply = Cart>(request: string, body?: unknown, store?: string) => Promise<Reply>;

const signIn = (sandbox: Sandbox): Promise<Call> => sandbox.caller('customer');

const linesOf = ({ items }: Cart) =>
  items.map(({ productId, purchaseOrderNumber, quantity }) => [productId, purchaseOrderNumber, quantity]);

test('a cart holds exactly the lines that it was sent, and keeps those it had', async ({ sandbox }) => {
  const call = await signIn(sandbox);
  const [before] = (await call('GET cart')).items;
  const cart = await call('PUT cart/items', [
    { productId: 'p-3', quantity: 1 },
    { productId: 'p-1', quantity: 24 },
    { productId: 'p-4', quantity: 0 },
  ]);
  // A quantity of 0 leaves no line, and the others keep the order in which they were sent.
  expect(linesOf(cart)).toEqual([
    ['p-3', '', 1],
    ['p-1', '', 24],
  ]);
  // p-1 is the line from before, now with 24 instead of 48 and in second place, and must keep its
  // id.
  expect(cart.items[1]?.id).toBe(before?.id);
  expect(cart).toMatchObject({ isValid: true, subTotal: 204900, discountTotal: 3000, total: 301900 });
  expect(await call('PUT cart/items', [])).toMatchObject({ id: cart.id, items: [], total: 0 });
  // What they pay back is below no minimum.
  expect(await call('PUT cart/items', [{ productId: 'e-1', quantity: 2 }])).toMatchObject({
    validationErrors: [{ errorCode: 'KavOnlyReturnableEmptiesError' }],
    validationWarnings: [],
  });
});

test('an addition raises a line, a correction sets it and may move it to another order number', async ({
  sandbox,
}) => {
  const call = await signIn(sandbox);
  const change = { productId: 'p-1', quantity: 24 };
  expect(linesOf(await call('POST cart/items', [change]))).toEqual([['p-1', '', 72]]);
  const numbered = { ...change, purchaseOrderNumber: 'A', updatePurchaseOrderNumber: '' };
  await call('POST cart/items', [numbered]);
  // A correction sets the quantity, 120 and not 24 + 120 = 144, and moves the line from A to B;
  // the line without a number keeps its 72.
  const moved = await call('POST cart/items', [
    { ...numbered, quantity: 120, updatePurchaseOrderNumber: 'B' },
  ]);
  expect(linesOf(moved)).toEqual([
    ['p-1', '', 72],
    ['p-1', 'B', 120],
  ]);
});

test('prices hold until the outlet has seen the new one; gifts and coupons follow the lines', async ({
  sandbox,
}) => {
  const call = await signIn(sandbox);
  await sandbox.control('PATCH state', { products: { 'p-1': { salePrice: 29000 } } });
  const outdated = await call('GET cart');
  expect(outdated).toMatchObject({ isValid: false, total: 54000 });
  expect(outdated.items[0]?.validationErrors).toEqual([
    { errorCode: 'KavPriceError', parameters: { newPrice: '290,00\u00a0Kč' } },
  ]);
  // The two packages stay at 270,00 until this request for the line itself accepts 290,00, which
  // lifts the total from 540,00 to 580,00.
  expect(await call('PUT cart/items/l-1')).toMatchObject({ isValid: true, total: 58000 });

  // Ten crates earn an eleventh.
  const cart = await call('PUT cart/items', [{ productId: 'p-2', quantity: 200 }]);
  expect(cart.items.map(({ isGift, quantity, extendedPrice }) => [isGift, quantity, extendedPrice])).toEqual([
    [false, 200, 389000],
    [true, 20, 0],
  ]);
  // A tenth of 389000; the free crate adds nothing to the base.
  expect(await call('PUT cart/coupons/TENOFF')).toMatchObject({
    couponDiscountAmount: 38900,
    total: cart.total - 38900,
  });
  expect((await call('PUT cart/coupons/WRONG')).coupons).toMatchObject([{ appliedSuccessfully: false }]);
});

test('every store has its own cart, unless orders are split by supplier', async ({ sandbox }) => {
  const call = await signIn(sandbox);
  expect((await call('GET cart', undefined, 'store-2')).items).toEqual([]);
  await sandbox.control('PATCH features', { SplitOrdersBySuppliersWhenCheckout: true });
  const cart = await call('PUT cart/items', [
    { productId: 'p-2', quantity: 20, storeId: 'store-1' },
    { productId: 'p-2', quantity: 40, storeId: 'store-2' },
  ]);
  // Selecting leaves both lines in the cart but narrows the checkout to 40 pieces, 2 × 38900 =
  // 77800. The order then takes only that line and leaves the one of store-1.
  const selected = await call('PUT cart/items/select', { itemIds: [cart.items[1]?.id] }, 'store-2');
  expect(selected.items).toHaveLength(2);
  expect(selected.checkoutCart).toMatchObject({ itemsQuantity: 40, extendedPriceTotal: 77800 });
  const { orders } = await call<CreateOrderResponse>('POST cart/orders', {});
  expect(orders).toMatchObject([{ storeId: 'store-2', total: selected.checkoutCart?.total }]);
  expect((await call('GET cart')).items).toMatchObject([{ storeId: 'store-1', quantity: 20 }]);
});
