import type { ProductRecord, UnitOfMeasure } from '#app/api/catalog/types';
import type { ConfigurationName } from '#app/core/config/opco-configuration';
import { rulesIn } from '#app/core/country/country-rules';
import { packagesInLoad } from '#app/core/quantity/units';

/** The unit in which a product shows until the user chooses another. */
export function defaultUnit(
  { packageType, packageTypeQel }: ProductRecord,
  units: readonly UnitOfMeasure[],
  configuration: ConfigurationName,
): UnitOfMeasure | undefined {
  const { ordersLoads, ordersSinglePieces } = rulesIn(configuration);
  const unitOf = (type?: string) => units.find((unit) => unit.packageType === type);
  if (!ordersLoads) return unitOf(packageType);
  const ordered = units.findLast((unit) => unit.packageType === packageTypeQel);
  if (ordered) return ordered;
  return ordersSinglePieces ? units[0] : (unitOf('FCL') ?? unitOf('FTL') ?? unitOf('Pallet'));
}

/** What a product can be ordered in there, where the server names no units. The product of a line knows it. */
export function loadsOf(record: ProductRecord, configuration: ConfigurationName): UnitOfMeasure[] {
  const { extendedPrice, id, listPrice, quantity, salePrice, sku } = record;
  const { packagesPerPallet = 0, packagesPerFCL = 0, packagesPerFTL = 0 } = record.product ?? record;
  const types = [
    rulesIn(configuration).ordersSinglePieces && 'Unit',
    packagesPerPallet > 0 && 'Pallet',
    packagesPerFCL > 0 && 'FCL',
    packagesPerFTL > 0 && 'FTL',
  ];
  return types
    .filter((type) => typeof type === 'string')
    .map((packageType) => ({ extendedPrice, id, listPrice, packageType, quantity, salePrice, sku }));
}

/** 60 kegs are no number of pallets with 40: they show as kegs. So does what was counted in kegs, also at 40 and at 0. */
export function packageInPlaceOf(
  load: UnitOfMeasure | undefined,
  record: ProductRecord,
  configuration: ConfigurationName,
  counted = record.packageTypeQel,
): UnitOfMeasure | undefined {
  if (!load) return undefined;
  const isWhole = load.quantity % packagesInLoad(record, configuration, load) === 0;
  return isWhole && counted !== 'Unit' ? undefined : { ...load, packageType: 'Unit' };
}
