/*
 * Holds the widget sets and answers the actions on them. Fetched sets go in as they come; the cart
 * lines are merged in by a later action, which reaches down through sets and widgets to the
 * products.
 */
import { createFeature, createReducer, on } from '@ngrx/store';
import { type HomePageWidgetSet, HomePageWidgetType } from '#app/api/cms/types';
import { type ChosenLine, mergeCartLinesIntoProducts } from '#app/core/quantity/merge-cart-lines';
import { failed, loaded, loading } from '#app/core/store/data-slice';
import { keptList, patched } from '#app/core/store/unchanged';
import * as widgets from './actions';
import { initialWidgetsState, WidgetsState } from './state';

/**
 * Fetched sets replace the old ones by position: one new set over three old ones leaves the second
 * and third in place.
 */
export const widgetsReducer = createReducer(
  initialWidgetsState,
  on(widgets.widgetsPending, (state): WidgetsState => loading(state)),
  // A reply without any, as from a depot that has none of its own, leaves the page as it is.
  on(widgets.widgetsFetched, (state, { payload }): WidgetsState =>
    loaded(state, [...payload, ...state.data.slice(payload.length)]),
  ),
  on(widgets.widgetsError, (state, { payload }): WidgetsState => failed(state, payload)),
  on(widgets.popularProductsSynchronizedSuccess, (state, { payload }): WidgetsState =>
    patched(state, {
      data: keptList(
        state.data,
        state.data.map((set) => withCartLines(set, payload)),
      ),
    }),
  ),
);

function withCartLines(set: HomePageWidgetSet, lines: readonly ChosenLine[]): HomePageWidgetSet {
  // In this function the name hides the imported actions. Widgets of another type, or without
  // products, pass through as the same objects.
  const widgets = set.widgets.map((widget) =>
    widget.type === HomePageWidgetType.PopularProducts && widget.products
      ? patched(widget, { products: mergeCartLinesIntoProducts(widget.products, lines) })
      : widget,
  );
  return patched(set, { widgets: keptList(set.widgets, widgets) });
}

/**
 * The name decides what the generated selector is called: selectWidgetsState.
 */
export const widgetsFeature = createFeature({ name: 'widgets', reducer: widgetsReducer });
