/*
 * Turns a product or a distributor's record into a list of facts ready to be shown. Each source
 * function sets up short rows of name, value and condition, sharing the rows on packaging and
 * origin, and one filter at the end drops what is hidden or missing and completes the translation
 * keys. The order of the rows is the order on screen. Group prices skip that filter and build
 * their facts directly. The helpers are constants further down, which works because they are
 * called only after the module has loaded.
 */
import type { Product } from '#app/api/catalog/types';
import type { ProductAvailability } from '#app/api/distributor/types';
import type { CountryRules } from '#app/core/country/country-rules';

export interface ProductFact {
  /** Translation key. */
  key: string;
  /**
   * A number stays a number here; the component that shows it does the formatting.
   */
  value: string | number;
  isMoney?: boolean;
  /** Key of the unit that follows. */
  unit?: string;
}

export interface FactRules {
  country: CountryRules;
  /**
   * Switches the whole list: when false, no row passes, whatever the other rules say. Group prices
   * don't depend on it.
   */
  showsProperties: boolean;
  showsWeight: boolean;
  showsDeposit: boolean;
}

/**
 * A row before filtering. A missing third entry counts as shown, and the fourth is spread into the
 * finished fact. ['hl-layer', 0, true] gives nothing, while ['content-title', 0] gives a fact with
 * the value 0.
 */
type Fact = [
  name: string,
  value: string | number | undefined,
  isShown?: boolean,
  more?: Partial<ProductFact>,
];

/** What a country tells about a product. */
export function productFacts(product: Product, rules: FactRules): ProductFact[] {
  // A country that doesn't mention a rule counts as not telling it.
  const { tellsPackagesPerPallet = false, tellsPacking = false } = rules.country;
  return known(rules, [
    ['package-weight', product.packageWeight, rules.showsWeight, { unit: 'shared.totals.weight-unit' }],
    ...packagingOf(product, product.excise, rules),
    ['product-description', product.productDescription, tellsPacking],
    ...originOf(product, rules),
    ['sales-unit-type', product.salesUnitType, tellsPacking],
    ['units-per-pack', product.unitsPerPack, tellsPacking],
    ['package-size', product.packageSize, tellsPacking],
    ['hl-layer', product.hlPerLayer, tellsPacking],
    ['hl-pallet', product.hlPerPallet, tellsPacking],
    ['units-per-layer', product.unitsPerLayer, tellsPacking],
    ['layers-per-pallet', product.layersPerPallet, tellsPacking],
    ['packages-per-pallet', product.packagesPerPallet, tellsPackagesPerPallet],
  ]);
}

/** A distributor's own catalogue has its own weights and taxes. */
export function distributorFacts(record: ProductAvailability, rules: FactRules): ProductFact[] {
  // Weight and excise come from the record, the rest from its product, which may be absent.
  const { excise, packageWeight, product } = record;
  return known(rules, [
    ['package-weight', packageWeight],
    ...packagingOf(product, excise, rules),
    ...originOf(product, rules),
    ['packages-per-pallet', product?.packagesPerPallet, rules.country.tellsPackagesPerPallet ?? false],
  ]);
}

/** What each group of customers pays. */
export function groupPrices({
  priceForAllCustomers,
  userGroupPrices = [],
}: ProductAvailability): ProductFact[] {
  // The group's name becomes the end of the translation key, so each group needs a text of its
  // own.
  const price = (group: string, value: number): ProductFact => ({
    key: `distributor.product-details-modal.user-group-prices.${group}`,
    value,
    isMoney: true,
  });
  // A price for all customers that is null or 0 is left out, but a group's price is kept as it is,
  // even at 0.
  return [
    ...(priceForAllCustomers ? [price('all-customers', priceForAllCustomers)] : []),
    ...userGroupPrices.map((group) => price(group.userGroup, group.price)),
  ];
}

/**
 * The excise is passed separately because a distributor's record has its own. Without a product
 * the values are undefined and the rows drop out later.
 */
const packagingOf = (product: Product | undefined, excise: number | undefined, rules: FactRules): Fact[] => [
  ['packaging-title', product?.packageName],
  ['content-title', product?.alcoholContent],
  ['excisePerUnit', excise, rules.country.tellsExcisePerUnit ?? false, { isMoney: true }],
];
const originOf = (product: Product | undefined, rules: FactRules): Fact[] => [
  ['deposit-title', product?.emptiesDeposit, rules.showsDeposit, { isMoney: true }],
  ['sku-title', product?.sku],
  ['country-of-origin', product?.originCountryName, rules.country.tellsOrigin ?? false],
];

/** Nothing is said of what is missing or nought, except that a drink is free of alcohol. */
const known = ({ showsProperties }: FactRules, facts: readonly Fact[]): ProductFact[] =>
  facts.flatMap(([name, value, isShown = true, more]) =>
    showsProperties && isShown && (value || (name === 'content-title' && value === 0))
      ? [{ key: `shared.modals.product-details.${name}`, value, ...more }]
      : [],
  );
