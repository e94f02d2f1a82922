import type { Cart, LineItem } from '#app/api/carts/types';
import { mayBeSame } from '../products-buffer/cart-lines';

export type OrderedLine = Pick<
  LineItem,
  'id' | 'isReturnableEmpty' | 'productId' | 'purchaseOrderNumber' | 'quantity' | 'storeId'
> & {
  /** What the server's line holds instead, where a change of it has arrived and nobody has heard so. */
  mayHold?: readonly number[];
};

export const toOrderedLine = ({
  id,
  isReturnableEmpty,
  mayHold,
  productId,
  purchaseOrderNumber,
  quantity,
  storeId,
}: OrderedLine): OrderedLine => ({
  id,
  isReturnableEmpty,
  mayHold,
  productId,
  purchaseOrderNumber,
  quantity,
  storeId,
});

/** Two depots may sell the same product. */
export const isProductOf = (item: Pick<OrderedLine, 'productId' | 'storeId'>, line: OrderedLine): boolean =>
  item.productId === line.productId && mayBeSame(item.storeId, line.storeId);

/** What the next order takes; gifts come and go with it. */
export const linesToOrder = ({ items }: Pick<Cart, 'items'>, isSplitBySupplier: boolean): LineItem[] =>
  items.filter(({ isGift, isSelected }) => !isGift && (!isSplitBySupplier || isSelected));

/** What stays of a line once its order is out of it. It has come since then. */
export const restOf = (quantity: number, ordered: OrderedLine): number =>
  Math.max(0, quantity - ordered.quantity);
