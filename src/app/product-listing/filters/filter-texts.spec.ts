/*
 * Checks the helpers that turn filters into text: terms written to the address and read back,
 * price labels, and the attributes for analytics. The price cases need a store with a currency
 * format and a few translations, whereas the others call plain functions.
 */
import { TestBed } from '@angular/core/testing';
import { TranslateService } from '@ngx-translate/core';
import type { PriceRange, ProductSearchCriteria } from '#app/api/catalog/types';
import type { CurrencyFormat } from '#app/api/settings/types';
import { settingsStoreFetched } from '#app/core/settings/actions';
import { startStore } from '../../../testing/store-test-bed';
import { filterAttributes } from './filter-attributes';
import { injectPriceLabels } from './filter-label';
import { readTerms, writeTerms } from './terms-param';

describe('the filters in the address', () => {
  it('come back as they were, whatever their values hold', () => {
    // The values hold commas, semicolons, colons and percent signs, which would break the format
    // if they were not escaped.
    const terms = [
      { groupLabel: 'Package type', value: '0,5 l; sklo: vratné' },
      { groupLabel: 'Type', value: '100% juice' },
      { groupLabel: 'Package type', value: 'Keg' },
    ];
    const [bottle, juice, keg] = terms;
    // Terms come back grouped by label, so the keg moves up next to the bottle.
    expect(readTerms(writeTerms(terms))).toMatchObject([bottle, keg, juice].map((term) => ({ ...term })));
  });

  // A group without a colon, with one colon too many or without values is dropped, while a stray
  // percent sign is kept as it is. Null gives an empty list.
  it.each([
    ['Type:Beer,Cider;Package type:Can', ['Type=Beer', 'Type=Cider', 'Package type=Can']],
    ['Type:50% off', ['Type=50% off']],
    ['Type;Package type:a:b;Brand:', []],
    [null, []],
  ])('%s is read as %j', (text, expected) => {
    expect(readTerms(text).map(({ groupLabel, value }) => `${groupLabel}=${value}`)).toEqual(expected);
  });
});

const currencyFormat: CurrencyFormat = {
  currencySymbol: '€',
  decimalDigits: 2,
  decimalSeparator: '.',
  format: '$n',
  groupSeparator: ',',
  groupSize: 3,
  showDecimalDigits: true,
};

it.each<[Partial<PriceRange>, string]>([
  [{ lower: 10, upper: 20 }, '€10 – €20'],
  [{ lower: 1000 }, 'From €1,000'],
  [{ lower: 0, upper: 49.9 }, 'Up to €49.90'],
  [{}, 'Any price'],
])('the price range %j reads "%s"', (range, text) => {
  // The labels read the currency format from the store; without these settings they would show
  // bare numbers.
  const { store } = startStore();
  store.dispatch(settingsStoreFetched([{ id: 's', settings: { currencyFormat } }]));
  TestBed.inject(TranslateService).setTranslation('en', {
    'product-listing.filters.price-between': '{{ from }} – {{ to }}',
    'product-listing.filters.price-from': 'From {{ price }}',
    'product-listing.filters.price-to': 'Up to {{ price }}',
  });
  // The function calls `inject`, so it has to run in an injection context.
  const labelOf = TestBed.runInInjectionContext(injectPriceLabels);
  expect(labelOf({ label: 'Any price', groupType: 'pricerange', ...range })).toBe(text);
});

it('tells the analytics what narrows a search, in lists where the panel did it', () => {
  const lager: ProductSearchCriteria = { pageNumber: 1, pageSize: 30, brandGroup: 'Lager' };
  expect(filterAttributes(lager, undefined, false)).toEqual([{ name: 'brand', value: 'Lager' }]);
  expect(filterAttributes(lager, undefined, true)).toEqual([{ name: 'brand', value: ['Lager'] }]);

  // "Brand group" is neither a package type nor a known breakdown, so it must not show up in the
  // result; the two package types are joined into one entry.
  const terms = [
    { name: 'Package type', value: 'Can' },
    { name: 'is_favorite', value: true },
    { name: 'Package type', value: 'Keg' },
    { name: 'Brand group', value: 'Marren' },
  ];
  expect(filterAttributes({ terms, showOnlyInStock: true }, undefined, false)).toEqual([
    { name: 'breakdown', value: ['In Stock', 'Favorites'] },
    { name: 'packagetype', value: ['Can', 'Keg'] },
  ]);
});
