/*
 * Supplies two further lists of drinks for the catalogue, as functions that seedProducts calls
 * with their index. The first is written out by hand, each entry with an unusual trait such as a
 * quantity step, a reached limit or no image. The second crosses two tables, so 7 styles in 5
 * packages make 35 products. Both are put together once, when the module loads, and so is the
 * back-order date nine days ahead.
 */
import { hoursFromNow, picture } from '../seeds.ts';
import { drink } from './drink.ts';
import { crate, keg, type Package, pack, tray } from './packaging.ts';

/** Products with something that screens have to cope with. */
export const specialties = [
  drink('Halden Cellar Beer', 'Wheat beer', 0.33, crate(24), 49600, {
    firstQuantityStep: 0.25,
    secondQuantityStep: 0.5,
    alcoholContent: 5.1,
    stock: 70,
  }),
  drink(
    'Quillon "Winter Night" Imperial Stout, aged in oak, cask No. 7',
    'Dark beer',
    0.75,
    pack(6),
    118000,
    {
      hasLimitedQuantity: true,
      hasReachedLimitedQuantity: true,
      maximum: 2,
      alcoholContent: 11,
      stock: 12,
    },
  ),
  drink('Ferrow Red Ale', 'Pale ale', 0.5, crate(20), 58800, {
    backOrderAvailabilityDate: hoursFromNow(24 * 9),
    alcoholContent: 4.9,
  }),
  drink('Pomba Ginger', 'Lemonade', 0.25, crate(24), 31900, { images: [], imageUrl: '', stock: 85 }),
  drink('Pomba Elderflower', 'Lemonade', 0.25, crate(24), 31900, {
    images: [picture('not-there')],
    imageUrl: picture('not-there'),
    stock: 90,
  }),
  drink('Saltmark Amber', 'Lager', 0.5, tray(24), 56400, {
    promoCatalogDescriptions: ['10 + 1 tray free'],
    images: ['can-lager', 'bottle-lager', 'keg-30', 'crate-pilsner'].map(picture),
    // Must show its text and run nothing.
    description: '<p>Malty, <b>unfiltered</b>.</p><img src="x" onerror="document.title = \'hacked\'">',
    alcoholContent: 5.2,
    stock: 110,
  }),
];

/**
 * The position of a row sets its price and stock: each step adds 1000 and 35. Wheat, at index 2,
 * costs 46900 as "0.5 l" and has a stock of 110.
 */
const styles: [name: string, type: string, alcoholContent: number][] = [
  ['Helles', 'Lager', 4.9],
  ['Pilsner', 'Pilsner', 4.7],
  ['Wheat', 'Wheat beer', 5.3],
  ['Pale Ale', 'Pale ale', 5.5],
  ['Red', 'Pale ale', 5],
  ['Black', 'Dark beer', 5.8],
  ['Free', 'Alcohol-free', 0.4],
];

/**
 * The name follows a comma in the product name, so localName translates it apart from the style;
 * "0.5 l" and "0.33 l" go through its litre pattern.
 */
const packages: [name: string, litres: number, per: Package, price: number][] = [
  ['0.5 l', 0.5, crate(20), 44900],
  ['0.33 l', 0.33, crate(24), 42900],
  ['six-pack', 0.33, pack(6), 11900],
  ['cans', 0.5, tray(24), 52900],
  ['keg', 30, keg, 184900],
];

/** A brand with more products than a page of the listing holds. */
export const marrenBeers = styles.flatMap(([style, type, alcoholContent], place) =>
  packages.map(([name, litres, per, price]) =>
    drink(`Marren ${style}, ${name}`, type, litres, per, price + place * 1000, {
      alcoholContent,
      stock: 40 + place * 35,
    }),
  ),
);
