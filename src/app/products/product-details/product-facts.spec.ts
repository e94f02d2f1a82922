/*
 * Checks which facts customers and distributors are told, and in which order, under the rules of
 * several countries. One product and one set of usual rules serve as the base, and each case
 * overrides only what it is about. The comparisons look at the last part of the translation keys.
 */
import type { Product } from '#app/api/catalog/types';
import type { ProductAvailability } from '#app/api/distributor/types';
import { rulesIn } from '#app/core/country/country-rules';
import { distributorFacts, type FactRules, groupPrices, productFacts } from './product-facts';

/**
 * Two values are nought on purpose: the alcohol content must still be told, the hectolitres per
 * layer must not.
 */
const lager = {
  sku: '100001',
  packageName: 'Crate of 20',
  alcoholContent: 0,
  packageWeight: 17,
  excise: 300,
  emptiesDeposit: 16_000,
  packagesPerPallet: 40,
  hlPerLayer: 0,
  hlPerPallet: 4,
} as Product;
const usual: FactRules = {
  country: rulesIn('CZ'),
  showsProperties: true,
  showsWeight: false,
  showsDeposit: true,
};
/**
 * 'shared.modals.product-details.sku-title' becomes 'sku-title'; for a group price the name of the
 * group remains.
 */
const names = (facts: { key: string }[]) => facts.map(({ key }) => key.split('.').at(-1));

it.each<[string, Partial<FactRules>, string[]]>([
  ['what it is', {}, ['packaging-title', 'content-title', 'deposit-title', 'sku-title']],
  [
    'no price without the right to see it',
    { showsDeposit: false },
    ['packaging-title', 'content-title', 'sku-title'],
  ],
  ['nothing where a country shows no properties', { showsProperties: false }, []],
  [
    'taxes and pallets in Greece, and the weight where it counts',
    { country: rulesIn('GR'), showsWeight: true },
    [
      'package-weight',
      'packaging-title',
      'content-title',
      'excisePerUnit',
      'deposit-title',
      'sku-title',
      'packages-per-pallet',
    ],
  ],
  [
    'measures in Italy, but none that is nought',
    { country: rulesIn('IT') },
    ['packaging-title', 'content-title', 'deposit-title', 'sku-title', 'hl-pallet'],
  ],
])('tells a customer %s', (_, rules, expected) => {
  // The spread is shallow, so a case that names a country replaces the whole set of country rules.
  expect(names(productFacts(lager, { ...usual, ...rules }))).toEqual(expected);
});

it('tells a distributor the weight of its own catalogue, and what each group pays', () => {
  // Its weight of 18 differs from the product's 17, which shows whose weight is told. The usual
  // rules hide the weight, yet here it comes first.
  const record = {
    packageWeight: 18,
    product: lager,
    priceForAllCustomers: null,
    userGroupPrices: [{ userGroup: 'Outlets', price: 40_000 }],
  } as ProductAvailability;
  expect(distributorFacts(record, usual)[0]).toEqual({
    key: 'shared.modals.product-details.package-weight',
    value: 18,
  });
  // The null price for all customers gives no row; with 39,000 it stands before the groups.
  expect(names(groupPrices(record))).toEqual(['Outlets']);
  expect(names(groupPrices({ ...record, priceForAllCustomers: 39_000 }))).toEqual([
    'all-customers',
    'Outlets',
  ]);
});
