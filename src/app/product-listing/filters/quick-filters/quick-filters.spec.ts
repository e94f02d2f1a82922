/*
 * Checks which pills the quick filters show, in what order and which are on, for different
 * countries, features, settings and choices. Each case passes its deviations to row(), which fills
 * the store, builds the component and turns the pills into short texts. By default all switches
 * and both features are on, so a case names just what it changes.
 */
import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import type { StoreSettings } from '#app/api/settings/types';
import { ConfigurationService } from '#app/core/config/configuration-service';
import { FeatureName } from '#app/core/config/feature-name';
import type { ConfigurationName } from '#app/core/config/opco-configuration';
import { settingsFetched, settingsStoreFetched } from '#app/core/settings/actions';
import { plainNumbers, settingsWith } from '../../../../testing/settings-with';
import { startStore } from '../../../../testing/store-test-bed';
import { AdvanceFilterService } from '../advance-filter-service';
import { OfferedFilters } from '../offered-filters';
import { noOffers } from '../filter-offers';
import { FilterChoice, FilterOffers, noChoice } from '../types';
import { QuickFilters } from './quick-filters';

const items = (groupLabel: string, ...values: string[]) =>
  values.map((value) => ({ groupLabel, label: value, value, count: 2 }));
/**
 * Three ranges are one more than may have pills of their own, so they share a list pill. The same
 * holds for the three brand owners below, while the two package types get a pill each.
 */
const prices = [10, 20, 30].map((lower) => ({ label: '', lower, groupType: 'pricerange' as const }));
const offers: FilterOffers = {
  ...noOffers,
  packageTypes: items('Package type', 'Can', 'Keg'),
  brandOwners: items('Sold by', 'Marren', 'Pomba', 'Halden'),
  priceRanges: prices,
  alcoholic: items('Is alcoholic', 'True'),
  highProfit: items('is_high_profit_margin', 'False'),
};
const everySwitch = {
  enableBrandOwnerQuickFilter: true,
  enableFavoriteQuickFilter: true,
  enableHighProfitQuickFilter: true,
  enableInStockQuickFilter: true,
  enableIsNonAlcoholicQuickFilter: true,
  enablePackageTypeQuickFilter: true,
  enablePriceRangeQuickFilter: true,
};
const everyFeature = [FeatureName.EnableAdvancedPriceAndSortingFilter, FeatureName.ManageFavoriteProducts];

/**
 * What a case may change; whatever it leaves out falls back to the defaults in row().
 */
interface Country {
  name?: ConfigurationName;
  features?: FeatureName[];
  settings?: Partial<typeof everySwitch>;
  storeSettings?: Partial<StoreSettings>;
  choice?: Partial<FilterChoice>;
}

/** The texts of the row, with a star where a filter is on. */
async function row({ name = 'CZ', features = everyFeature, settings, storeSettings = {}, choice }: Country) {
  const { store } = startStore(
    { provide: AdvanceFilterService, useValue: { choice: signal({ ...noChoice, ...choice }) } },
    { provide: OfferedFilters, useValue: { current: signal(offers) } },
  );
  // The later spread wins, so a case can turn off single settings from everySwitch.
  store.dispatch(settingsFetched({ ...settingsWith(...features), ...everySwitch, ...settings }));
  // The static switches stay away until store settings have arrived, so this is needed even where
  // a case has none of its own.
  store.dispatch(
    settingsStoreFetched([{ id: '', settings: { currencyFormat: plainNumbers, ...storeSettings } }]),
  );
  // Has to happen before the component is created, because it takes its country rules while it is
  // being built.
  vi.spyOn(TestBed.inject(ConfigurationService), 'getCurrentConfiguration').mockReturnValue(name);
  const fixture = TestBed.createComponent(QuickFilters);
  await fixture.whenStable();
  const pills = [...(fixture.nativeElement as HTMLElement).querySelectorAll('kav-pill button')];
  return pills.map((pill) => {
    // Cuts a translation key down to what follows its last dot: "shared.advanced-filters.in-stock"
    // becomes "in-stock". Plain labels such as "Can" stay whole.
    const text = pill.textContent.trim().replace(/^.*\./, '');
    return pill.classList.contains('pill--active') ? `${text} *` : text;
  });
}

// In the second case sort and in-stock both rank 1, and sort stays ahead because its pill is added
// first. In the third, the absent features take away favourites, sorting and prices, and the
// settings remove the rest but for the brand owners. In the last, the chosen range from 20 lends
// its own label to the list pill.
it.each<[string, Country, string[]]>([
  [
    'everything that some products have',
    {},
    ['is-favorite', 'sort-by', 'Can', 'Keg', 'price-range', 'is-alcoholic', 'brand-owner', 'in-stock'],
  ],
  [
    'the same in the order of another country',
    { name: 'NG' },
    ['is-favorite', 'sort-by', 'in-stock', 'is-alcoholic', 'Can', 'Keg', 'price-range', 'brand-owner'],
  ],
  [
    'what a country wants',
    {
      features: [],
      settings: { enableIsNonAlcoholicQuickFilter: false, enablePackageTypeQuickFilter: false },
      storeSettings: { excludeOutOfStockProductsFromCustomersCatalog: true },
    },
    ['brand-owner'],
  ],
  [
    'what is chosen',
    {
      settings: { enableInStockQuickFilter: false, enableFavoriteQuickFilter: false },
      choice: {
        packageTypes: items('Package type', 'Keg'),
        priceRange: prices[1],
        brandOwners: items('Sold by', 'Marren', 'Pomba'),
        staticFilters: [{ name: 'is-alcoholic', groupLabel: 'Is alcoholic' }],
      },
    },
    ['sort-by', 'Can', 'Keg *', 'price-from *', 'is-alcoholic *', 'Marren, Pomba'],
  ],
])('the quick filters offer %s', async (_, country, expected) => {
  expect(await row(country)).toEqual(expected);
});
