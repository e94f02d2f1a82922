import { TestBed } from '@angular/core/testing';
import { ActivatedRoute, convertToParamMap, Router } from '@angular/router';
import { provideMockActions } from '@ngrx/effects/testing';
import { EMPTY } from 'rxjs';
import type { Category } from '#app/api/catalog/types';
import { offlineCatalogFetched } from '#app/catalog/store/actions';
import { FeatureName } from '#app/core/config/feature-name';
import { settingsFetched } from '#app/core/settings/actions';
import { settingsReducer } from '#app/core/settings/reducer';
import { slicesOf } from '#app/core/store/area-features';
import { catalogFeatures } from '#app/catalog/features';
import { settingsWith } from '../../../testing/settings-with';
import { startStore } from '../../../testing/store-test-bed';
import { AdvanceFilterService } from '../filters/advance-filter-service';
import { ListingAddress } from './listing-address';
import { ListingCategories } from './listing-categories';
import { ListingFilters } from './listing-filters';
import { ListingSearch } from './listing-search';

const category = (code: string, ...childCategories: Category[]): Category => ({
  id: `${code}-id`,
  code,
  name: code,
  title: code,
  childCategories,
});
const categories = [category('beer', category('kegs')), category('water')];

/** What the list is narrowed to once its categories are here, and the address that goes with it. */
function enter(query: Record<string, string>, defaultCategoryCode = '') {
  const navigate = vi.fn();
  const snapshot = {
    url: [],
    paramMap: convertToParamMap({ name: 'all' }),
    queryParamMap: convertToParamMap(query),
    queryParams: query,
  };
  const { store } = startStore(
    { ...slicesOf(catalogFeatures), settings: settingsReducer },
    AdvanceFilterService,
    ListingAddress,
    ListingCategories,
    ListingFilters,
    ListingSearch,
    provideMockActions(EMPTY),
    { provide: ActivatedRoute, useValue: { snapshot } },
    { provide: Router, useValue: { navigate } },
  );
  const settings = settingsWith(FeatureName.UseCategoriesAsPrimaryCatalogFilter);
  store.dispatch(settingsFetched({ ...settings, defaultCategoryCode }));
  const isAwaited = TestBed.inject(ListingCategories).isAwaited();
  const load = () =>
    store.dispatch(offlineCatalogFetched({ data: [{ id: 'ffc', categories }], withProducts: true }));
  load();
  const { category, subCategory } = TestBed.inject(ListingSearch).choice();
  const [path, extras] = navigate.mock.lastCall ?? [];
  return { isAwaited, chosen: [category?.code, subCategory?.code], path, params: extras?.queryParams };
}

it.each([
  [{}, '', false, [undefined, undefined], undefined],
  [
    { category: 'beer', subcategory: 'kegs' },
    '',
    true,
    ['beer', 'kegs'],
    { category: 'beer', subcategory: 'kegs' },
  ],
  [{ category: 'beer' }, 'water', true, ['water', undefined], { category: 'water' }],
  [{ category: 'beer', utm_source: 'mail' }, 'wine', true, [undefined, undefined], { utm_source: 'mail' }],
])(
  'the address %j and the default "%s" choose a category: %s',
  (query, byDefault, isAwaited, chosen, params) => {
    const entered = enter(query as Record<string, string>, byDefault);
    expect(entered).toMatchObject({ isAwaited, chosen });
    expect(entered.params).toEqual(params);
  },
);
