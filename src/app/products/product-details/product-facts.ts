import type { Product } from '#app/api/catalog/types';
import type { ProductAvailability } from '#app/api/distributor/types';
import type { ConfigurationName } from '#app/core/config/opco-configuration';

export interface ProductFact {
  /** Translation key. */
  key: string;
  value: string | number;
  isMoney?: boolean;
  /** Key of the unit that follows. */
  unit?: string;
}

export interface FactRules {
  configuration: ConfigurationName;
  showsProperties: boolean;
  showsWeight: boolean;
  showsDeposit: boolean;
}

type Fact = [
  name: string,
  value: string | number | undefined,
  isShown?: boolean,
  more?: Partial<ProductFact>,
];

/** What a country tells about a product. */
export function productFacts(product: Product, rules: FactRules): ProductFact[] {
  const isItaly = rules.configuration === 'IT';
  return known(rules, [
    ['package-weight', product.packageWeight, rules.showsWeight, { unit: 'shared.totals.weight-unit' }],
    ...packagingOf(product, product.excise, rules),
    ['product-description', product.productDescription, isItaly],
    ...originOf(product, rules),
    ['sales-unit-type', product.salesUnitType, isItaly],
    ['units-per-pack', product.unitsPerPack, isItaly],
    ['package-size', product.packageSize, isItaly],
    ['hl-layer', product.hlPerLayer, isItaly],
    ['hl-pallet', product.hlPerPallet, isItaly],
    ['units-per-layer', product.unitsPerLayer, isItaly],
    ['layers-per-pallet', product.layersPerPallet, isItaly],
    ['packages-per-pallet', product.packagesPerPallet, rules.configuration === 'GR'],
  ]);
}

/** A distributor's own catalogue has its own weights and taxes. */
export function distributorFacts(record: ProductAvailability, rules: FactRules): ProductFact[] {
  const { excise, packageWeight, product } = record;
  return known(rules, [
    ['package-weight', packageWeight],
    ...packagingOf(product, excise, rules),
    ...originOf(product, rules),
    ['packages-per-pallet', product?.packagesPerPallet, rules.configuration === 'GR'],
  ]);
}

/** What each group of customers pays. */
export function groupPrices({
  priceForAllCustomers,
  userGroupPrices = [],
}: ProductAvailability): ProductFact[] {
  const price = (group: string, value: number): ProductFact => ({
    key: `distributor.product-details-modal.user-group-prices.${group}`,
    value,
    isMoney: true,
  });
  return [
    ...(priceForAllCustomers ? [price('all-customers', priceForAllCustomers)] : []),
    ...userGroupPrices.map((group) => price(group.userGroup, group.price)),
  ];
}

const packagingOf = (product: Product | undefined, excise: number | undefined, rules: FactRules): Fact[] => [
  ['packaging-title', product?.packageName],
  ['content-title', product?.alcoholContent],
  ['excisePerUnit', excise, rules.configuration === 'GR', { isMoney: true }],
];
const originOf = (product: Product | undefined, rules: FactRules): Fact[] => [
  ['deposit-title', product?.emptiesDeposit, rules.showsDeposit, { isMoney: true }],
  ['sku-title', product?.sku],
  ['country-of-origin', product?.originCountryName, rules.configuration === 'QEL'],
];

/** Nothing is said of what is missing or nought, except that a drink is free of alcohol. */
const known = ({ showsProperties }: FactRules, facts: readonly Fact[]): ProductFact[] =>
  facts.flatMap(([name, value, isShown = true, more]) =>
    showsProperties && isShown && (value || (name === 'content-title' && value === 0))
      ? [{ key: `shared.modals.product-details.${name}`, value, ...more }]
      : [],
  );
