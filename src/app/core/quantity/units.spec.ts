import type { CartLineUpdate, InPackages, LineItem } from '#app/api/carts/types';
import type { ProductRecord, UnitOfMeasure } from '#app/api/catalog/types';
import type { OrderLineItem } from '#app/api/orders/types';
import type { ConfigurationName } from '#app/core/config/opco-configuration';
import { asScreensCount, asServerCounts, cratesInPackage, isSoldIn, packagesInLoad } from './units';

it.each([
  [6, 24, false, 0.25],
  [5, 24, false, 0.2],
  [29, 100, false, 0.29],
  [23, 24, false, 0.95],
  [30, 24, false, 1.25],
  [0, 24, false, 0],
  [6, 0, false, 6],
  [6, 24, true, 6],
])(
  '%d of the server in packages of %d, which it counts itself: %s, make %d',
  (quantity, size, counts, packages) => {
    expect(asScreensCount(quantity, size, counts)).toBe(packages);
    expect(Math.abs(asServerCounts(packages, size, counts) - quantity)).toBeLessThan(1);
  },
);

it.each<[string, Parameters<typeof isSoldIn>[0], boolean, number[]]>([
  ['crates', { packageSize: 20 }, false, [20, 40]],
  ['crates and halves of them', { packageSize: 20, firstQuantityStep: 0.5 }, false, [10, 20, 30, 40]],
  ['packs, two at first', { packageSize: 5, firstQuantityStep: 2 }, false, [5, 10, 20, 30, 40]],
  ['bottles', { packageSize: 0 }, false, [3, 5, 10, 20, 30, 40]],
  ['crates that the server counts', { packageSize: 20 }, true, [3, 5, 10, 20, 30, 40]],
])('knows how many pieces are sold in %s', (_, product, counts, sold) => {
  expect([3, 5, 10, 20, 30, 40].filter((pieces) => isSoldIn(product, pieces, counts))).toEqual(sold);
});

const unit = (id: string, packageType: string, basePackagesRatio?: number) =>
  ({ id, packageType, basePackagesRatio }) as UnitOfMeasure;
const beer = {
  id: 'beer',
  basePackagesRatio: 20,
  packagesPerPallet: 40,
  packagesPerFCL: 800,
} as ProductRecord;
const lineOf = (productId: string) => ({ id: 'line', productId, product: beer }) as ProductRecord;

it.each<[string, ProductRecord, UnitOfMeasure, Partial<Record<ConfigurationName, number>>, number]>([
  ['a crate', beer, unit('beer', 'Crate', 20), { CZ: 1, IT: 1, QEL: 1 }, 1],
  ['a pallet of crates', beer, unit('beer', 'Pallet'), { CZ: 1, IT: 40, QEL: 40 }, 1],
  ['a container of crates', beer, unit('beer', 'FCL'), { CZ: 1, IT: 800, QEL: 800 }, 1],
  ['a pallet in the cart', lineOf('beer'), unit('line', 'Pallet'), { CZ: 1, IT: 40, QEL: 40 }, 1],
  ['a layer with an id of its own', beer, unit('layer', 'Layer', 160), { CZ: 1, IT: 1, QEL: 1 }, 8],
  ['a pallet with an id of its own', beer, unit('pallet', 'Pallet', 800), { CZ: 1, IT: 1, QEL: 1 }, 40],
  ['one in the cart', lineOf('pallet'), unit('pallet', 'Pallet', 800), { CZ: 1, IT: 1, QEL: 1 }, 40],
])('knows what is in %s', (_, record, unitCurrent, packages, crates) => {
  const ordered = { ...record, unitCurrent };
  const countries = Object.keys(packages) as ConfigurationName[];
  expect(Object.fromEntries(countries.map((country) => [country, packagesInLoad(ordered, country)]))).toEqual(
    packages,
  );
  expect(cratesInPackage(ordered)).toBe(crates);
});

it('is known to the compiler, which lets nobody send what a screen counts', () => {
  const send = (lines: readonly CartLineUpdate[]) => lines.length;
  const shown: InPackages<LineItem>[] = [];
  const ordered: OrderLineItem[] = [];
  // @ts-expect-error: crates of the cart
  expect(send(shown)).toBe(0);
  // @ts-expect-error: perhaps crates of an order
  expect(send(ordered)).toBe(0);
});
