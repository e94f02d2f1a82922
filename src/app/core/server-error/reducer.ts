import { createFeature, createReducer, on } from '@ngrx/store';
import * as serverError from './actions';
import { initialServerErrorState, ServerErrorState } from './state';

export const serverErrorReducer = createReducer(
  initialServerErrorState,
  on(serverError.serverErrorApi, (state): ServerErrorState => ({ ...state, isApiFailed: true })),
  on(serverError.serverErrorCartApi, (state): ServerErrorState => ({ ...state, isCartApiFailed: true })),
  on(serverError.serverErrorFulfillmentApi, (state): ServerErrorState => ({
    ...state,
    isFfcApiFailed: true,
  })),
  on(serverError.serverErrorPrApi, (state): ServerErrorState => ({ ...state, isPrApiFailed: true })),
  on(serverError.clearServerErrorApi, (state, { payload }): ServerErrorState => ({
    ...state,
    [payload]: false,
  })),
);

export const serverErrorFeature = createFeature({ name: 'serverError', reducer: serverErrorReducer });
