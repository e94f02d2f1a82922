import type { ProductRecord, UnitOfMeasure } from '#app/api/catalog/types';
import type { ConfigurationName } from '#app/core/config/configuration-names';
import { rulesIn } from '#app/core/country/country-rules';

/*
 * How much of a product is ordered is counted in three ways, and only here one becomes another:
 * - Screens count packages: crates, kegs, or layers and pallets that are sold under an id of their own.
 * - The server counts the pieces in them, or packages too (`serverCountsPackages`).
 * - Where a country orders loads, some fields count whole pallets, containers and trucks of packages.
 */

/** How many packages the server's quantity makes, for prices and deposits of one package. */
export const exactPackages = (
  quantity: number,
  packageSize: number | undefined,
  serverCountsPackages: boolean,
): number => (serverCountsPackages || !packageSize ? quantity : quantity / packageSize);

/** How many packages so many pieces make. Less than one is cut to two decimals, never rounded up. */
export function calculateFractionalPart(quantity: number, packageSize: number): number {
  const packages = quantity / packageSize;
  return packages > 0 && packages < 1 ? Math.floor((quantity * 100) / packageSize) / 100 : packages;
}

/** How many packages a screen shows for the server's quantity. */
export const asScreensCount = (
  quantity: number,
  packageSize: number | undefined,
  serverCountsPackages: boolean,
): number =>
  serverCountsPackages || !packageSize ? quantity : calculateFractionalPart(quantity, packageSize);

/** The way back: what the server is asked for when the user wants so many packages. */
export const asServerCounts = (
  packages: number,
  packageSize: number | undefined,
  serverCountsPackages: boolean,
): number => (serverCountsPackages || !packageSize ? packages : Math.round(packages * packageSize));

type Sold = Pick<ProductRecord, 'packageSize' | 'firstQuantityStep' | 'secondQuantityStep'>;

/** Whether so many of the server make whole packages, or the parts of one that are sold. */
export function isSoldIn(
  { packageSize, firstQuantityStep = 1, secondQuantityStep = 1 }: Sold,
  quantity: number,
  serverCountsPackages: boolean,
): boolean {
  if (serverCountsPackages || !packageSize) return true;
  return [1, firstQuantityStep, secondQuantityStep].some((step) => {
    const steps = Math.round(quantity / packageSize / step);
    return Math.round(steps * step * packageSize) === quantity;
  });
}

/** A layer or pallet that is sold under an id of its own is a package itself. Lines name it as their product. */
const isPackage = ({ id, product, productId }: ProductRecord, unit: UnitOfMeasure): boolean =>
  productId ? productId !== (product?.id ?? productId) : unit.id !== id;

/**
 * How many crates are in one package: 8 in a layer that is sold under an id of its own, 1 in a crate. Pieces and
 * empties are those of the crates.
 */
export function cratesInPackage(record: Partial<ProductRecord>): number {
  const { product = record, unitCurrent } = record;
  const piecesInCrate = product.basePackagesRatio;
  const pieces = unitCurrent?.basePackagesRatio;
  return pieces && piecesInCrate ? pieces / piecesInCrate : 1;
}

const packagesPer = {
  Pallet: 'packagesPerPallet',
  FCL: 'packagesPerFCL',
  FTL: 'packagesPerFTL',
} as const;

/** How many packages the load holds in which a product is ordered; 1 where that is no load. */
export function packagesInLoad(
  record: ProductRecord,
  country: ConfigurationName,
  unit = record.unitCurrent,
): number {
  const field = packagesPer[unit?.packageType as keyof typeof packagesPer];
  if (!unit || !field || !rulesIn(country).ordersLoads || isPackage(record, unit)) return 1;
  return record[field] || record.product?.[field] || 1;
}
