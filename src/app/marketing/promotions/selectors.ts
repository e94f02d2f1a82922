import { createSelector } from '@ngrx/store';
import { selectWantedLines } from '#app/cart/index';
import { ofDepot } from '#app/core/store/of-depot';
import { selectDepotId } from '#app/depots/index';
import { suggestionFor } from './suggestions';
import { promotionsFeature } from './reducer';

const selectPromotions = promotionsFeature.selectPromotionsState;
const selectPromotionsData = createSelector(selectPromotions, (state) => state.data);

export const selectPromotionsPending = createSelector(selectPromotions, (state) => state.pending);
export const selectPromotionsFetched = createSelector(selectPromotions, (state) => state.fetched);
/** The last load has failed, and no other one has begun. */
export const selectPromotionsHaveFailed = createSelector(selectPromotions, ({ error }) => error !== null);

export const selectCenterPromotions = createSelector(
  selectPromotionsData,
  selectDepotId,
  ({ slots }, depotId) => ofDepot(slots, depotId)?.promotions ?? [],
);
export const selectStorefrontPromotions = createSelector(selectCenterPromotions, (promotions) =>
  promotions.filter((promotion) => promotion.showOnStorefront),
);
/** Only a promotion of a single product can be completed with a single click. */
export const selectSuggestedPromotions = createSelector(
  selectCenterPromotions,
  selectWantedLines,
  (promotions, lines) =>
    promotions
      .filter(({ products }) => products.length === 1)
      .flatMap((promotion) => suggestionFor(promotion, lines) ?? []),
);
/** Offered once on each device. */
export const selectOrderSuggestionToShow = createSelector(
  selectPromotionsData,
  (data) => data.orderSuggestion,
);
