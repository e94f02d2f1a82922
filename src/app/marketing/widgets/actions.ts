import { createAction } from '@ngrx/store';
import type { LineItem } from '#app/api/carts/types';
import type { HomePageWidgetSet } from '#app/api/cms/types';
import type { InPackages } from '#app/core/quantity/lines-in-packages';

export const widgetsPending = createAction('WIDGETS_PENDING');
export const widgetsFetched = createAction('WIDGETS_FETCHED', (payload: HomePageWidgetSet[]) => ({
  payload,
}));
export const widgetsError = createAction('WIDGETS_ERROR', (payload: unknown) => ({ payload }));
/** The cart has changed, and with it the quantities that the popular products show. */
export const popularProductsSynchronizedSuccess = createAction(
  '[WIDGET] POPULAR_PRODUCTS_SYNCHRONIZED_SUCCESS',
  (payload: InPackages<LineItem>[]) => ({ payload }),
);
