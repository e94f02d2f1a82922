import type { LineItem } from '#app/api/carts/types';

export type OrderedLine = Pick<
  LineItem,
  'id' | 'isReturnableEmpty' | 'productId' | 'purchaseOrderNumber' | 'quantity' | 'storeId'
> & {
  /** What the server's line holds instead, where a last change of it has arrived and nobody has heard so. */
  perhaps?: number;
  /** Others put it into the cart, and so into the order, after the press. */
  isByOthers?: true;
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

/**
 * Of a line once its order is out of it. What is more has come since then. So has a smaller line of others, who have
 * taken theirs out themselves.
 */
export const restOf = (quantity: number, ordered: OrderedLine): number =>
  ordered.isByOthers && quantity < ordered.quantity ? quantity : Math.max(0, quantity - ordered.quantity);
