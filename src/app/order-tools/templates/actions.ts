import { createAction } from '@ngrx/store';
import type { OrderTemplate } from '#app/api/order-templates/types';

export const OrderTemplatesActionType = {
  ORDERS_TEMPLATES_PENDING: 'ORDERS_TEMPLATES_PENDING',
  ORDERS_TEMPLATES_FETCHED: 'ORDERS_TEMPLATES_FETCHED',
  ORDERS_TEMPLATES_ERROR: 'ORDERS_TEMPLATES_ERROR',
  ORDERS_TEMPLATE_UPDATE: 'ORDERS_TEMPLATE_UPDATE',
  ORDERS_TEMPLATE_DELETE: 'ORDERS_TEMPLATE_DELETE',
  ORDERS_TEMPLATE_SELECT: 'ORDERS_TEMPLATE_SELECT',
  ORDERS_TEMPLATE_ADD_NEW: 'ORDERS_TEMPLATE_ADD_NEW',
} as const;

const Type = OrderTemplatesActionType;

export const ordersTemplatesPending = createAction(Type.ORDERS_TEMPLATES_PENDING);
export const ordersTemplatesFetched = createAction(
  Type.ORDERS_TEMPLATES_FETCHED,
  (payload: OrderTemplate[]) => ({ payload }),
);
export const ordersTemplatesError = createAction(Type.ORDERS_TEMPLATES_ERROR, (payload: unknown) => ({
  payload,
}));
export const ordersTemplateUpdate = createAction(Type.ORDERS_TEMPLATE_UPDATE, (payload: OrderTemplate) => ({
  payload,
}));
export const ordersTemplateDelete = createAction(
  Type.ORDERS_TEMPLATE_DELETE,
  (payload: OrderTemplate['id']) => ({ payload }),
);
export const ordersTemplateSelect = createAction(
  Type.ORDERS_TEMPLATE_SELECT,
  (payload: OrderTemplate | null) => ({ payload }),
);
export const ordersTemplateAddNew = createAction(Type.ORDERS_TEMPLATE_ADD_NEW, (payload: OrderTemplate) => ({
  payload,
}));
