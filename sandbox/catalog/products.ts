import { picture } from '../seeds.ts';
import { crate, keg, type Package, pack, tray } from './packaging.ts';
import type { Shelf, StockedProduct } from './stock.ts';

type Details = Partial<StockedProduct> & Partial<Shelf> & { hasUnits?: boolean };

const north = { storeIds: ['store-1'] };
const south = { storeIds: ['store-2'] };
const irish = { isForeign: true, originCountryName: 'Ireland' };

const pictures: Record<string, string> = {
  'Bottle Lager': 'bottle-lager',
  'Bottle Pilsner': 'bottle-pilsner',
  'Bottle Alcohol-free': 'bottle-pilsner',
  'Bottle Wheat beer': 'bottle-wheat',
  'Bottle Dark beer': 'bottle-stout',
  'Bottle Lemonade': 'bottle-orange',
  'Bottle Water': 'bottle-water',
  'Can Lager': 'can-lager',
  'Can Alcohol-free': 'can-zero',
  'Can Pale ale': 'can-pale-ale',
  Keg: 'keg-30',
};

const owners: Record<string, string> = { Ferrow: 'Ferrow Brothers', Aquelin: 'Aquelin Springs' };

const categories: Record<string, string> = { Lemonade: 'lemonades', Water: 'water' };

/** The name begins with the brand; the price is for one package. */
function drink(
  name: string,
  type: string,
  litres: number,
  per: Package,
  price: number,
  details: Details = {},
) {
  return (index: number): StockedProduct => {
    const { stock = 0, minimum, maximum, tier, gift, hasUnits, ...own } = details;
    const { code, ...packaging } = per;
    const [brand = ''] = name.split(' ');
    const image = picture(
      pictures[`${per.unitType} ${type}`] ?? pictures[per.unitType] ?? 'product-placeholder',
    );
    return {
      id: `p-${index + 1}`,
      sku: `SKU${index + 1}`,
      name,
      type,
      brand,
      brandGroup: brand,
      images: [image],
      imageUrl: image,
      unitName: `${litres} l`,
      quantity: 0,
      listPrice: price,
      salePrice: price,
      basePackagesRatio: per.packageSize,
      packageVolume: litres * per.packageSize,
      // Grams.
      packageWeight: Math.round(litres * per.packageSize * 1300),
      description: `<p>${name}, ${litres} l.</p>`,
      alcoholContent: 0,
      isAlcoholic: (own.alcoholContent ?? 0) > 0.5,
      isReturnableEmpty: false,
      isUnavailableForCustomers: false,
      isFavorite: false,
      isSubscribed: false,
      storeIds: ['store-1', 'store-2'],
      ...packaging,
      ...own,
      shelf: {
        categoryId: categories[type] ?? `${per.unitType.toLowerCase()}s`,
        owner: owners[brand] ?? 'Brevanto',
        stock,
        minimum,
        maximum,
        tier,
        gift,
        unitCode: hasUnits ? code : undefined,
      },
    };
  };
}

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
    isPromo: true,
    alcoholContent: 4.8,
    stock: 800,
  }),
  drink('Brevanto Pilsner, keg', 'Pilsner', 30, keg, 174900, { alcoholContent: 4.8, stock: 90 }),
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

const empties = [
  empty('e-1', 'EMP1', 'Crate with 24 empty bottles', picture('crate-empties'), 17200),
  empty('e-2', 'EMP2', 'Crate with 20 empty bottles', picture('crate-empties'), 16000),
  empty('e-3', 'EMP3', 'Empty keg', picture('keg-30'), 100000),
];

export const seedProducts = (): Record<string, StockedProduct> =>
  Object.fromEntries(
    [...drinks.map((make, index) => make(index)), ...empties].map((product) => [product.id, product]),
  );
