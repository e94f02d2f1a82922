import { createAction } from '@ngrx/store';
import type { LineItem } from '#app/api/carts/types';
import type { HomePageWidgetSet } from '#app/api/cms/types';
import type { InPackages } from '#app/core/quantity/lines-in-packages';

export const WidgetsActionType = {
  WIDGETS_PENDING: 'WIDGETS_PENDING',
  WIDGETS_FETCHED: 'WIDGETS_FETCHED',
  WIDGETS_ERROR: 'WIDGETS_ERROR',
  POPULAR_PRODUCTS_SYNCHRONIZED: '[WIDGET] POPULAR_PRODUCTS_SYNCHRONIZED',
  POPULAR_PRODUCTS_SYNCHRONIZED_SUCCESS: '[WIDGET] POPULAR_PRODUCTS_SYNCHRONIZED_SUCCESS',
} as const;

const Type = WidgetsActionType;

export const widgetsPending = createAction(Type.WIDGETS_PENDING);
export const widgetsFetched = createAction(Type.WIDGETS_FETCHED, (payload: HomePageWidgetSet[]) => ({
  payload,
}));
export const widgetsError = createAction(Type.WIDGETS_ERROR, (payload: unknown) => ({ payload }));
/** The cart has changed, and with it the quantities that the popular products show. */
export const popularProductsSynchronized = createAction(Type.POPULAR_PRODUCTS_SYNCHRONIZED);
export const popularProductsSynchronizedSuccess = createAction(
  Type.POPULAR_PRODUCTS_SYNCHRONIZED_SUCCESS,
  (payload: InPackages<LineItem>[]) => ({ payload }),
);
