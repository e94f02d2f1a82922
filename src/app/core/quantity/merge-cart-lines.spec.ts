import type { LineItem } from '#app/api/carts/types';
import type { Product, UnitOfMeasure } from '#app/api/catalog/types';
import type { InPackages } from './lines-in-packages';
import { type ChosenLine, mergeCartLinesIntoProducts, withPackageTypeOfLine } from './merge-cart-lines';

const line = (productId: string, quantity: number, more: Partial<LineItem> = {}) =>
  ({
    productId,
    quantity,
    salePrice: 90,
    listPrice: 100,
    extendedPrice: 90 * quantity,
    ...more,
  }) as InPackages<LineItem>;
const unit = (id: string) => ({ id, quantity: 7, salePrice: 95, listPrice: 95 }) as UnitOfMeasure;
const lager = { id: 'lager', quantity: 2, extendedPrice: 180 } as Product;
const porter = { id: 'porter', quantity: 1, unitsOfMeasure: [unit('case'), unit('pallet')] } as Product;

describe('mergeCartLinesIntoProducts', () => {
  it.each<[string, InPackages<LineItem>[], Partial<Product>]>([
    ['the latest line', [line('lager', 1), line('lager', 3)], { quantity: 3, extendedPrice: 270 }],
    ['no gift', [line('lager', 1), line('lager', 3, { isGift: true })], { quantity: 1, extendedPrice: 90 }],
    ['nothing once it has left the cart', [line('ale', 1)], { quantity: 0, extendedPrice: 0 }],
  ])('shows %s on a product', (_, lines, shown) => {
    expect(mergeCartLinesIntoProducts([lager], lines)).toEqual([{ ...lager, ...shown }]);
  });

  it('shows a line on the unit of measure that was ordered, and nowhere else', () => {
    const [merged] = mergeCartLinesIntoProducts([porter], [line('case', 4)]);
    expect(merged).toMatchObject({
      quantity: 0,
      unitsOfMeasure: [
        { id: 'case', quantity: 4, salePrice: 90, listPrice: 100, extendedPrice: 360 },
        { id: 'pallet', quantity: 0, salePrice: 95, listPrice: 95 },
      ],
    });
  });

  it('keeps the prices of a unit that is new in the cart', () => {
    const [merged] = mergeCartLinesIntoProducts([porter], [{ productId: 'case', quantity: 4 } as ChosenLine]);
    expect(merged?.unitsOfMeasure?.[0]).toMatchObject({ quantity: 4, salePrice: 95, listPrice: 95 });
  });

  it('shows the usual prices again once many that were cheaper have left the cart', () => {
    const ordered = mergeCartLinesIntoProducts([porter], [line('case', 4)]);
    const [merged] = mergeCartLinesIntoProducts(ordered, []);
    expect(merged?.unitsOfMeasure?.[0]).toMatchObject({ quantity: 0, salePrice: 95, listPrice: 95 });
  });

  it('remembers that a product without units of its own was ordered by the pallet', () => {
    const lines = [line('lager', 80, { packageTypeQel: 'Pallet' })];
    const [merged] = mergeCartLinesIntoProducts([lager], lines, undefined, withPackageTypeOfLine);
    expect(merged).toMatchObject({ quantity: 80, packageTypeQel: 'Pallet' });
  });

  it('leaves products alone whose quantities stay, so that their tiles are not drawn anew', () => {
    const products = mergeCartLinesIntoProducts([lager, porter], [line('lager', 1), line('case', 4)]);
    expect(mergeCartLinesIntoProducts(products, [line('lager', 1), line('case', 4)])).toBe(products);
    const [changed, same] = mergeCartLinesIntoProducts(products, [line('lager', 2), line('case', 4)]);
    expect(changed).not.toBe(products[0]);
    expect(same).toBe(products[1]);
  });
});
