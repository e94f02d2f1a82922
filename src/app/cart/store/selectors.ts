import { createFeatureSelector, createSelector } from '@ngrx/store';
import { selectCountsPackages } from '#app/core/features/feature-selector';
import { linesInPackages } from '#app/core/quantity/lines-in-packages';
import type { CartState } from './state';

export const selectCartState = createFeatureSelector<CartState>('cart');

export const selectCartHasPendingChanges = createSelector(
  selectCartState,
  ({ data: { changesBuffer } }) => changesBuffer.pending.length + changesBuffer.processing.length > 0,
);
export const selectCart = createSelector(selectCartState, (state) => state.data.cart);
/** The lines as screens show them; those of the cart itself are as the server counts them. */
export const selectCartItems = createSelector(selectCart, selectCountsPackages, (cart, countsPackages) =>
  linesInPackages(cart.items, countsPackages),
);
