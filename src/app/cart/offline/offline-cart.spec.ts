/*
 * Checks the arithmetic of a cart without the server: how changes become lines, what those lines
 * cost and what an earlier order adds to them. The helpers build small carts, pass them through
 * withChanges or priceOffline and compare the plain result. Unless a test says otherwise, a line
 * holds 48 pieces in packages of 24, at 8 instead of 10.
 */
import type { Cart, LineItem } from '#app/api/carts/types';
import type { Product, UnitOfMeasure } from '#app/api/catalog/types';
import type { OrderLineItem } from '#app/api/orders/types';
import { packagesInLoad } from '#app/core/quantity/units';
import { compareLines } from '../products-buffer/cart-lines';
import * as offline from './offline-cart';

const line = (productId: string, more: Partial<LineItem> = {}) =>
  ({
    id: `l-${productId}`,
    productId,
    quantity: 48,
    packageSize: 24,
    listPrice: 10,
    salePrice: 8,
    ...more,
  }) as LineItem;
const cartOf = (...items: LineItem[]) => ({ id: 'cart-1', items, isValid: true }) as Cart;
const quantities = ({ items }: Cart) => items.map(({ productId, quantity }) => [productId, quantity]);
const setQuantity = (cart: Cart, product: Product | LineItem) => {
  // A line brings its own productId, which differs from its id ('a' and 'l-a'). A product has
  // none, so its id stands in.
  const { id, productId = id, quantity } = product;
  return offline.withChanges(cart, [{ productId, quantity, product }], false);
};

