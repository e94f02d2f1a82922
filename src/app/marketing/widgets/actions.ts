import { createAction } from '@ngrx/store';
import type { HomePageWidgetSet } from '#app/api/cms/types';
import type { ChosenLine } from '#app/core/quantity/merge-cart-lines';
import { withPayload } from '#app/core/store/operators';

export const widgetsPending = createAction('WIDGETS_PENDING');
export const widgetsFetched = createAction('WIDGETS_FETCHED', withPayload<HomePageWidgetSet[]>);
export const widgetsError = createAction('WIDGETS_ERROR', withPayload<unknown>);
/** The cart has changed, and with it the quantities that the popular products show. */
export const popularProductsSynchronizedSuccess = createAction(
  '[WIDGET] POPULAR_PRODUCTS_SYNCHRONIZED_SUCCESS',
  withPayload<readonly ChosenLine[]>,
);
