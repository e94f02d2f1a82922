import { createSelector } from '@ngrx/store';
import type { Promotion } from '#app/api/marketing/types';
import { selectChosenLines, selectWantedLines } from '#app/cart/index';
import {
  completeSetCount,
  linesForSetQuantity,
  promotionProductsWithCart,
  promotionSetProducts,
} from './promotion-sets';

export const selectPromotionProductsWithCart = (promotion: Promotion) =>
  createSelector(selectChosenLines, (lines) => promotionProductsWithCart(promotion, lines));

/** How many whole sets of the promotion are chosen. */
export const selectPromotionSetQuantity = (promotion: Promotion) =>
  createSelector(selectWantedLines, (lines) => completeSetCount(lines, promotion));

export const selectPromotionSetProducts = (promotion: Promotion) =>
  createSelector(selectWantedLines, (lines) => promotionSetProducts(lines, promotion));

/** On top of what is still under way to the cart: another set may have asked for the same product. */
export const selectPromotionLinesForSetQuantity = (request: {
  promotion: Promotion;
  newSetQuantity: number;
}) =>
  createSelector(selectWantedLines, (lines) =>
    linesForSetQuantity(lines, request.promotion, request.newSetQuantity),
  );
