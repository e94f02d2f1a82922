/*
 * Turns a short description of a drink into a full stocked product. The facts are given first and
 * the index later, through the returned function, so that id and SKU follow from a position.
 * Defaults are overridden by the packaging, and both by the details.
 */
import { picture } from '../seeds.ts';
import type { Package } from './packaging.ts';
import type { Shelf, StockedProduct } from './stock.ts';

type Details = Partial<StockedProduct> & Partial<Shelf> & { hasUnits?: boolean };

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

/**
 * Other types are filed by their packaging: 'Keg' becomes 'kegs', which is an id in the category
 * tree.
 */
const categories: Record<string, string> = { Lemonade: 'lemonades', Water: 'water' };

/** The name begins with the brand; the price is for one package. */
export function drink(
  name: string,
  type: string,
  litres: number,
  per: Package,
  price: number,
  details: Details = {},
) {
  return (index: number): StockedProduct => {
    // Takes the stock, limits, tier and gift out of the details, so that they end up on the shelf
    // and not on the product itself.
    const { stock = 0, minimum, maximum, tier, gift, hasUnits, ...own } = details;
    const { code, ...packaging } = per;
    const [brand = ''] = name.split(' ');
    // Tries package and type together, then the package alone, so one picture serves kegs of each
    // type, and last the placeholder.
    const image = picture(
      pictures[`${per.unitType} ${type}`] ?? pictures[per.unitType] ?? 'product-placeholder',
    );
    // Index 0 gives 'p-1' and 'SKU1'. Twenty bottles of 0.5 litres have a volume of 10 and a
    // weight of 130 / 10 = 13. A content of exactly 0.5 does not yet count as alcoholic.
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
      baseProduct: { unitOfMeasure: per.unitType },
      packageVolume: litres * per.packageSize,
      // Kilograms.
      packageWeight: Math.round(litres * per.packageSize * 13) / 10,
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
