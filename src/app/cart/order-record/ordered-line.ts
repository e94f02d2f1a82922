import type { LineItem } from '#app/api/carts/types';

export type OrderedLine = Pick<
  LineItem,
  'id' | 'isReturnableEmpty' | 'productId' | 'purchaseOrderNumber' | 'quantity' | 'storeId'
> & {
  /** What the server's line holds instead, where a last change of it has arrived and nobody has heard so. */
  perhaps?: number;
};

export const toOrderedLine = ({
  id,
  isReturnableEmpty,
  perhaps,
  productId,
  purchaseOrderNumber,
  quantity,
  storeId,
}: OrderedLine): OrderedLine => ({
  id,
  isReturnableEmpty,
  perhaps,
  productId,
  purchaseOrderNumber,
  quantity,
  storeId,
});

/** What stays of a line once its order is out of it. It has come since then. */
export const restOf = (quantity: number, ordered: OrderedLine): number =>
  Math.max(0, quantity - ordered.quantity);
