import { createAction } from '@ngrx/store';
import type { LineItem } from '#app/api/carts/types';
import type { ProductRecord } from '#app/api/catalog/types';
import type { InPackages } from '#app/core/quantity/lines-in-packages';

export const ProductsActionType = {
  PRODUCTS_ITEM_UPDATE: 'PRODUCTS_ITEM_UPDATE',
  PRODUCTS_SYNCHRONIZED: 'PRODUCTS_SYNCHRONIZED',
  PRODUCTS_SYNCHRONIZED_SUCCESS: 'PRODUCTS_SYNCHRONIZED_SUCCESS',
} as const;

const Type = ProductsActionType;

/** Takes over whether the user is told when the product is back in stock. */
export const productsItemUpdate = createAction(
  Type.PRODUCTS_ITEM_UPDATE,
  (payload: Pick<ProductRecord, 'productId' | 'isSubscribed'>) => ({ payload }),
);
export const productsSynchronized = createAction(Type.PRODUCTS_SYNCHRONIZED);
export const productsSynchronizedSuccess = createAction(
  Type.PRODUCTS_SYNCHRONIZED_SUCCESS,
  (payload: InPackages<LineItem>[]) => ({ payload }),
);
