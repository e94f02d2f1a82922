import { createAction } from '@ngrx/store';
import type { Product } from '#app/api/catalog/types';
import type { ChosenLine } from '#app/core/quantity/merge-cart-lines';
import type { InsightSlot } from './state';

/** Begins anew, for example for another outlet. */
export const insightsPending = createAction('INSIGHTS_PENDING');
export const insightsFetched = createAction('INSIGHTS_FETCHED', (payload: InsightSlot[]) => ({ payload }));
/** Renews the insights of one depot. */
export const insightsPendingFromDepot = createAction('INSIGHTS_PENDING_FROM_CENTER', (payload?: string) => ({
  payload,
}));
export const insightsFetchedFromDepot = createAction(
  'INSIGHTS_FETCHED_FROM_CENTER',
  (payload: InsightSlot) => ({ payload }),
);
export const insightsError = createAction('INSIGHTS_ERROR', (payload: unknown) => ({ payload }));

export const insightsGetProducts = createAction('INSIGHTS_GET_PRODUCTS', (payload: string[]) => ({
  payload,
}));
export const insightsGetProductsSuccess = createAction(
  'INSIGHTS_GET_PRODUCTS_SUCCESS',
  (payload: Product[]) => ({ payload }),
);
/** The cart has changed, and with it the quantities that the products show. */
export const insightsSyncronizedSuccess = createAction(
  'INSIGHTS_SYNCRONIZED_SUCCESS',
  (payload: readonly ChosenLine[]) => ({ payload }),
);
