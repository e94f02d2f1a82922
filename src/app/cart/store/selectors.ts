import { createFeatureSelector, createSelector } from '@ngrx/store';
import { selectCountsPackages } from '#app/core/features/feature-selector';
import { linesInPackages } from '#app/core/quantity/lines-in-packages';
import type { CartState } from './state';

const selectCartState = createFeatureSelector<CartState>('cart');

export const selectCart = createSelector(selectCartState, (state) => state.data.cart);
/** The lines as screens show them; those of the cart itself are as the server counts them. */
export const selectCartItems = createSelector(selectCart, selectCountsPackages, (cart, countsPackages) =>
  linesInPackages(cart.items, countsPackages),
);
