import { createAction } from '@ngrx/store';
import type { OrderTemplate } from '#app/api/order-templates/types';
import type { LineIdentity } from './template-lines';

export const ordersTemplatesPending = createAction('ORDERS_TEMPLATES_PENDING');
export const ordersTemplatesFetched = createAction(
  'ORDERS_TEMPLATES_FETCHED',
  (payload: OrderTemplate[]) => ({ payload }),
);
export const ordersTemplatesError = createAction('ORDERS_TEMPLATES_ERROR', (payload: unknown) => ({
  payload,
}));
export const ordersTemplateUpdate = createAction('ORDERS_TEMPLATE_UPDATE', (payload: OrderTemplate) => ({
  payload,
}));
export const ordersTemplateDelete = createAction(
  'ORDERS_TEMPLATE_DELETE',
  (payload: OrderTemplate['id']) => ({ payload }),
);
export const ordersTemplateSelect = createAction(
  'ORDERS_TEMPLATE_SELECT',
  (payload: OrderTemplate | null) => ({ payload }),
);
/** The user wants another quantity of a selected line, as the server counts it. The template itself stays as it is. */
export const ordersTemplateChangeLine = createAction(
  'ORDERS_TEMPLATE_CHANGE_LINE',
  (payload: { line: LineIdentity; quantity: number }) => ({ payload }),
);
