import { createFeature, createReducer, on } from '@ngrx/store';
import type { Product } from '#app/api/catalog/types';
import * as actions from './actions';
import { mergeCartLinesIntoProducts } from '#app/core/quantity/merge-cart-lines';
import { initialProductsState, ProductsState } from './state';

const withProducts = (state: ProductsState, products: Product[]): ProductsState => ({
  ...state,
  data: { ...state.data, products },
});

export const productsReducer = createReducer(
  initialProductsState,
  on(actions.productsItemUpdate, (state, { payload: { productId, isSubscribed } }): ProductsState =>
    withProducts(
      state,
      state.data.products.map((product) =>
        product.id === productId ? { ...product, isSubscribed } : product,
      ),
    ),
  ),
  on(actions.productsSynchronizedSuccess, (state, { payload }): ProductsState =>
    withProducts(state, mergeCartLinesIntoProducts(state.data.products, payload)),
  ),
);

export const productsFeature = createFeature({ name: 'products', reducer: productsReducer });
