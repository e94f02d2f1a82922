/*
 * Holds the seed catalogue and builds the product record of a country from it. The drinks are kept
 * as functions that still wait for their place in the list, the empties as finished products.
 * seedProducts calls the former with their index, puts the empties behind them and sends both
 * through localProduct. Amounts here are those of the demo data, before a country's price level is
 * applied.
 */
import { picture } from '../seeds.ts';
import { drink } from './drink.ts';
import type { Place } from '../countries/place.ts';
import { localProduct } from './local.ts';
import { crate, keg, pack, tray } from './packaging.ts';
import { marrenBeers, specialties } from './specialties.ts';
import type { StockedProduct } from './stock.ts';

/**
 * Spread into the last argument of a drink to tie it to one store; the empties name both stores
 * themselves.
 */
const north = { storeIds: ['store-1'] };
const south = { storeIds: ['store-2'] };
/**
 * Shares no key with `north` or `south`, so it can be spread beside either in any order, as Ferrow
 * Session does.
 */
const irish = { isForeign: true, originCountryName: 'Ireland' };

/**
 * The order counts: each function receives its index, so a drink put in the middle shifts the
 * index of those after it, the specialties and the Marren beers included. The first entry
 * overrides the deposit of its crate with 0 and keeps the SKU of the empty. By the levels in
 * stock.ts a stock of 6 is low, 45 medium, 130 high and 600 simply in stock. The tier of Saltmark
 * Lager brings 54900 down to 50508 from 4 packages on.
 */
const drinks = [
  drink('Brevanto Lager 0.5', 'Lager', 0.5, { ...crate(24), emptiesDeposit: 0 }, 30000, {
    salePrice: 27000,
    isPromo: true,
    alcoholContent: 4.6,
    stock: 600,
  }),
  drink('Brevanto Pilsner', 'Pilsner', 0.5, crate(20), 38900, {
    gift: { every: 10, productId: 'p-2' },
    hasUnits: true,
    packagesPerPallet: 40,
    isPromo: true,
    alcoholContent: 4.8,
    stock: 800,
  }),
  drink('Brevanto Pilsner, keg', 'Pilsner', 30, keg, 174900, {
    packagesPerPallet: 40,
    alcoholContent: 4.8,
    stock: 90,
  }),
  drink('Saltmark Lager', 'Lager', 0.5, tray(24), 54900, {
    tier: { from: 4, percent: 8 },
    isPromo: true,
    alcoholContent: 5,
    stock: 320,
  }),
  drink('Brevanto Zero', 'Alcohol-free', 0.33, tray(24), 35900, { stock: 240 }),
  drink('Quillon Stout', 'Dark beer', 0.5, crate(20), 60500, { ...north, alcoholContent: 5.6, stock: 6 }),
  drink('Saltmark Lager, long-neck', 'Lager', 0.33, crate(24), 41900, { alcoholContent: 5, stock: 150 }),
  drink('Halden Wheat, swing-top', 'Wheat beer', 0.5, crate(20), 52400, {
    isFeatured: true,
    alcoholContent: 5.2,
    stock: 130,
  }),
  drink('Ferrow Pale Ale', 'Pale ale', 0.44, tray(12), 45700, {
    ...irish,
    isHighProfitMargin: true,
    alcoholContent: 5.4,
    stock: 75,
  }),
  drink('Brevanto Pilsner, loose bottles', 'Pilsner', 0.33, pack(6), 10700, {
    minimum: 2,
    alcoholContent: 4.8,
    stock: 400,
  }),
  drink('Quillon Porter', 'Dark beer', 0.5, crate(20), 62700, {
    ...north,
    firstQuantityStep: 0.5,
    alcoholContent: 6.1,
    stock: 45,
  }),
  drink('Ferrow Session', 'Pale ale', 0.33, tray(12), 35900, {
    ...south,
    ...irish,
    alcoholContent: 3.8,
    stock: 64,
  }),
  drink('Halden Dark Wheat, swing-top', 'Wheat beer', 0.5, crate(20), 53300, {
    alcoholContent: 5.3,
    stock: 9,
  }),
  drink('Halden Wheat, keg', 'Wheat beer', 30, keg, 189900, {
    isHighProfitMargin: true,
    alcoholContent: 5.2,
    stock: 24,
  }),
  drink('Quillon Stout, keg', 'Dark beer', 30, keg, 219900, { ...north, alcoholContent: 5.6 }),
  drink('Brevanto Zero, bottles', 'Alcohol-free', 0.33, crate(24), 37400, { stock: 210 }),
  drink('Saltmark Lager, keg', 'Lager', 50, keg, 264900, { alcoholContent: 5, stock: 38 }),
  drink('Brevanto Harvest Beer', 'Lager', 0.5, crate(20), 57900, {
    maximum: 5,
    hasLimitedQuantity: true,
    alcoholContent: 5.8,
    stock: 60,
  }),
  drink('Ferrow Dry Cider', 'Cider', 0.33, crate(24), 61200, { alcoholContent: 4.5, stock: 55 }),
  drink('Pomba Orange', 'Lemonade', 0.25, crate(24), 29400, { stock: 180 }),
  drink('Pomba Bitter Lemon', 'Lemonade', 0.25, crate(24), 30900),
  drink('Pomba Tonic', 'Lemonade', 0.25, crate(24), 30900, { isHighProfitMargin: true, stock: 95 }),
  drink('Aquelin Sparkling Water', 'Water', 0.75, pack(12), 20700, { hasUnits: true, stock: 500 }),
  drink('Aquelin Still Water', 'Water', 0.75, pack(12), 20700, { stock: 480 }),
  ...specialties,
  ...marrenBeers,
];

/** What goes back to the brewer; in a catalogue of its own. */
const empty = (id: string, sku: string, name: string, image: string, deposit: number): StockedProduct => ({
  id,
  sku,
  name,
  images: [image],
  imageUrl: image,
  packageType: 'Crate',
  packageName: 'Empty',
  packageSize: 1,
  quantity: 0,
  listPrice: deposit,
  salePrice: deposit,
  emptiesReturn: deposit,
  isReturnableEmpty: true,
  storeIds: ['store-1', 'store-2'],
  shelf: { categoryId: '', owner: 'Brevanto', stock: 100_000 },
});

/**
 * SKUs and deposits repeat those in packaging.ts, where crates and kegs name their empty by
 * `returnableEmptySku`. Change both places together, or the deposit charged and the amount
 * returned differ.
 */
const empties = [
  empty('e-1', 'EMP1', 'Crate with 24 empty bottles', picture('crate-empties'), 17200),
  empty('e-2', 'EMP2', 'Crate with 20 empty bottles', picture('crate-empties'), 16000),
  empty('e-3', 'EMP3', 'Empty keg', picture('keg-30'), 100000),
];

/**
 * Keyed by product id, so of two products with the same id the later one would remain. Each call
 * converts from the seed amounts again, so seeding anew does not convert a price twice.
 */
export const seedProducts = (place: Place): Record<string, StockedProduct> =>
  Object.fromEntries(
    [...drinks.map((make, index) => make(index)), ...empties].map((product) => [
      product.id,
      localProduct(product, place),
    ]),
  );
