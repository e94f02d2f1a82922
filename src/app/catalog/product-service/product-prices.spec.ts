import type { ProductRecord, UnitOfMeasure } from '#app/api/catalog/types';
import { type PriceContext, productPrices, simulatedPrices } from './product-prices';

const lager = {
  id: 'lager',
  listPrice: 1000,
  salePrice: 900,
  quantity: 3,
  packageSize: 20,
  basePackagesRatio: 20,
} as ProductRecord;
const pallet: UnitOfMeasure = {
  id: 'pal',
  sku: 'pal',
  packageType: 'Pallet',
  listPrice: 8000,
  salePrice: 7000,
  quantity: 2,
};
/** One that is counted by the packages on it shares the id of the product. */
const load = { ...pallet, id: 'lager', quantity: 0 };
const onPallets = { ...lager, unitCurrent: pallet, unitsOfMeasure: [pallet] };

it.each<
  [string, Partial<PriceContext>, Partial<ProductRecord>, [list: number, actual: number, base?: number]]
>([
  ['multiplies in a catalogue list', {}, lager, [3000, 2700, 45]],
  ['shows one package where the list is asked to', { showsOnePackage: true }, lager, [1000, 900, 45]],
  [
    'never does so with a line of the cart',
    { showsOnePackage: true, pageName: 'BasketOverlay' },
    lager,
    [3000, 2700, 45],
  ],
  [
    'leaves the price of the cart’s line to the cart',
    {},
    { ...lager, extendedPrice: 2020 },
    [3000, 2700, 45],
  ],
  ['counts one for a product that is not ordered yet', {}, { ...lager, quantity: 0 }, [1000, 900, 45]],
  ['rounds what a part of a package costs', {}, { ...lager, quantity: 0.0125 }, [13, 11, 45]],
  ['falls back to the list price', {}, { ...lager, salePrice: 0 }, [3000, 3000, 0]],
  ['takes the prices of the chosen unit', {}, onPallets, [16000, 14000, 7000]],
  [
    'takes the server’s price of a line',
    { pageName: 'CartSidebar' },
    { ...lager, extendedPrice: 2400 },
    [3000, 2400, 40],
  ],
  [
    'takes the discount off a line without one',
    { pageName: 'CartSidebar' },
    { ...lager, discountAmount: 200 },
    [3000, 2400, 40],
  ],
  [
    'knows no price of nothing',
    { pageName: 'OrderModal' },
    { ...lager, quantity: 0, extendedPrice: 500 },
    [0, 0],
  ],
  [
    'takes the extended price all the same',
    { pageName: 'OrderModal', configuration: 'IT' },
    { ...lager, quantity: 0, extendedPrice: 500 },
    [0, 500],
  ],
  [
    'pays back the empties that were delivered',
    { pageName: 'BasketOverlay', isEmpties: true },
    { ...lager, quantity: 0, deliveredQuantity: 4, emptiesReturn: 150 },
    [600, 600, 7.5],
  ],
  [
    'counts what a pallet holds before one is ordered',
    { configuration: 'QEL' },
    { ...onPallets, packagesPerPallet: 40, unitCurrent: load },
    [320000, 280000],
  ],
  [
    'never does so with a pallet that is sold as such',
    { configuration: 'QEL' },
    { ...onPallets, packagesPerPallet: 40, unitCurrent: { ...pallet, quantity: 0 } },
    [8000, 7000],
  ],
  [
    'does so with trucks too',
    { configuration: 'IT' },
    { ...onPallets, packagesPerFTL: 800, unitCurrent: { ...load, packageType: 'FTL' } },
    [6400000, 5600000, 7000],
  ],
  [
    'asks the price of one package where no pallets are counted',
    { configuration: 'IT', pageName: 'OrderTemplates' },
    { ...onPallets, packagesPerPallet: 40, unitCurrent: load },
    [8000, 7000, 7000],
  ],
  [
    'asks in the details what it asks in the list',
    { configuration: 'QEL', pageName: 'ProductDetailModal' },
    onPallets,
    [16000, 14000, 7000],
  ],
])('%s', (_, context, record, [listPrice, actualPrice, baseUnitPrice]) => {
  const prices = productPrices(record as ProductRecord, {
    pageName: 'Brand',
    isEmpties: false,
    configuration: 'CZ',
    url: '/brands/all',
    showsOnePackage: false,
    ...context,
  });
  expect(prices).toEqual({ listPrice, actualPrice, baseUnitPrice });
});

it('turns the prices of an order simulation into minor units', () => {
  expect(simulatedPrices({ ...lager, listPrice: 1200 }, 12, 2)).toEqual({
    listPrice: 3600,
    actualPrice: 3000,
  });
  expect(simulatedPrices({ ...lager, listPrice: 1250 }, 12.5, 0)).toEqual({
    listPrice: 3750,
    actualPrice: 3750,
  });
});
