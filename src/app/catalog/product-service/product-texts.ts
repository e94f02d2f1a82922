import type { Product, ProductRecord } from '#app/api/catalog/types';

export interface Measures {
  /** "Bottle" */
  unitType?: string;
  /** "0.5 l ‐ Crate of 20" */
  sizes: string;
}

/** Nobody takes this sign between the sizes for a minus. */
const hyphen = '\u2010';

export const productMeasures = (record: ProductRecord, withUnitType: boolean): Measures => ({
  unitType: withUnitType ? record.unitType : undefined,
  sizes: [record.unitName, record.packageName].filter(Boolean).join(` ${hyphen} `),
});

/** Names the unit that the base-unit price is for. */
export function baseUnitOfMeasure(record: ProductRecord): string {
  const { baseProduct, packageType } = record.product ?? (record as ProductRecord & Product);
  return baseProduct?.unitOfMeasure || baseProduct?.packageType || packageType || 'Case';
}
