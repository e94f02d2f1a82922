import { createAction } from '@ngrx/store';
import type { OrderTemplate } from '#app/api/order-templates/types';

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
