import { createAction } from '@ngrx/store';
import type { LineItem } from '#app/api/carts/types';
import type { Product } from '#app/api/catalog/types';
import type { InPackages } from '#app/core/quantity/lines-in-packages';
import type { InsightSlot } from './state';

export const InsightsActionType = {
  INSIGHTS_PENDING: 'INSIGHTS_PENDING',
  INSIGHTS_PENDING_FROM_CENTER: 'INSIGHTS_PENDING_FROM_CENTER',
  INSIGHTS_FETCHED: 'INSIGHTS_FETCHED',
  INSIGHTS_FETCHED_FROM_CENTER: 'INSIGHTS_FETCHED_FROM_CENTER',
  INSIGHTS_ERROR: 'INSIGHTS_ERROR',
  INSIGHTS_GET_PRODUCTS: 'INSIGHTS_GET_PRODUCTS',
  INSIGHTS_GET_PRODUCTS_SUCCESS: 'INSIGHTS_GET_PRODUCTS_SUCCESS',
  INSIGHTS_SYNCRONIED: 'INSIGHTS_SYNCRONIZED',
  INSIGHTS_SYNCRONIZED_SUCCESS: 'INSIGHTS_SYNCRONIZED_SUCCESS',
} as const;

const Type = InsightsActionType;

/** Begins anew, for example for another outlet. */
export const insightsPending = createAction(Type.INSIGHTS_PENDING);
export const insightsFetched = createAction(Type.INSIGHTS_FETCHED, (payload: InsightSlot[]) => ({ payload }));
/** Renews the insights of one centre. */
export const insightsPendingFromCenter = createAction(
  Type.INSIGHTS_PENDING_FROM_CENTER,
  (payload?: string) => ({ payload }),
);
export const insightsFetchedFromCenter = createAction(
  Type.INSIGHTS_FETCHED_FROM_CENTER,
  (payload: InsightSlot) => ({ payload }),
);
export const insightsError = createAction(Type.INSIGHTS_ERROR, (payload: unknown) => ({ payload }));

export const insightsGetProducts = createAction(Type.INSIGHTS_GET_PRODUCTS, (payload: string[]) => ({
  payload,
}));
export const insightsGetProductsSuccess = createAction(
  Type.INSIGHTS_GET_PRODUCTS_SUCCESS,
  (payload: Product[]) => ({ payload }),
);
/** The cart has changed, and with it the quantities that the products show. */
export const insightsSyncronied = createAction(Type.INSIGHTS_SYNCRONIED);
export const insightsSyncronizedSuccess = createAction(
  Type.INSIGHTS_SYNCRONIZED_SUCCESS,
  (payload: InPackages<LineItem>[]) => ({ payload }),
);
