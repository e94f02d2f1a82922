import { Type } from '@angular/core';
import { CartSyncEffects } from '#app/catalog/cart-sync-effects';
import { CatalogEffects } from '#app/catalog/store/effects';
import { TutorialsEffects } from '#app/layout/tutorials/effects';
import { WarehousesEffects } from '#app/layout/warehouses/effects';

/** The side effects of every feature area; loaded together after the sign-in. */
export const featureEffects: Type<object>[] = [
  CartSyncEffects,
  CatalogEffects,
  TutorialsEffects,
  WarehousesEffects,
];
