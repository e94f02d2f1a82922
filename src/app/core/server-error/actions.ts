import { createAction } from '@ngrx/store';
import { ServerErrorState } from './state';

export const ServerErrorActionType = {
  SERVERERROR_CART_API: 'SERVERERROR_CART_API',
  SERVERERROR_FULLFILLMENT_API: 'SERVERERROR_FULLFILLMENT_API',
  SERVERERROR_PR_API: 'SERVERERROR_PR_API',
  SERVERERROR_API: 'SERVERERROR_API',
  CLEAR_SERVERERROR_API: 'CLEAR_SERVERERROR_API',
} as const;

const Type = ServerErrorActionType;

export const serverErrorCartApi = createAction(Type.SERVERERROR_CART_API);
export const serverErrorFulfillmentApi = createAction(Type.SERVERERROR_FULLFILLMENT_API);
export const serverErrorPrApi = createAction(Type.SERVERERROR_PR_API);
export const serverErrorApi = createAction(Type.SERVERERROR_API);
/** The part of the server behind this flag works again. */
export const clearServerErrorApi = createAction(
  Type.CLEAR_SERVERERROR_API,
  (payload: keyof ServerErrorState) => ({ payload }),
);
