import { TestBed } from '@angular/core/testing';
import { FeatureName } from '#app/core/config/feature-name';
import { settingsFetched } from '#app/core/settings/actions';
import { settingsWith } from '../../testing/settings-with';
import { startStore } from '../../testing/store-test-bed';
import { CatalogSearchMode, CatalogService } from './catalog-service';

const { BrandsFilter, EnableAdvancedFilters, Pwa, UseCategoriesAsPrimaryCatalogFilter } = FeatureName;

it.each<[FeatureName[], CatalogSearchMode]>([
  [[], 'SearchV2Mode'],
  [[UseCategoriesAsPrimaryCatalogFilter], 'SearchV2CategoriesMode'],
  [[UseCategoriesAsPrimaryCatalogFilter, BrandsFilter], 'SearchV2Mode'],
  [[UseCategoriesAsPrimaryCatalogFilter, Pwa], 'PWACategoriesMode'],
  [[Pwa], 'PWAMode'],
  [[EnableAdvancedFilters, UseCategoriesAsPrimaryCatalogFilter], 'AdvancedFilterMode'],
  [[EnableAdvancedFilters, Pwa], 'AdvancedFilterPWAMode'],
])('with the features %j the listing works in the mode %s', (features, mode) => {
  startStore().store.dispatch(settingsFetched(settingsWith(...features)));
  expect(TestBed.inject(CatalogService).plpFeatureCheck()).toBe(mode);
});
