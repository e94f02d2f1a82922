import type { LineItem } from '#app/api/carts/types';
import type { ProductRecord } from '#app/api/catalog/types';
import { OrderStatus } from '#app/api/orders/types';
import type { ChangeQuantityEvent } from '#app/catalog/index';

/** What a list shows: a product, or a line of a cart, an order or a template. */
export type ListedItem = ProductRecord &
  Partial<Pick<LineItem, 'purchaseOrderNumber' | 'supplierName'>> & {
    /** A line of an order that exists. */
    isOrderItem?: boolean;
    orderStatus?: string;
    originalQuantity?: number;
  };

/** The whole of a list decides with each item what can be typed into its quantity. */
interface QuantityRules {
  isReadonly: boolean;
  isDistributor: boolean;
  showsDelivered: boolean;
  canDelete: boolean;
  /** The delivered order is to be shown as the customer ordered it. */
  showsOrdered: boolean;
}

export const quantityOf = (item: ListedItem, { showsOrdered }: QuantityRules): number =>
  (item.unitCurrent ? item.unitCurrent.quantity : (showsOrdered && item.originalQuantity) || item.quantity) ||
  0;

export const leastQuantity = (item: ListedItem, { canDelete }: QuantityRules): number =>
  canDelete ? 0 : item.firstQuantityStep || 1;

/** Gifts come and go by themselves, and an order that is on its way stays as it is. */
export const isLocked = (item: ListedItem, rules: QuantityRules): boolean =>
  rules.isReadonly ||
  Boolean(item.isGift && !rules.isDistributor) ||
  Boolean(item.isOrderItem && (item.orderStatus !== OrderStatus.NewOrder || rules.showsDelivered));

/** The item as it shall be, under the id of its present unit of measure. */
export function changedItem<Item extends ProductRecord>(
  item: Item,
  event: Partial<ChangeQuantityEvent>,
): Item {
  const { quantity = item.quantity, addMethod = item.addMethod, isCartUpdate, productId = event.id } = event;
  const { unitCurrent } = item;
  return {
    ...item,
    quantity,
    addMethod,
    isCartUpdate,
    ...(unitCurrent && { id: productId ?? item.id, unitCurrent: { ...unitCurrent, quantity } }),
  };
}

/** They come and go by themselves, and what stood below one would move. */
export const giftsLast = <Item extends ListedItem>(items: readonly Item[]): Item[] => [
  ...items.filter(({ isGift }) => !isGift),
  ...items.filter(({ isGift }) => isGift),
];

const orderDialogs: readonly string[] = [
  'DistributorNewOrderModal',
  'DistributorConfirmedOrderModal',
  'OrderModal',
];

/** Orders list what was paid for first. */
export const inOrder = (items: readonly ListedItem[], pageName: string): readonly ListedItem[] =>
  orderDialogs.includes(pageName) ? giftsLast(items) : items;
