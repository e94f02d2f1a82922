import type { Product } from '#app/api/catalog/types';
import type { ConfigurationName } from '#app/core/config/opco-configuration';

export interface ProductFact {
  /** The last part of its translation key. */
  key: string;
  value: string | number;
  isMoney?: boolean;
  /** Key of the unit that follows. */
  unit?: string;
}

export interface FactRules {
  configuration: ConfigurationName;
  showsWeight: boolean;
  showsDeposit: boolean;
}

/** What a country tells about a product. Nothing is said of what is missing or nought. */
export function productFacts(product: Product, rules: FactRules): ProductFact[] {
  const isIn = (configuration: ConfigurationName) => rules.configuration === configuration;
  const facts: [key: string, value: string | number | undefined, isShown?: boolean, more?: object][] = [
    ['package-weight', product.packageWeight, rules.showsWeight, { unit: 'shared.totals.weight-unit' }],
    ['packaging-title', product.packageName],
    ['content-title', product.alcoholContent],
    ['excisePerUnit', product.excise, isIn('GR'), { isMoney: true }],
    ['product-description', product.productDescription, isIn('IT')],
    ['deposit-title', product.emptiesDeposit, rules.showsDeposit, { isMoney: true }],
    ['sku-title', product.sku],
    ['country-of-origin', product.originCountryName, isIn('QEL')],
    ['sales-unit-type', product.salesUnitType, isIn('IT')],
    ['units-per-pack', product.unitsPerPack, isIn('IT')],
    ['package-size', product.packageSize, isIn('IT')],
    ['hl-layer', product.hlPerLayer, isIn('IT')],
    ['hl-pallet', product.hlPerPallet, isIn('IT')],
    ['units-per-layer', product.unitsPerLayer, isIn('IT')],
    ['layers-per-pallet', product.layersPerPallet, isIn('IT')],
    ['packages-per-pallet', product.packagesPerPallet, isIn('GR')],
  ];
  return facts.flatMap(([key, value, isShown = true, more]) =>
    isShown && (value || (key === 'content-title' && value === 0)) ? [{ key, value, ...more }] : [],
  );
}
