import { createSelector } from '@ngrx/store';
import type { FulfillmentCenter } from '#app/api/fulfillment-centers/types';
import type { Promotion } from '#app/api/marketing/types';
import { selectCart, selectChosenLines, selectWantedLines } from '#app/cart/index';
import { StorageKey } from '#app/core/config/storage-key';
import { selectHoldsAllStores } from '#app/core/features/feature-selector';
import { readJson } from '#app/core/storage/storage-service';
import {
  completeSetCount,
  linesForSetQuantity,
  promotionProductsWithCart,
  promotionSetProducts,
} from './promotion-sets';

export const selectPromotionProductsWithCart = (promotion: Promotion) =>
  createSelector(selectChosenLines, selectHoldsAllStores, (lines, holdsAllStores) =>
    promotionProductsWithCart(
      promotion,
      lines,
      holdsAllStores
        ? (readJson<FulfillmentCenter>(StorageKey.fulfillmentCenter)?.storeId ?? null)
        : undefined,
    ),
  );

/** How many whole sets of the promotion are chosen. */
export const selectPromotionSetQuantity = (promotion: Promotion) =>
  createSelector(selectWantedLines, (lines) => completeSetCount(lines, promotion));

export const selectPromotionSetProducts = (promotion: Promotion) =>
  createSelector(selectCart, ({ items }) => promotionSetProducts(items, promotion));

/** On top of what is still under way to the cart: another set may have asked for the same product. */
export const selectPromotionLinesForSetQuantity = (request: {
  promotion: Promotion;
  newSetQuantity: number;
}) =>
  createSelector(selectWantedLines, (lines) =>
    linesForSetQuantity(lines, request.promotion, request.newSetQuantity),
  );