describe('offline cart', () => {
  it.each([
    [
      false,
      {
        extendedPriceTotal: 16,
        discountTotal: 4,
        subTotal: 20,
        emptiesDepositTotal: 200,
        taxTotal: 3,
        total: 219,
      },
    ],
    [
      true,
      {
        extendedPriceTotal: 384,
        discountTotal: 96,
        subTotal: 480,
        emptiesDepositTotal: 4800,
        taxTotal: 81,
        total: 5265,
      },
    ],
  ])('is priced by the package; the server counts packages: %s', (countsPackages, totals) => {
    // By pieces, 48 / 24 = 2 packages: 2 × 8 = 16, deposit 2 × 100 = 200, and 21% of 16 is 3.36,
    // rounded to 3, which makes 219. Where the server counts packages, the same 48 are 48
    // packages: 384 + 4800 + 81 = 5265. The deposit is not taxed.
    const cart = cartOf(line('a', { emptiesDeposit: 100 }));
    expect(offline.priceOffline(cart, { countsPackages, taxRate: 21 })).toMatchObject(totals);
  });

  it('pays back the empties that are returned, and rounds the tax once', () => {
    const empties = line('crate', { quantity: 10, packageSize: 1, salePrice: 400, isReturnableEmpty: true });
    // Three lines of 8 make 24, and 5% of that is 1.2, so the tax is 1. Rounded line by line, 0.4
    // each would vanish. The empties stay out of the 24 and take 10 × 400 off the total.
    const lines = ['a', 'b', 'c'].map((id) => line(id, { quantity: 1, packageSize: 1 }));
    expect(
      offline.priceOffline(cartOf(...lines, empties), { countsPackages: false, taxRate: 5 }),
    ).toMatchObject({ extendedPriceTotal: 24, emptiesReturnTotal: 4000, taxTotal: 1, total: 25 - 4000 });
  });

  it.each([
    ['neither', {}, 16],
    ['the charge for delivery', { addsDelivery: true }, 66],
    ['excise', { addsExcise: true }, 26],
  ])('adds to the total what stands above it: %s', (_, adds, total) => {
    const basket = { ...cartOf(line('a', { excise: 5 })), fixedDeliveryCharge: 50 };
    const priced = offline.priceOffline(basket, { countsPackages: false, ...adds });
    // Two packages at 5 make 10 of excise. It is reported in each case, but joins the total only
    // where the flag asks for it.
    expect(priced).toMatchObject({ exciseTotal: 10, total });
    // An empty cart costs nothing, even with a delivery charge of 50 still set on it.
    expect(offline.priceOffline({ ...priced, items: [] }, { countsPackages: false, ...adds }).total).toBe(0);
  });

  it('charges the delivery of what is ticked, which may cost more than that of the whole cart', () => {
    const lines = [line('a', { isSelected: true }), line('b', { isSelected: false })];
    const checkoutCart = { ...cartOf(), fixedDeliveryCharge: 50 };
    const basket = { ...cartOf(...lines), fixedDeliveryCharge: 0, checkoutCart };
    const priced = offline.priceOffline(basket, { countsPackages: false, addsDelivery: true });
    // The whole cart has two lines of 16 and free delivery: 32. The ticked line alone is 16 and
    // bears the charge of 50: 66.
    expect([priced.total, priced.checkoutCart?.total]).toEqual([32, 66]);
  });

  it('keeps the price of many only for as many', () => {
    // The line has the price 8 for its 10 pieces, while the product itself costs 9.
    const many = line('a', { packageSize: 1, quantity: 10, product: { salePrice: 9 } as Product });
    // Applies the quantities one after the other, as a user would who changes his mind.
    const pricesOf = (...quantities: number[]) => {
      const cart = quantities.reduce(
        (all, quantity) => setQuantity(all, { ...many, quantity }),
        cartOf(many),
      );
      const { items, total } = offline.priceOffline(cart, { countsPackages: false });
      return [total, items[0]?.placedPrice];
    };
    // 9 pieces fall back to 9 each, 81 in all. Going back up to 10 must find the 8 again, so the
    // step down may not overwrite it. 11 keep it too: 88.
    expect([pricesOf(9), pricesOf(9, 10), pricesOf(11)]).toEqual([
      [81, 9],
      [80, 8],
      [88, 8],
    ]);
  });

  it('takes a product, one of its units, and new quantities of its lines', () => {
    const units = [
      { id: 'case', listPrice: 10 },
      { id: 'pallet', listPrice: 400, salePrice: 390 },
    ] as UnitOfMeasure[];
    const porter = {
      id: 'pallet',
      name: 'Porter',
      quantity: 2,
      listPrice: 10,
      unitsOfMeasure: units,
    } as Product;
    // The price comes from the unit whose id is that of the product, 390, and not from the list
    // price of 10 beside it. The change also makes the invalid cart valid.
    let cart = setQuantity({ ...cartOf(), isValid: false }, porter);
    expect(cart).toMatchObject({
      isValid: true,
      items: [{ productId: 'pallet', name: 'Porter', salePrice: 390 }],
    });
    // A quantity replaces the one before, so 2 and then 3 make 3, and 0 removes the line.
    cart = setQuantity(cart, { ...porter, quantity: 3 });
    expect(quantities(cart)).toEqual([['pallet', 3]]);
    expect(quantities(setQuantity(cart, { ...porter, quantity: 0 }))).toEqual([]);
    const served = cartOf(line('a'));
    expect(quantities(setQuantity(served, line('a', { quantity: 24 })))).toEqual([['a', 24]]);
  });

  it('takes no pallet that is sold as such for the crates on it', () => {
    const units = [
      { id: 'porter', packageType: 'Crate' },
      { id: 'porter-pallet', packageType: 'Pallet' },
    ] as UnitOfMeasure[];
    const pallet = {
      id: 'porter-pallet',
      packageType: 'Crate',
      packagesPerPallet: 40,
      quantity: 2,
      unitsOfMeasure: units,
      unitCurrent: units[1],
    } as Product;
    // The pallet has an id of its own here, so one load is one piece of what is sold, whatever
    // packagesPerPallet says about the 40 crates.
    const [ordered] = setQuantity(cartOf(), pallet).items;
    expect(ordered && packagesInLoad(ordered, 'QEL')).toBe(1);
    // Kegs on a pallet share the id of one, and stay on it.
    const loads = ['Unit', 'Pallet'].map((packageType) => ({ id: 'keg', packageType }) as UnitOfMeasure);
    // Both units share an id, so only the chosen unit can tell that these are on pallets.
    const kegs = { ...pallet, id: 'keg', quantity: 80, unitsOfMeasure: loads, unitCurrent: loads[1] };
    const [onPallets] = setQuantity(cartOf(), kegs).items;
    expect(onPallets && packagesInLoad(onPallets, 'QEL')).toBe(40);
  });

  it('adds to its lines what is in stock of an earlier order, at the list price', () => {
    const ordered = [
      line('a', { quantity: 24, isInStock: true }),
      line('b', { isInStock: true }),
      line('c', { isInStock: false }),
      line('d', { isInStock: true, isGift: true }),
    ] as OrderLineItem[];
    // z is out of stock but already in the cart, and stays there untouched: stock is checked for
    // what is added.
    const before = cartOf(line('a'), line('z', { isInStock: false }));
    // The additions carry the new sums, since withChanges sets quantities: 48 + 24 = 72 for a. Of
    // the ordered lines, c is out of stock and d is a gift, so neither comes along.
    const additions = offline.additionsTo(before, offline.availableLines(ordered), compareLines(false));
    const cart = offline.withChanges(before, additions, false);
    expect(quantities(cart)).toEqual([
      ['a', 72],
      ['z', 48],
      ['b', 48],
    ]);
    // The last line is b. Its old sale price of 8 belonged to the earlier order, so it starts at
    // 10.
    expect(cart.items.at(-1)).toMatchObject({ salePrice: 10 });
  });
});
