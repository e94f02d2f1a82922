/*
 * Works out the larger units, layer and pallet, in which a product can be sold beside its single
 * package. Their names need the country's language, so localProduct stores them on the shelf, and
 * unitsOf reads them there without knowing the place.
 */
import type { UnitOfMeasure } from '#app/api/catalog/types';
import type { Place } from '../countries/place.ts';
import type { StockedProduct } from './stock.ts';

interface Bundle {
  /**
   * Goes into the id as it is and into the SKU in capitals: "-pal" and "-PAL".
   */
  ending: string;
  unitOfMeasure: string;
  packageType: 'Layer' | 'Pallet';
  packages: number;
  /** What it takes off the price of the single packages, in per cent. */
  discount: number;
}

/**
 * Names are matched to bundles by position, so both must come from this one list.
 */
const bundles: Bundle[] = [
  { ending: 'lay', unitOfMeasure: 'LAY', packageType: 'Layer', packages: 8, discount: 2 },
  { ending: 'pal', unitOfMeasure: 'PAL', packageType: 'Pallet', packages: 40, discount: 5 },
];

export const bundleNames = ({ say }: Place): string[] =>
  bundles.map(({ packageType, packages }) => say(`${packageType} of {}`, packages));

/** The package itself first, then the layer and the pallet of it; none for what is sold by the package only. */
export function unitsOf(product: StockedProduct): UnitOfMeasure[] {
  const {
    id,
    sku,
    packageType,
    packageName,
    packageSize,
    listPrice,
    salePrice,
    emptiesDeposit = 0,
  } = product;
  const { bundleNames = [], unitCode } = product.shelf;
  if (!unitCode) return [];
  const shared = {
    catalogName: product.name,
    unitName: product.unitName,
    unitType: product.unitType,
    images: product.images,
    alcoholContent: product.alcoholContent,
    quantity: 0,
  };
  const single = {
    ...shared,
    id,
    sku,
    unitOfMeasure: unitCode,
    packageType,
    packageName,
    basePackagesRatio: packageSize,
    listPrice,
    salePrice,
    emptiesDeposit,
  };
  // A crate of 20 at 38900 gives a pallet with a ratio of 800, a list price of 1556000 and a sale
  // price of 1478200. The deposit is multiplied without discount.
  const others = bundles.map(({ ending, packages, discount, ...bundle }, index) => ({
    ...shared,
    ...bundle,
    id: `${id}-${ending}`,
    sku: `${sku}-${ending.toUpperCase()}`,
    packageName: bundleNames[index],
    basePackagesRatio: packages * packageSize,
    listPrice: packages * listPrice,
    salePrice: Math.round((packages * salePrice * (100 - discount)) / 100),
    emptiesDeposit: packages * emptiesDeposit,
  }));
  return [single, ...others];
}
