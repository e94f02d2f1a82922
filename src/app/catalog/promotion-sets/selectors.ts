import { createSelector } from '@ngrx/store';
import type { FulfillmentCenter } from '#app/api/fulfillment-centers/types';
import type { Promotion } from '#app/api/marketing/types';
import { selectCart, selectCartChangesBuffer } from '#app/cart/index';
import { StorageKey } from '#app/core/config/storage-key';
import { selectCountsPackages, selectHoldsAllStores } from '#app/core/features/feature-selector';
import { readJson } from '#app/core/storage/storage-service';
import {
  completeSetCount,
  linesForSetQuantity,
  promotionProductsWithCart,
  promotionSetProducts,
} from './promotion-sets';

export const selectPromotionProductsWithCart = (promotion: Promotion) =>
  createSelector(
    selectCart,
    selectCountsPackages,
    selectHoldsAllStores,
    ({ items }, countsPackages, holdsAllStores) =>
      promotionProductsWithCart(promotion, {
        lines: items,
        countsPackages,
        ...(holdsAllStores && {
          storeId: readJson<FulfillmentCenter>(StorageKey.fulfillmentCenter)?.storeId ?? null,
        }),
      }),
  );

/** How many whole sets of the promotion the cart holds. */
export const selectPromotionSetQuantity = (promotion: Promotion) =>
  createSelector(selectCart, ({ items }) => completeSetCount(items, promotion));

export const selectPromotionSetProducts = (promotion: Promotion) =>
  createSelector(selectCart, ({ items }) => promotionSetProducts(items, promotion));

/** On top of what is still under way to the cart: another set may have asked for the same product. */
export const selectPromotionLinesForSetQuantity = (request: {
  promotion: Promotion;
  newSetQuantity: number;
}) =>
  createSelector(selectCart, selectCartChangesBuffer, ({ items }, { pending, processing }) =>
    linesForSetQuantity(
      [...[...processing, ...pending].reverse(), ...items],
      request.promotion,
      request.newSetQuantity,
    ),
  );
