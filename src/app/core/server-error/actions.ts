import { createAction } from '@ngrx/store';
import { ServerErrorState } from './state';
import { withPayload } from '#app/core/store/operators';

export const serverErrorCartApi = createAction('SERVERERROR_CART_API');
export const serverErrorFulfillmentApi = createAction('SERVERERROR_FULLFILLMENT_API');
export const serverErrorPrApi = createAction('SERVERERROR_PR_API');
export const serverErrorApi = createAction('SERVERERROR_API');
/** The part of the server behind this flag works again. */
export const clearServerErrorApi = createAction('CLEAR_SERVERERROR_API', withPayload<keyof ServerErrorState>);
