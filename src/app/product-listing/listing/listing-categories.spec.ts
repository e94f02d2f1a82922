/*
 * Checks, for a table of visits, which category the listing opens with and which query parameters
 * it writes. For each visit a store is built around a stubbed route and router, the search is
 * prepared from the address, and the catalogue arrives either before or after the listing starts.
 * The outcome is read from the search's choice and from the last navigation.
 */
import { TestBed } from '@angular/core/testing';
import { ActivatedRoute, convertToParamMap, Router } from '@angular/router';
import { provideMockActions } from '@ngrx/effects/testing';
import { EMPTY } from 'rxjs';
import type { Category } from '#app/api/catalog/types';
import { offlineCatalogFetched } from '#app/catalog/store/actions';
import { FeatureName } from '#app/core/config/feature-name';
import { settingsFetched } from '#app/core/settings/actions';
import { settingsWith } from '../../../testing/settings-with';
import { startStore } from '../../../testing/store-test-bed';
import { advancedFilters } from '../filters/advance-filter-service';
import { ListingAddress } from './listing-address';
import { ListingCategories } from './listing-categories';
import { ListingFilters } from './listing-filters';
import { ListingSearch } from './listing-search';

/**
 * Id, name and title all follow from the code, and further arguments become the children: "beer"
 * here holds "kegs", while "water" has none.
 */
const category = (code: string, ...childCategories: Category[]): Category => ({
  id: `${code}-id`,
  code,
  name: code,
  title: code,
  childCategories,
});
const categories = [category('beer', category('kegs')), category('water')];

interface Visit {
  query?: Record<string, string>;
  brand?: string;
  defaultCategoryCode?: string;
  /** The catalogue is here from the visit before. */
  isSecond?: boolean;
}

/** What the list is narrowed to once its categories are here, and the address that goes with it. */
function enter({ query = {}, brand = 'all', defaultCategoryCode = '', isSecond = false }: Visit) {
  const navigate = vi.fn();
  const snapshot = {
    url: [],
    paramMap: convertToParamMap({ name: brand }),
    queryParamMap: convertToParamMap(query),
    queryParams: query,
  };
  // The action stream and the router's events are empty, so what happens comes from the store and
  // the address alone.
  const { store } = startStore(
    advancedFilters,
    ListingAddress,
    ListingCategories,
    ListingFilters,
    ListingSearch,
    provideMockActions(EMPTY),
    { provide: ActivatedRoute, useValue: { snapshot } },
    { provide: Router, useValue: { events: EMPTY, navigate } },
  );
  const settings = settingsWith(FeatureName.UseCategoriesAsPrimaryCatalogFilter);
  // The settings must be in the store before ListingCategories is created, since it reads only
  // once, in a field, whether categories come first.
  store.dispatch(settingsFetched({ ...settings, defaultCategoryCode }));
  const load = () =>
    store.dispatch(offlineCatalogFetched({ data: [{ id: 'ffc', categories }], withProducts: true }));
  if (isSecond) load();
  const search = TestBed.inject(ListingSearch);
  const listing = TestBed.inject(ListingCategories);
  // The choice has to be filled before the start, which looks at its brand and keyword to decide
  // whether the country's default applies.
  search.prepare(TestBed.inject(ListingAddress).read());
  listing.start();
  // On a first visit start() is already waiting for the catalogue, and this is what opens the
  // list.
  if (!isSecond) load();
  const { category, subCategory } = search.choice();
  // Without a navigation there is no last call, and the parameters end up undefined, as some rows
  // expect.
  const [, extras] = navigate.mock.lastCall ?? [];
  return { chosen: [category?.code, subCategory?.code], params: extras?.queryParams };
}

/**
 * Serves as the address that is read and as the one expected back, because a category that was
 * found is written again.
 */
const kegs = { category: 'beer', subcategory: 'kegs' };

// Each row gives a visit, the codes chosen and the parameters written. The default "water" wins
// over "beer" in the address, but a keyword or a brand switches the default off. "wine" is not in
// the catalogue, so the category is dropped and only the utm_ parameter stays.
it.each<[string, Visit, (string | undefined)[], object | undefined]>([
  ['none', {}, [undefined, undefined], undefined],
  ['the one of the address', { query: kegs }, ['beer', 'kegs'], kegs],
  ['it again on the way back', { query: kegs, isSecond: true }, ['beer', 'kegs'], kegs],
  [
    'the one that the country begins with',
    { query: kegs, defaultCategoryCode: 'water' },
    ['water', undefined],
    { category: 'water' },
  ],
  [
    'none where that one is missing',
    { query: { category: 'beer', utm_source: 'mail' }, defaultCategoryCode: 'wine' },
    [undefined, undefined],
    { utm_source: 'mail' },
  ],
  [
    'none for a search',
    { query: { search: 'stout' }, defaultCategoryCode: 'water' },
    [undefined, undefined],
    undefined,
  ],
  ['none for a brand', { brand: 'Marren', defaultCategoryCode: 'water' }, [undefined, undefined], undefined],
])('the list begins with a category: %s', (_, visit, chosen, params) => {
  const entered = enter(visit);
  expect(entered.chosen).toEqual(chosen);
  // toEqual ignores undefined properties, so a subcategory written as undefined still matches {
  // category: 'water' }.
  expect(entered.params).toEqual(params);
});
