/*
 * Keeps the list of templates, the selected template or suggestion, and the quantities that the
 * user changed in it. The state of loading lies around this data and is set by the helpers for
 * slices; the other actions replace parts of the data. The selection is an object and not an id,
 * so a change to the list has to renew it too. Changed quantities outlast a refresh and a
 * renaming.
 */
import { createFeature, createReducer, on } from '@ngrx/store';
import type { OrderTemplate } from '#app/api/order-templates/types';
import { cartSaveTemplateSuccess } from '#app/cart/index';
import { failed, loaded, loading } from '#app/core/store/data-slice';
import * as templates from './actions';
import { initialOrderTemplatesState, OrderTemplatesData, OrderTemplatesState } from './state';
import { lineKey } from './template-lines';

/**
 * Merges one level only: fields that are not named stay, but a nested object such as
 * `changedQuantities` is replaced as a whole.
 */
const withData = (state: OrderTemplatesState, data: Partial<OrderTemplatesData>): OrderTemplatesState => ({
  ...state,
  data: { ...state.data, ...data },
});

/** The template changed last comes first. One that the list does not know joins at its end. */
function withTemplate(list: OrderTemplate[], template: OrderTemplate): OrderTemplate[] {
  // A shorter list means that the template was in it. In a, b, c a changed b gives b, a, c, while
  // an unknown d gives a, b, c, d.
  const others = list.filter(({ id }) => id !== template.id);
  return others.length < list.length ? [template, ...others] : [...list, template];
}

/** A suggestion is no template, so the list does not know it. */
const renewed = (selected: OrderTemplate | null, list: OrderTemplate[]): OrderTemplate | null =>
  list.find(({ id }) => id === selected?.id) ?? selected;

/**
 * Selecting empties the changed quantities because their keys hold only store and product: a 5
 * entered for a product in one template would otherwise show up in the next that has it. After a
 * fetch the selection stays even if the new list lacks it, which suggestions depend on.
 */
export const orderTemplatesReducer = createReducer(
  initialOrderTemplatesState,
  on(templates.ordersTemplatesPending, (state): OrderTemplatesState => loading(state)),
  on(templates.ordersTemplatesFetched, (state, { payload }): OrderTemplatesState =>
    loaded(state, {
      ...state.data,
      templates: payload,
      selectedTemplate: renewed(state.data.selectedTemplate, payload),
    }),
  ),
  on(templates.ordersTemplatesError, (state, { payload }): OrderTemplatesState => failed(state, payload)),
  on(templates.ordersTemplateUpdate, (state, { payload }): OrderTemplatesState =>
    withData(state, {
      templates: withTemplate(state.data.templates, payload),
      selectedTemplate: renewed(state.data.selectedTemplate, [payload]),
    }),
  ),
  on(templates.ordersTemplateDelete, (state, { payload }): OrderTemplatesState =>
    withData(state, {
      templates: state.data.templates.filter(({ id }) => id !== payload),
      selectedTemplate: null,
    }),
  ),
  on(templates.ordersTemplateSelect, (state, { payload }): OrderTemplatesState =>
    withData(state, { selectedTemplate: payload, changedQuantities: {} }),
  ),
  on(templates.ordersTemplateChangeLine, (state, { payload: { line, quantity } }): OrderTemplatesState =>
    withData(state, {
      changedQuantities: { ...state.data.changedQuantities, [lineKey(line)]: quantity },
    }),
  ),
  on(cartSaveTemplateSuccess, (state, { payload }): OrderTemplatesState =>
    withData(state, { templates: [payload, ...state.data.templates] }),
  ),
);

/**
 * NgRx derives `selectTemplatesState` from this name, and both the selectors and the effects use
 * it.
 */
export const templatesFeature = createFeature({ name: 'templates', reducer: orderTemplatesReducer });
