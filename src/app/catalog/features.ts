import type { AreaFeatures } from '#app/core/store/area-features';
import { CartSyncEffects } from './cart-sync-effects';
import { productsFeature } from './products/reducer';
import { CatalogEffects } from './store/effects';
import { catalogFeature } from './store/reducer';

export const catalogFeatures: AreaFeatures = {
  slices: [productsFeature, catalogFeature],
  effects: [CartSyncEffects, CatalogEffects],
};
