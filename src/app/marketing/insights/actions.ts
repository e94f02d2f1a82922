/*
 * Names the events around insights: loading the slots, loading products by their ids, and bringing
 * the cart's quantities into those products. The loads have their own replies but share one error
 * action.
 */
import { createAction } from '@ngrx/store';
import type { Product } from '#app/api/catalog/types';
import type { ChosenLine } from '#app/core/quantity/merge-cart-lines';
import { withPayload } from '#app/core/store/operators';
import type { InsightSlot } from './state';

/**
 * Names no depot, and its reply replaces the whole list of slots.
 */
export const insightsPending = createAction('INSIGHTS_PENDING');
export const insightsFetched = createAction('INSIGHTS_FETCHED', withPayload<InsightSlot[]>);
/** Renews the insights of one depot. */
export const insightsPendingFromDepot = createAction('INSIGHTS_PENDING_FROM_CENTER', (payload?: string) => ({
  payload,
}));
/**
 * Brings a single slot, which the reducer places among those it holds.
 */
export const insightsFetchedFromDepot = createAction(
  'INSIGHTS_FETCHED_FROM_CENTER',
  withPayload<InsightSlot>,
);
export const insightsError = createAction('INSIGHTS_ERROR', withPayload<unknown>);

/**
 * The payload is the ids of the products to load.
 */
export const insightsGetProducts = createAction('INSIGHTS_GET_PRODUCTS', withPayload<string[]>);
export const insightsGetProductsSuccess = createAction(
  'INSIGHTS_GET_PRODUCTS_SUCCESS',
  withPayload<Product[]>,
);
/** The cart has changed, and with it the quantities that the products show. */
export const insightsSyncronizedSuccess = createAction(
  'INSIGHTS_SYNCRONIZED_SUCCESS',
  withPayload<readonly ChosenLine[]>,
);
