import { createReducer, on } from '@ngrx/store';
import * as cart from './actions';
import { CartState, initialCartState } from './state';

export const cartReducer = createReducer(
  initialCartState,
  on(cart.cartPending, (state): CartState => ({ ...state, pending: true, fetched: false, error: null })),
  on(cart.cartFetched, (state, { payload }): CartState => ({
    ...state,
    pending: false,
    fetched: true,
    data: { ...state.data, cart: payload },
  })),
  on(cart.cartError, (state, { payload }): CartState => ({ ...state, pending: false, error: payload })),
);
