import type { ProductRecord } from '#app/api/catalog/types';
import type { ConfigurationName } from '#app/core/config/opco-configuration';

const packagesPer = {
  Pallet: 'packagesPerPallet',
  FCL: 'packagesPerFCL',
  FTL: 'packagesPerFTL',
} as const;

/** These countries order by the piece, pallet, container or truck. */
export const ordersLoads = (configuration: ConfigurationName): boolean =>
  configuration === 'QEL' || configuration === 'IT';

/** How many packages of a product a pallet, container or truck holds; 1 for every other unit. */
export function packagesIn(unit: string | undefined, record: ProductRecord): number {
  const field = packagesPer[unit as keyof typeof packagesPer];
  return (field && (record[field] || record.product?.[field])) || 1;
}
