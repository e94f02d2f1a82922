import { createAction } from '@ngrx/store';
import type { OrderTemplate } from '#app/api/order-templates/types';
import { withPayload } from '#app/core/store/operators';
import type { LineIdentity } from './template-lines';

export const ordersTemplatesPending = createAction('ORDERS_TEMPLATES_PENDING');
export const ordersTemplatesFetched = createAction('ORDERS_TEMPLATES_FETCHED', withPayload<OrderTemplate[]>);
export const ordersTemplatesError = createAction('ORDERS_TEMPLATES_ERROR', withPayload<unknown>);
export const ordersTemplateUpdate = createAction('ORDERS_TEMPLATE_UPDATE', withPayload<OrderTemplate>);
export const ordersTemplateDelete = createAction('ORDERS_TEMPLATE_DELETE', withPayload<OrderTemplate['id']>);
export const ordersTemplateSelect = createAction('ORDERS_TEMPLATE_SELECT', withPayload<OrderTemplate | null>);
/** The user wants another quantity of a selected line, as the server counts it. The template itself stays as it is. */
export const ordersTemplateChangeLine = createAction(
  'ORDERS_TEMPLATE_CHANGE_LINE',
  withPayload<{ line: LineIdentity; quantity: number }>,
);
