import type { UnitOfMeasure } from '#app/api/catalog/types';
import type { StockedProduct } from './stock.ts';

export interface Package {
  unitType: 'Bottle' | 'Can' | 'Keg';
  packageType: string;
  packageName: string;
  packageSize: number;
  /** Unit code. */
  code: string;
  emptiesDeposit?: number;
  returnableEmptySku?: string;
}

const bottles = (packageType: string, code: string, packageSize: number): Package => ({
  unitType: 'Bottle',
  packageType,
  packageName: `${packageType} of ${packageSize}`,
  packageSize,
  code,
});

export const crate = (packageSize: 20 | 24): Package => ({
  ...bottles('Crate', 'CRT', packageSize),
  emptiesDeposit: packageSize === 20 ? 16000 : 17200,
  returnableEmptySku: packageSize === 20 ? 'EMP2' : 'EMP1',
});

export const pack = (packageSize: number): Package => bottles('Pack', 'PAC', packageSize);

export const tray = (packageSize: number): Package => ({
  ...bottles('Tray', 'CS', packageSize),
  unitType: 'Can',
});

export const keg: Package = {
  unitType: 'Keg',
  packageType: 'Keg',
  packageName: 'Keg',
  packageSize: 1,
  code: 'KEG',
  emptiesDeposit: 100000,
  returnableEmptySku: 'EMP3',
};

/** The package itself, a layer and a pallet of it, which cost a little less. */
export function unitsOf(product: StockedProduct, { code }: Package): UnitOfMeasure[] {
  const { id, sku, name, packageType, packageName, unitName, unitType, images, alcoholContent } = product;
  const units = [
    { id, sku, unitOfMeasure: code, packageType, packageName, packages: 1, discount: 0 },
    {
      id: `${id}-lay`,
      sku: `${sku}-LAY`,
      unitOfMeasure: 'LAY',
      packageType: 'Layer',
      packageName: 'Layer of 8',
      packages: 8,
      discount: 0.02,
    },
    {
      id: `${id}-pal`,
      sku: `${sku}-PAL`,
      unitOfMeasure: 'PAL',
      packageType: 'Pallet',
      packageName: 'Pallet of 40',
      packages: 40,
      discount: 0.05,
    },
  ];
  return units.map(({ packages, discount, ...unit }) => ({
    ...unit,
    catalogName: name,
    unitName,
    unitType,
    images,
    alcoholContent,
    quantity: 0,
    basePackagesRatio: packages * product.packageSize,
    listPrice: product.listPrice * packages,
    salePrice: Math.round(product.salePrice * packages * (1 - discount)),
    emptiesDeposit: (product.emptiesDeposit ?? 0) * packages,
  }));
}
