import { createAction } from '@ngrx/store';
import type { ProductRecord } from '#app/api/catalog/types';
import type { ChosenLine } from '#app/core/quantity/merge-cart-lines';
import { withPayload } from '#app/core/store/operators';

/** Takes over whether the user is told when the product is back in stock. */
export const productsItemUpdate = createAction(
  'PRODUCTS_ITEM_UPDATE',
  withPayload<Pick<ProductRecord, 'productId' | 'isSubscribed'>>,
);
/** The cart has changed, and with it the quantities that the products show. */
export const productsSynchronizedSuccess = createAction(
  'PRODUCTS_SYNCHRONIZED_SUCCESS',
  withPayload<readonly ChosenLine[]>,
);
